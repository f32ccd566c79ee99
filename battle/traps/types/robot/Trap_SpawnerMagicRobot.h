#pragma once

#include "battle/traps/shared/SpawnerTrap.h"
#include "engine/base/Registration.h"

class Unit_MagicRobot;

/// Builds robots that shoot, and passes on to them what it learns.
class Trap_SpawnerMagicRobot final : public SpawnerTrap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;

    int changeCampOdds = 0;  // percent of killing shots that win their victim over instead
    bool changeInvincible = false;

protected:
    void InitMinion(Minion& minion, const UnitSheet& sheet, Vec2 place) override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void ApplyTrapCharacter(Unit_MagicRobot& robot) const;
    std::string_view RobotSkin() const { return GetTier(2, 2) ? "lv2" : "lv1"; }
};
REGISTER_COMPONENT(Trap_SpawnerMagicRobot);
