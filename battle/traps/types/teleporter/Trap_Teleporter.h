#pragma once

#include <vector>

#include "battle/traps/Trap.h"
#include "engine/base/CallBack.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"

/// Puts units that step on it somewhere else. Bosses set it off, but stay where they are.
class Trap_Teleporter final : public Trap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    /// Is false for walls, for rocks, which enemies would never leave, and for the portal.
    static bool IsLandingPlace(const TileBase& tile);

    CallBack<Unit&> OnTransfer;

protected:
    bool IgnoreUnit(IHittable& hittable) const override;
    void AttackTrigger() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void GetALLTile();
    const TileBase* DrawDestination(const Unit& unit) const;
    void Transfer(Unit& unit, Vec2 destination);
    void AfterTransfer(Unit& unit);

    int maxLaunchCount = 0;                  // units in each attack
    std::vector<TileBase*> teleporterTiles;  // to land on, in this attack
    RecycledVector<int> bonusUniqueId;       // units that have paid their blood stones
    float cc_2_2_HpMultiplier = 0.0f;        // share of the health that they have left
    int cc_3_1_GoldBonus = 0;
    float cc_3_2_StateDuration = 0.0f;
};
REGISTER_COMPONENT(Trap_Teleporter);
