#include <gtest/gtest.h>

#include "battle/units/UnitStateSystem.h"
#include "tests/battle/units/UnitBattle.h"

namespace {

/// A unit that stands still and has plenty of health.
struct StatesOfAUnit : testing::Test {
    StatesOfAUnit() {
        unit.unitData.hp = unit.curHp = 1e6f;
        unit.unitData.originMoveSpeed = unit.unitData.moveSpeed = 1.0f;
        battle.Run(2.0f);
    }

    UnitBattle battle{{"1111111111", "1A00000091", "1111111111"}};
    Unit& unit = battle.Send(UnitType::Peasant, 1, 1);
    UnitStateSystem& states = *unit.stateSystem;
};

}  // namespace

TEST_F(StatesOfAUnit, SlowItDownUntilTheyEnd) {
    states.AddFixedState(StateType::Slow, 0.3f, 5.0f);
    EXPECT_FLOAT_EQ(unit.MoveSpeed(), 0.7f);
    battle.Run(1.0f);
    states.AddFixedState(StateType::Slow, 0.5f, 2.0f);
    EXPECT_FLOAT_EQ(unit.MoveSpeed(), 0.5f);
    battle.Run(1.9f);
    EXPECT_FLOAT_EQ(unit.MoveSpeed(), 0.5f);
    battle.Run(0.2f);
    EXPECT_FLOAT_EQ(unit.MoveSpeed(), 1.0f);

    states.AddFixedState(StateType::Slow, 0.6f, 5.0f);
    states.AddSuperpoState(StateType::SuperPositionSlow, 0.6f, 5.0f);
    states.AddSuperpoState(StateType::SuperPositionSlow, 0.6f, 1.0f);
    EXPECT_FLOAT_EQ(unit.MoveSpeed(), 0.1f);
    states.AddFixedState(StateType::Excitement, 0.9f, 5.0f);
    EXPECT_FLOAT_EQ(unit.MoveSpeed(), 0.1f);
    battle.Run(1.1f);
    EXPECT_FLOAT_EQ(unit.MoveSpeed(), 0.7f);
    states.PurificationBuff();
    EXPECT_FLOAT_EQ(unit.MoveSpeed(), 0.1f);
    states.PurificationDebuff();
    EXPECT_FLOAT_EQ(unit.MoveSpeed(), 1.0f);
}

TEST_F(StatesOfAUnit, MakeItWeakerAndLeaveNothingBehind) {
    unit.unitData.SetDamageMultiplier(0.5f);
    states.AddFixedState(StateType::ArmorPenetration, 0.2f, 5.0f);
    EXPECT_FLOAT_EQ(unit.unitData.DamageMultiplier(), 0.7f);
    states.AddFixedState(StateType::ArmorPenetration, 0.3f, 5.0f);
    EXPECT_FLOAT_EQ(unit.unitData.DamageMultiplier(), 0.8f);
    const int stones = unit.unitData.killGoldBonus;
    states.AddSuperpoState(StateType::SpringGold, 3.0f, 5.0f);
    EXPECT_EQ(unit.unitData.killGoldBonus, stones + 3);
    states.OnReset();
    EXPECT_EQ(unit.unitData.DamageMultiplier(), 0.5f);
    EXPECT_EQ(unit.unitData.killGoldBonus, stones);
    EXPECT_EQ(states.BringStates(), StateType::None);
}

TEST_F(StatesOfAUnit, HitAtOnceOrWithTheNextFrameAndThenEverySecond) {
    int hits = 0;
    unit.OnBeAttack += [&](Unit&) { ++hits; };
    struct Case {
        StateType type;
        int atOnce, nextFrame, afterASecond;
    };
    for (const Case& each : {Case{StateType::Burn, 1, 1, 2}, Case{StateType::Bleed, 0, 1, 2}}) {
        hits = 0;
        if (each.type == StateType::Burn) {
            states.AddSuperpoState(each.type, 5.0f, 1.5f);
        } else {
            states.AddFixedState(each.type, 5.0f, 1.5f);
        }
        EXPECT_EQ(hits, each.atOnce);
        battle.Run(0.01f);
        EXPECT_EQ(hits, each.nextFrame);
        battle.Run(1.05f);
        EXPECT_EQ(hits, each.afterASecond);
        battle.Run(2.0f);
        EXPECT_EQ(hits, each.afterASecond);
    }
}

TEST_F(StatesOfAUnit, MayKillItWhileTheyTick) {
    const Ref<Unit> life = unit;
    for (int i = 0; i < 3; ++i)
        states.AddSuperpoState(StateType::Burn, 1.0f, 5.0f, true);
    unit.curHp = 0.5f;
    battle.Run(4.0f);
    EXPECT_FALSE(life);
}

TEST_F(StatesOfAUnit, TakeOverUnlessItRefuses) {
    struct Case {
        UnitState before;
        StateType type;
        UnitState after;
        bool isThere;
    };
    for (const Case& each :
         {Case{UnitState::Move, StateType::Dizziness, UnitState::Dizziness, true},
          Case{UnitState::Freeze, StateType::Dizziness, UnitState::Freeze, false},
          Case{UnitState::Invincible, StateType::Fear, UnitState::Invincible, false},
          Case{UnitState::SkillRelease, StateType::BlowUp, UnitState::SkillRelease, false}}) {
        states.OnReset();
        if (each.before == UnitState::Freeze) {
            states.AddFixedState(StateType::Freeze, 0.0f, 5.0f);
        } else if (each.before == UnitState::Invincible) {
            unit.SetToInvicibleState(5.0f);
        } else {
            unit.ChangeState(each.before, true);
        }
        states.AddFixedState(each.type, 0.0f, 5.0f);
        EXPECT_EQ(unit.CurState(), each.after) << NameOf(each.before);
        EXPECT_EQ(states.IsBringState(each.type), each.isThere) << NameOf(each.before);
    }
}

TEST_F(StatesOfAUnit, ThatAreRefusedLeaveTheOneThatHoldsIt) {
    for (const auto& [running, refused] : {std::pair{StateType::Dizziness, StateType::Freeze},
                                           std::pair{StateType::Freeze, StateType::Dizziness}}) {
        states.AddFixedState(running, 0.0f, 1.0f);
        const UnitState held = unit.CurState();
        states.AddFixedState(refused, 0.0f, 5.0f);
        EXPECT_EQ(unit.CurState(), held);
        EXPECT_TRUE(unit.LockState());
        battle.Run(1.1f);
        EXPECT_EQ(unit.CurState(), UnitState::Move);

        unit.SetToInvicibleState(5.0f);
        states.AddFixedState(refused, 0.0f, 5.0f);
        EXPECT_FALSE(unit.invincible);
    }
}

TEST_F(StatesOfAUnit, ReleaseItWhenTheOneThatHoldsItEndsWhateverElseIsStacked) {
    for (const StateType type : {StateType::Dizziness, StateType::Freeze}) {
        states.AddSuperpoState(type, 0.0f, 5.0f);
        states.AddFixedState(type, 0.0f, 1.0f);
        EXPECT_TRUE(unit.LockState());
        battle.Run(1.1f);
        EXPECT_EQ(unit.CurState(), UnitState::Move);
        states.OnReset();
    }
}

TEST_F(StatesOfAUnit, TellOfTheirStartTheirSecondsAndTheirRefreshing) {
    std::string told;
    const auto note = [&](std::string what) {
        return [&told, what](StateType, float value) {
            told += what + std::to_string(static_cast<int>(value)) + " ";
        };
    };
    const UnitStateSystem::Listeners listeners{note("start"), note("end"), note("second"), note("more")};
    states.AddFixedState(StateType::Bleed, 2.0f, 1.5f, "AUTO", false, listeners);
    states.AddFixedState(StateType::Bleed, 5.0f, 1.5f);
    battle.Run(2.0f);
    states.AddSuperpoState(StateType::Burn, 1.0f, 1.5f, false, listeners);
    battle.Run(2.0f);
    EXPECT_EQ(told, "start2 more3 second5 second5 end5 start1 second1 end1 ");
}

TEST_F(StatesOfAUnit, TellWhoeverAskedWhenTheyEnd) {
    int told = 0;
    const auto slowDown = [&](StateType type, float) {
        ++told;
        EXPECT_EQ(type, StateType::Dizziness);
        states.AddFixedState(StateType::Slow, 0.4f, 5.0f);
    };
    states.AddFixedState(StateType::Dizziness, 0.0f, 1.0f, "AUTO", false, {.onDisable = slowDown});
    battle.Run(1.2f);
    EXPECT_EQ(told, 1);
    EXPECT_FLOAT_EQ(unit.MoveSpeed(), 0.6f);
    EXPECT_EQ(unit.CurState(), UnitState::Move);
}

TEST_F(StatesOfAUnit, BlowUpSwellsTheLightOnesLonger) {
    int ends = 0;
    unit.unitData.mass = 0.3f;
    unit.OnBlowUpEndOnce += [&](Unit&) { ++ends; };
    states.AddFixedState(StateType::BlowUp, 0.0f, 100.0f);
    battle.Run(states.blowDuration * 1.9f);
    EXPECT_EQ(unit.CurState(), UnitState::BlowUp);
    battle.Run(states.blowDuration * 0.2f);
    EXPECT_EQ(unit.CurState(), UnitState::Move);
    EXPECT_FALSE(states.IsBringState(StateType::BlowUp));
    EXPECT_EQ(ends, 1);
}
