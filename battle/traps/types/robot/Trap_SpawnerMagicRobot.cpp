/*
 * Equips robots with what their spawner has learnt, both when they are built and when a trait
 * arrives later. Both ways lead through `ApplyTrapCharacter`, which sets values instead of adding
 * to them and so can run on the same robot repeatedly.
 */
#include "battle/traps/types/robot/Trap_SpawnerMagicRobot.h"

#include "battle/traps/shared/SpawnerTrap.h"
#include "battle/traps/shared/TrapEffects.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"

#include "battle/units/minions/Unit_MagicRobot.h"

void Trap_SpawnerMagicRobot::Init(const TrapSheet& sheet, Vec2 facing) {
    SpawnerTrap::Init(sheet, facing);
    genUnitType = UnitType::MagicRobot;
    changeCampOdds = Truncate(CardValue(sheet.param3));
}

void Trap_SpawnerMagicRobot::InitMinion(Minion& minion, const UnitSheet& sheet, Vec2 place) {
    // Throws `std::bad_cast` if the minion is of another kind.
    auto& robot = dynamic_cast<Unit_MagicRobot&>(minion);
    robot.InitMagicRobot(sheet, place + DrawPointInCircle(0.4f), hpMultiplier, atkMultiplier, 0.02f,
                         RobotSkin(), changeCampOdds);
    ApplyTrapCharacter(robot);
}

void Trap_SpawnerMagicRobot::ApplyTrapCharacter(Unit_MagicRobot& robot) const {
    constexpr int Always = 32767;
    robot.changeInvincible = changeInvincible;
    robot.nearExplodeDetect = GetTier(2, 2);
    robot.SetSkin(RobotSkin());
    // Starts from the sheet and not from the robot's present value, so repeated calls don't
    // compound: 2 seconds with a share of 0.25 stay at 1.5.
    if (GetTier(1, 1))
        robot.unitData.attackCoolDown =
            robot.unitSheet->attackCoolDown * (1.0f - GetTrapCharacter(1, 1)->attackUp);
    if (GetTier(2, 1)) {
        const int state = GetTrapCharacter(2, 1)->withBuff;
        robot.attackWithBuff = true;
        robot.buffType = CalcUtility::GetStateWithId(state);
        robot.buffDuration = StateRow(state).stateTime;
    }
    // Far above 100 percent, and set last, so it overrides the odds given at the start.
    if (GetTier(4, 2)) robot.changeCampOdds = Always;
}

void Trap_SpawnerMagicRobot::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 2):
            Strengthen(0.0f, row.param1);
            break;
        case Trait(3, 1):
            Strengthen(row.param1, 0.0f);
            break;
        case Trait(3, 2):
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(4, 1):
            maxCount += RoundHalfEven(row.param1);
            break;
    }
    // Runs after the traits without a case above too, since `ApplyTrapCharacter` looks up 1,1,
    // 2,1, 2,2 and 4,2 by itself.
    for (const Ref<Minion>& robot : Troop()) {
        if (robot) ApplyTrapCharacter(static_cast<Unit_MagicRobot&>(*robot));
    }
}
