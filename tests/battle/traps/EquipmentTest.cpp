#include <gtest/gtest.h>

#include "battle/map/tiles/Tile_Destroyable.h"
#include "battle/traps/equipment/DrunkUnit.h"
#include "battle/traps/equipment/FlameBlock.h"
#include "battle/traps/equipment/GhostPossession.h"
#include "battle/traps/equipment/TimerBomb.h"
#include "battle/traps/types/barricade/Trap_Barricade.h"
#include "battle/units/UnitStateSystem.h"
#include "battle/units/minions/Unit_Frog.h"
#include "data/formulas/Globality.h"
#include "tests/battle/traps/TraitTable.h"

using namespace Situation;
using enum TrapType;

namespace {

/// Gives 1 when the trap gets ready for a flying enemy, else 0.
float WakesForAFlier(TraitScene& scene) {
    scene.Enemy().unitData.moveType = MoveType::Air;
    scene.Run(0.1f);
    return scene.trap->IsIdle() ? 0.0f : 1.0f;
}

/// Gives the damage to a second enemy at that place, while the trap attacks another one.
Measure Bystander(float ahead, float aside, float seconds, float healthOfFirst = TraitScene::Health) {
    return [=](TraitScene& scene) {
        scene.Enemy().curHp = healthOfFirst;
        const Unit& other = scene.Enemy(ahead, aside);
        scene.Run(seconds);
        return LostBy(other);
    };
}

/// Removes the trap's cool-down, so that effects that happen by chance do happen.
Measure Often(Measure measure) {
    return [=](TraitScene& scene) {
        scene.trap->trapData.coolDown = 0.0f;
        return measure(scene);
    };
}

}  // namespace

TEST(Equipment, TheFirstEntryHelpsEveryTrapAsItSays) {
    const Measure toObstacles = [](TraitScene& scene) {
        scene.controller.field->SetTile(4, TraitScene::Column, TileType::DestroyableWall, true, true);
        auto& wall = dynamic_cast<Tile_Destroyable&>(*scene.controller.field->GetTile(4, TraitScene::Column));
        scene.trap->trapData.ATK = 10.0f;  // so that the wall outlives the blow
        scene.RunUntil([&] { return wall.CurrentHp() < wall.MaxHp(); });
        return wall.MaxHp() - wall.CurrentHp();
    };
    const Measure durable = [](TraitScene& scene) { return scene.As<Trap_Barricade>().curDurable; };
    CheckTraits({
        {Spike, "E0", FirstHit, Times(1.2f)},
        {Barricade, "E0", durable, Times(1.2f)},
        {Spider, "2-2 E0", FirstHit, Times(1.2f)},
        {Furnace, "E0", FirstHit, Times(1.2f)},
        {ShockWave, "E0", toObstacles, Times(1.2f)},
        {Grind, "E0", FirstHit, Times(1.2f)},
        {Spring, "4-2 E0", Damage(2.5f), Times(1.2f)},
        {Spin, "E0", FirstHit, Times(1.2f)},
        {Teleporter, "E0", CoolDown, Less},
        {Tar, "4-1 E0", FirstHit, Times(1.2f)},
        {Blackhole, "3-2 E0", Damage(3.5f), Times(1.2f)},
        {Rocket, "E0", [](TraitScene& scene) { return scene.usualPlace = 3.0f, FirstHit(scene); },
         Times(1.2f)},
        {Lightning, "E0", FirstHit, Times(1.2f)},
        {Dart, "E0", CoolDown, Less},
        {Push, "E0", CoolDown, Less},
        {Bola, "E0", CoolDown, Less},
        {Chakram, "E0", CoolDown, Less},
        {Harpoon, "E0", CoolDown, Less},
        {Bolt, "E0", CoolDown, Less},
        {Wind, "E0", CoolDown, Less},
        {Inferno, "E0", CoolDown, Less},
        {Hex, "E0", CoolDown, Less},
        {SpawnerMagicRobot, "E0", CoolDown, Less},
        {Barrel, "E0", CoolDown, Less},
        {Joker, "E0", CoolDown, Less},
        {SpawnerDemon, "E0", CoolDown, Less},
        {Axe, "E0", CoolDown, Less},
    });
}

TEST(Equipment, OfTheFirstTraps) {
    const Measure thrownBack = [](TraitScene& scene) {
        Unit& attacker = scene.Enemy(1.0f);
        scene.As<Trap_Barricade>().BeAttack(10.0f, UnitDeathReason::Damage, &attacker);
        return LostBy(attacker);
    };
    const Measure slammed = [](TraitScene& scene) {
        scene.controller.field->SetTile(2, TraitScene::Column, TileType::Wall, true, true);
        const Unit& unit = scene.Enemy(1.0f);
        return scene.RunUntil([&] { return unit.CurState() == UnitState::Dizziness; }, 1.0f) ? 1.0f : 0.0f;
    };
    const Measure attacks = [](TraitScene& scene) {
        scene.trap->ChangeState(TrapState::Attack);
        scene.RunUntil([&] { return scene.trap->CurState() == TrapState::CoolDown; });
        return static_cast<float>(scene.trap->attackTime);
    };
    const Measure leavesFlames = [](TraitScene& scene) {
        scene.Enemy();
        return scene.RunUntil([&] { return scene.FindComponent<FlameBlock>(); }, 15.0f) ? 1.0f : 0.0f;
    };
    // How tough another trap's blow has made somebody, before and after it wears off, added.
    const Measure toughness = [](TraitScene& scene) {
        UnitDefence& defence = *scene.Enemy().FindDefence();
        defence.damageResistanceMultiplier = Globality::damageResistancePreHit;
        defence.resistanceTimer = Globality::damageResistanceDuration;
        scene.Run(1.5f);
        const float before = defence.damageResistanceMultiplier;
        scene.Run(0.6f);
        return (before + defence.damageResistanceMultiplier) / Globality::damageResistancePreHit;
    };
    CheckTraits({
        {Spike, "E1", WakesForAFlier, Appears},
        {Spike, "E2", Often(SecondsWith(StateType::Poisoning)), Appears},
        {Barricade, "E2", thrownBack, Is(0.0f, 5.0f)},
        {Tar, "E1", Damage(2.1f), Is(0.0f, 4.0f)},
        {Tar, "E1", toughness, Is(1.0f, 1.0f)},
        {Tar, "E2", Bystander(0.0f, 0.5f, 1.1f, 1.0f), Is(2.0f, 6.0f)},
        {Lightning, "E2", FirstHit, Times(1.4f)},
        {Dart, "E1", attacks, Is(1.0f, 2.0f)},
        {Dart, "E2", Often(Bystander(2.0f, 1.2f, 15.0f)), Appears},
        {Push, "E1", attacks, Is(1.0f, 2.0f)},
        {Push, "E2", slammed, Appears},
        {Inferno, "E1", Often(leavesFlames), Appears},
    });
}

TEST(Equipment, OfTheWonders) {
    const Measure restLeft = [](TraitScene& scene) {
        scene.Enemy();
        scene.Enemy(0.0f, 0.4f);
        scene.RunUntil([&] { return scene.trap->CurState() == TrapState::CoolDown; });
        return 1.0f - scene.trap->ReLoadProgess();
    };
    const Measure fullHealthOfTheSurvivor = [](TraitScene& scene) {
        const Ref<Unit> one = scene.Enemy(), other = scene.Enemy(0.0f, 0.6f);
        scene.Run(7.8f);
        return (one ? one : other)->MaxHp();
    };
    const Measure drawnIn = [](TraitScene& scene) {
        const Unit& unit = scene.Enemy(2.5f);
        scene.Run(2.0f);
        return scene.Place(2.5f).y - unit.RootPosition().y;
    };
    CheckTraits({
        {Blackhole, "E1", restLeft, Is(1.0f, 0.84f)},
        {Blackhole, "E2", Damage(5.0f), Is(0.0f, 15.0f)},
        {Axe, "E1",
         [](TraitScene& scene) { return scene.trap->UniversalForceChange(-1.0f), Damage(2.0f)(scene); },
         Times(2.0f)},
        {Axe, "3-2 E2", SecondsWith(StateType::Freeze), Appears},
        {Spring, "E1", RangeArea, Times(1.69f)},
        {Spring, "E2", SecondsWith(StateType::Dizziness), Is(0.0f, 1.0f)},
        {ShockWave, "E1", Bystander(-2.2f, 2.2f, 3.0f), Appears},
        {ShockWave, "E2", Often(SecondsWith(StateType::Dizziness)), Is(0.0f, 2.0f)},
        {Spider, "E1", WakesForAFlier, Appears},
        {Spider, "E2", Damage(1.5f), Is(0.0f, 0.05f * TraitScene::Health)},
        {Barrel, "E1", SecondsWith(StateType::Dizziness), Is(0.0f, 2.0f)},
        {Barrel, "E2", SecondsWith(StateType::BeBewitched, 4.0f), Is(0.0f, 3.0f)},
        {Furnace, "E1", drawnIn, Appears},
        {Furnace, "E2",
         [](TraitScene& scene) {
             const Unit& unit = scene.Enemy();
             return scene.RunUntil([&] { return unit.CurState() == UnitState::BlowUp; }, 0.5f) ? 1.0f : 0.0f;
         },
         Appears},
        {Joker, "E1", Kills(1.0f), Appears},
        {Joker, "E2", fullHealthOfTheSurvivor, Times(std::pow(0.98f, 8.0f))},
    });
}

TEST(Equipment, OfACoilPowersItsNeighboursWhileItStands) {
    TraitScene scene(Lightning, "E1");
    const float far = scene.Build<Trap>(Joker, 5, 5)->trapData.coolDown;
    const Trap& beside = *scene.Build<Trap>(Joker, 1, TraitScene::Column + 1);
    const float powered = beside.trapData.coolDown;
    EXPECT_LT(powered, far);
    scene.Sell(*scene.trap);
    EXPECT_FLOAT_EQ(beside.trapData.coolDown, far);
    scene.BuildTrap();
    EXPECT_FLOAT_EQ(beside.trapData.coolDown, powered);
}

TEST(Equipment, OfTwoDragonsLeavesOneFrogThatPops) {
    TraitScene scene(Inferno, "E2");
    const Ref<Trap> other = scene.Build<Trap>(Inferno, 2, 3, Direction::Right);
    const Ref<Unit> victim = scene.Enemy(2.0f);
    scene.RunUntil([&] { return LostBy(*victim) > 0.0f; });
    scene.Run(0.2f);
    const float attack = other->GetATK();
    scene.Sell(*other);
    scene.Sell(*scene.trap);
    victim->curHp = 0.1f;
    scene.Run(1.0f);
    Unit_Frog& frog = *scene.FindComponent<Unit_Frog>();
    EXPECT_EQ(frog.GetObject().Parent()->FindAllInChildren<Unit_Frog>().size(), 1u);
    EXPECT_EQ(frog.m_FrogType(), Unit_Frog::FrogType::Explode);
    const Unit& beside = scene.Stand(UnitType::Peasant, frog.RootPosition() + Vec2{0.0f, 1.0f}, 1000.0f);
    frog.Die(UnitDeathReason::Damage);
    EXPECT_NEAR(LostBy(beside), attack, 0.1f);
}

TEST(TimerBomb, ExplodesOnceWhateverEndsFirst) {
    for (const float carriersLife : {0.5f, 1.45f, 3.0f}) {
        TrapBattle battle;
        Unit& carrier = battle.Stand(2, 4);
        const Unit& beside =
            battle.Stand(UnitType::Peasant, carrier.RootPosition() + Vec2{0.8f, 0.0f}, 200.0f);
        TimerBomb::Afflict(carrier, 10.0f, 0.1f);
        battle.Run(carriersLife);
        carrier.Die(UnitDeathReason::Damage);
        battle.Run(2.0f);
        EXPECT_FLOAT_EQ(LostBy(beside), 30.0f) << carriersLife;
    }
}

TEST(Afflictions, EndWithTheirUnit) {
    TrapBattle battle;
    Unit& unit = battle.Stand(2, 4);
    const Object& body = unit.GetObject();
    DrunkUnit::Afflict(unit, 1.0f);
    GhostPossession::Afflict(unit, 7, 0.1f);
    battle.Run(2.5f);
    EXPECT_NE(unit.CurState(), UnitState::Dizziness);
    battle.Run(1.0f);
    EXPECT_EQ(unit.CurState(), UnitState::Dizziness);
    unit.Die(UnitDeathReason::Fall);
    EXPECT_FALSE(body.Find<UnitAffliction>());
}
