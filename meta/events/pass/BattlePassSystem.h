#pragma once

#include "core/Singleton.h"

/// The seasons of the battle pass, its levels and its experience.
class BattlePassSystem final : public Singleton<BattlePassSystem> {
public:
    void Init();
    /// The feature is unlocked and a season runs.
    bool IsUnLockPass();
    /// The paid track of this season is open.
    bool IsGoldPass();
    void AddBattlePassExp(int exp);
};
