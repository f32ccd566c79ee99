#pragma once

#include "battle/traps/shared/SpawnerTrap.h"
#include "engine/base/Registration.h"

/// Lets out imps that hold the enemies up, or one mighty lord.
class Trap_DemonSpawer final : public SpawnerTrap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;

    int summonsReviveCount = 0;  // further lives of each new one

protected:
    void AttackStateEnter() override;
    void InitMinion(Minion& minion, const UnitSheet& sheet, Vec2 place) override;
    void OnMinionLost(Minion& minion) override;
    void RecycleAllUnit() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void OnKill(Unit& demon);
    std::string_view DemonSkin() const { return GetTier(3, 1) ? "lv2" : "lv1"; }

    int cc_2_1_KillExtraGoldBonus = 0;
};
REGISTER_COMPONENT(Trap_DemonSpawer);
