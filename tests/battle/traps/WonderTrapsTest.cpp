/*
 * Checks the traits and special conduct of the traps that move, hold, burn or pay for enemies. The
 * tables pair a trait with a Measure, a function that plays a TraitScene and returns one number,
 * and CheckTraits compares that number with and without the trait. The helpers below are such
 * measures or build them, and places are given relative to the scene's trap, ahead first and then
 * aside. The tests after the tables look at what one number can't show, such as the strength of
 * successive strikes, refunds from two traps at once or a barrel that sinks.
 */
#include <gmock/gmock.h>

#include "battle/map/decorations/Decoration_Bride.h"
#include "battle/map/tiles/Tile_Destroyable.h"
#include "battle/traps/types/barrel/Projectile_5024_Barrel.h"
#include "battle/traps/types/joker/BezierCalculate.h"
#include "battle/traps/types/shockwave/Trap_5027_ShockWave.h"
#include "battle/traps/types/spring/Projectile_5015_Spring.h"
#include "battle/units/UnitStateSystem.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/physics/Body.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"
#include "tests/battle/traps/TraitTable.h"

// Tests for the black hole, axe, spring, shock wave, spider, barrel, furnace, joker, laser and snowman.

using namespace Situation;
using enum TrapType;
using testing::ElementsAre;
using testing::FloatNear;

namespace {

/// Gives how long the trap's first attack lasts.
float AttackSeconds(TraitScene& scene) {
    // The trap needs an enemy to begin. The time is taken from the game clock in the first frame
    // of the attack and in the first one after it, so it is exact to about a frame.
    scene.Enemy();
    scene.RunUntil([&] { return scene.trap->CurState() == TrapState::Attack; });
    const float begin = GameManager::Instance().gameTime;
    scene.RunUntil([&] { return scene.trap->CurState() != TrapState::Attack; });
    return GameManager::Instance().gameTime - begin;
}

/// Gives the damage in each frame in which the enemy takes any.
std::vector<float> LossesOf(TraitScene& scene, const Unit& unit, float seconds) {
    std::vector<float> losses;
    float before = unit.curHp;
    // The condition never holds, so RunUntil serves as a loop that looks at the unit in every
    // frame until the time is up. Two strikes in the same frame make one entry, and regained
    // health makes none.
    scene.RunUntil(
        [&] {
            if (unit.curHp < before) losses.push_back(before - unit.curHp);
            before = unit.curHp;
            return false;
        },
        seconds);
    return losses;
}

/// Gives the reward for an enemy that is killed after so many seconds.
Measure RewardAfter(float seconds) {
    // Copies the seconds, because the measure is called long after this function has returned. The
    // reward is read after the death, so that a bonus added by the death itself is included.
    return [=](TraitScene& scene) {
        Unit& unit = scene.Enemy();
        scene.Run(seconds);
        unit.Die(UnitDeathReason::Damage);
        return static_cast<float>(unit.unitData.killGoldBonus);
    };
}

/// Gives what the player earns when ten enemies die in front of the trap, each worth 10.
float IncomeOfTen(TraitScene& scene) {
    const std::int64_t before = GameManager::Instance().bloodStone;
    for (int i = 0; i < 10; ++i) {
        Unit& unit = scene.Enemy();
        unit.unitData.killGoldBonus = 10;
        scene.Run(0.05f);
        // A kill for this reason pays nothing itself, so the difference below is the trap's income
        // alone: 90 for ten enemies with a plain snowman, which is 9 for each 10.
        unit.Die(UnitDeathReason::DieNoGoldBonus);
    }
    // The trap pays with a delay, so the last payments need time to arrive before the sum is
    // taken.
    scene.Run(8.0f);
    return static_cast<float>(GameManager::Instance().bloodStone - before);
}

Measure OfTheTrapInFront(std::function<float(const Trap&)> measure) {
    // The new trap stands beside the scene's trap and is handed straight to the measure, so a
    // bonus must reach it while it is being built. A member function such as &Trap::GetATK fits as
    // well as a lambda.
    return [=](TraitScene& scene) { return measure(*scene.Build<Trap>(Spike, 1, TraitScene::Column + 1)); };
}

}  // namespace

TEST(Traits, OfTrapsThatMoveEnemies) {
    // Measures how far the enemy is from where it started, in whatever direction it was drawn.
    const Measure pulled = [](TraitScene& scene) {
        const Unit& unit = scene.Enemy(1.2f);
        scene.Run(0.8f);
        return Distance(unit.RootPosition(), scene.Place(1.2f));
    };
    const Measure neighboursRest = [](TraitScene& scene) {
        Trap& beside = *scene.Build<Trap>(Joker, 3, TraitScene::Column + 1);
        // Puts the neighbour at the start of its cool-down. AttackSeconds is called just to play
        // one attack of the black hole, and the result is the neighbour's progress in percent, so
        // Plus(10.0f) means ten points more.
        beside.ChangeState(TrapState::CoolDown);
        AttackSeconds(scene);
        return 100.0f * beside.ReLoadProgess();
    };
    const Measure flung = [](TraitScene& scene) {
        const Unit& unit = scene.Enemy();
        // Stops in the frame in which the push is first noted, because the speed falls off
        // afterwards. Without a push it ends after four seconds.
        scene.RunUntil([&] { return unit.lastPush.has_value(); }, 4.0f);
        return unit.m_rigidbody2D->velocity.Length();
    };
    // Areas grow with the square of the range: 2.25 is 1.5 * 1.5. The black hole's 4-2 is measured
    // while the trap is silenced for five seconds, so a pull can only come from the trait.
    CheckTraits({
        {Blackhole, "1-1", pulled, Times(1.3f)},
        {Blackhole, "1-2", RangeArea, Times(2.25f)},
        {Blackhole, "2-1", AttackSeconds, Plus(1.0f)},
        {Blackhole, "2-2", neighboursRest, Plus(10.0f)},
        {Blackhole, "3-1",
         [](TraitScene& scene) {
             // A unit that died may already have been removed, so an empty handle counts as a kill
             // just like a unit that is dead but still there.
             const Ref<Unit> unit = scene.Enemy();
             scene.Run(3.5f);
             return unit && !unit->IsDie() ? 0.0f : 1.0f;
         },
         Appears},
        {Blackhole, "3-2", Damage(3.5f), Is(0.0f, 1.0f)},
        {Blackhole, "4-1", Moved(4.0f), More},
        {Blackhole, "4-2", [=](TraitScene& scene) { return scene.trap->SetSilence(5.0f), pulled(scene); },
         Appears},
        {Spring, "1-1", CoolDown, Less},
        {Spring, "1-2", Speed(1.0f), Times(0.7f)},
        {Spring, "2-1", flung, Times(1.3f)},
        {Spring, "2-2", RewardAfter(1.0f), Plus(5.0f)},
        {Spring, "3-1", CoolDown, Less},
        {Spring, "3-2", AfterResting(3.2f, flung), Times(1.3f)},
        {Spring, "4-1", Speed(0.1f), Times(0.75f)},
        {Spring, "4-2", Damage(2.5f), Appears},
        {ShockWave, "1-1", flung, Times(1.25f)},
        {ShockWave, "1-2", Speed(1.0f), Times(0.7f)},
        {ShockWave, "2-1",
         [](TraitScene& scene) { return Damage(1.0f)(scene) / scene.trap->GetATK() * 100.0f; },
         Is(0.0f, 12.25f)},
        {ShockWave, "3-1", flung, Times(1.35f)},
        {ShockWave, "3-2", SecondsWith(StateType::Silence, 5.0f), Is(0.0f, 4.0f)},
        {ShockWave, "4-1", flung, Times(1.6f)},
        {ShockWave, "4-2", SecondsWith(StateType::Dizziness), Is(0.0f, 2.0f)},
        {Axe, "1-1", FirstHit, Times(1.7f)},
        {Axe, "1-2", flung, Times(1.7f)},
        {Axe, "2-1", FirstHit, Times(1.4f)},
        {Axe, "2-2", AfterResting(9.5f, FirstHit), Times(1.1f)},
        {Axe, "3-1", SecondsWith(StateType::Burn), Appears},
        {Axe, "3-2", SecondsWith(StateType::Frozen), Is(0.0f, 2.5f)},
        {Axe, "4-1", AttackSeconds, Plus(0.4f)},
    });
}

TEST(Traits, OfTrapsThatHoldEnemies) {
    // The first enemy stands two ahead as the target. The second stands to the side of that line
    // and is the one that is asked, so the result shows whether the hold spreads.
    const Measure heldBeside = [](TraitScene& scene) {
        scene.Enemy(2.0f);
        const Unit& beside = scene.Enemy(1.0f, 1.0f);
        scene.Run(1.2f);
        return beside.CurState() == UnitState::Dizziness ? 1.0f : 0.0f;
    };
    const Measure bewitched = [](TraitScene& scene) {
        std::vector<Ref<Unit>> crowd;
        // Makes a grid of five by five around the trap, from -1 to 1 in both directions. For i =
        // 7, i / 5 - 2 is -1 and i % 5 - 2 is 0, which gives -0.5 ahead and 0 aside. The division
        // must stay one of whole numbers, hence the cast around the result.
        for (int i = 0; i < 25; ++i)
            crowd.emplace_back(
                scene.Enemy(0.5f * static_cast<float>(i / 5 - 2), 0.5f * static_cast<float>(i % 5 - 2)));
        scene.Run(2.5f);
        return static_cast<float>(std::ranges::count_if(
            crowd, [](const auto& unit) { return unit->stateSystem->IsBringState(StateType::BeBewitched); }));
    };
    // The spider's larger area is given as 49 / 25, a square of 7 instead of 5 on each side. For
    // its 4-2 the measure ends after five seconds, so at least 5.0 means that the enemy is held
    // the whole time.
    CheckTraits({
        {Spider, "1-1", SecondsWith(StateType::Sequester, 5.0f), Plus(0.5f)},
        {Spider, "1-2", CoolDown, Less},
        {Spider, "2-1", RangeArea, Times(49.0f / 25.0f)},
        {Spider, "2-2", Damage(1.5f), Is(0.0f, 3.0f)},
        {Spider, "3-1", SecondsWith(StateType::Burn), Appears},
        {Spider, "3-2", Damage(1.5f), Is(0.0f, 4.0f)},
        {Spider, "4-1", heldBeside, Appears},
        {Spider, "4-2", SecondsWith(StateType::Dizziness, 5.0f),
         [](float without, float with) { return without < 3.0f && with >= 5.0f; }},
        {Joker, "1-1", Speed(2.5f), Is(75.0f, 40.0f)},
        {Joker, "1-2", bewitched, Appears},
        {Joker, "2-1", RewardAfter(1.0f), Plus(18.0f)},
        {Joker, "2-2", Kills(1.0f), Appears},
        {Joker, "3-1", Damage(5.2f), Is(0.0f, 0.148f * TraitScene::Health)},
        {Joker, "3-2", SecondsWith(StateType::Dizziness), Plus(0.8f)},
        {Joker, "4-1", CoolDown, Less},
        {Joker, "4-2",
         [](TraitScene& scene) {
             // The first enemy is there to set the trap off. The distance is measured on the
             // second, one step to the side.
             scene.Enemy();
             const Unit& beside = scene.Enemy(0.0f, 1.0f);
             scene.Run(1.5f);
             return Distance(beside.RootPosition(), scene.Place(0.0f, 1.0f));
         },
         Appears},
    });
}

TEST(Traits, OfBarrelFurnaceAndLaser) {
    // Builds a measure for the damage to a second enemy while a first one stands 1.5 ahead. A
    // health of 1 lets the first die at the first strike, which separates effects that need a
    // death or a free way from those that don't.
    const auto lostBy = [](float ahead, float aside, float seconds,
                           float healthOfFirst = TraitScene::Health) -> Measure {
        return [=](TraitScene& scene) {
            scene.Enemy(1.5f, 0.0f, healthOfFirst);
            const Unit& other = scene.Enemy(ahead, aside);
            scene.Run(seconds);
            return LostBy(other);
        };
    };
    const Measure blastAtTheFarWall = lostBy(7.0f, 0.9f, 3.5f, 1.0f);
    const Measure besideOneWhoFalls = [](TraitScene& scene) {
        Unit& first = scene.Enemy(1.5f);
        const Unit& beside = scene.Enemy(1.5f, 0.5f);
        scene.Run(0.3f);
        // Read just before the death and compared just after it without a frame in between, so
        // ordinary burning doesn't count and the result is what the fall itself causes.
        const float before = beside.curHp;
        first.Die(UnitDeathReason::Fall);
        return before - beside.curHp;
    };
    // Some traits appear twice to enclose a limit. The furnace's 2-2 adds 3 to the reward after
    // one second and nothing after 4.5, so the bonus ends with time. The laser's 4-2 kills at 0.19
    // and no longer at 0.25.
    CheckTraits({
        {Barrel, "1-1", FirstHit, Times(1.4f)},
        {Barrel, "1-2", CoolDown, Less},
        {Barrel, "2-1", blastAtTheFarWall, Appears},
        {Barrel, "2-2", Speed(1.2f), Times(0.7f)},
        {Barrel, "3-2", SecondsWith(StateType::Dizziness), Is(0.0f, 1.0f)},
        {Barrel, "2-1 4-1", blastAtTheFarWall, Times(2.0f)},
        {Barrel, "4-2",
         [](TraitScene& scene) { return static_cast<float>(LossesOf(scene, scene.Enemy(), 2.5f).size()); },
         Is(1.0f, 3.0f)},
        {Furnace, "1-1", AttackSeconds, Plus(1.0f)},
        {Furnace, "1-2", FirstHit, Times(1.6f)},
        {Furnace, "2-1", Speed(0.16f), Times(0.75f)},
        {Furnace, "2-2", RewardAfter(1.0f), Plus(3.0f)},
        {Furnace, "2-2", RewardAfter(4.5f), Plus(0.0f)},
        {Furnace, "3-1", Damage(3.3f), More},
        {Furnace, "3-2", SecondsWith(StateType::ArmorPenetration), Appears},
        {Furnace, "4-1", FirstHit, Times(2.0f)},
        {Furnace, "4-2", besideOneWhoFalls, Appears},
        {Laser, "1-1", lostBy(4.0f, 0.0f, 1.5f), Appears},
        {Laser, "1-2", lostBy(2.0f, 1.5f, 1.5f), Appears},
        {Laser, "2-1", FirstHit, More},
        {Laser, "3-1", lostBy(1.5f, 0.7f, 1.5f, 1.0f), Appears},
        {Laser, "3-2",
         [](TraitScene& scene) {
             // Stands a little off the middle of the beam, where the laser doesn't reach without
             // the trait.
             const Unit& unit = scene.Enemy(2.0f, 0.45f);
             scene.Run(1.5f);
             return LostBy(unit);
         },
         Appears},
        {Laser, "4-1", lostBy(1.5f, 0.7f, 1.5f), Appears},
        {Laser, "4-2", Kills(0.19f), Appears},
        {Laser, "4-2", Kills(0.25f), Is(0.0f, 0.0f)},
    });
}

TEST(Traits, OfTheSnowMan) {
    const Measure frozen = [](TraitScene& scene) {
        Unit& unit = scene.Enemy();
        scene.Run(0.05f);
        // Fifty light strikes in a row give the trait fifty occasions to freeze the enemy, while
        // one strong strike would give it one.
        for (int i = 0; i < 50; ++i)
            unit.BeAttack(1.0f, UnitDeathReason::Damage);
        return unit.CurState() == UnitState::Freeze ? 1.0f : 0.0f;
    };
    const float share = 9.0f;  // what a new card leaves of each 10
    // Ten enemies die, so the sums are ten times the income from one: 90 is 9 each, 120 is 12 each
    // and 140 is 14 each.
    CheckTraits({
        {SnowMan, "1-1", IncomeOfTen, Is(10.0f * share, 10.0f * share + 30.0f)},
        {SnowMan, "1-2", frozen, Appears},
        {SnowMan, "2-1", IncomeOfTen, Plus(20.0f)},
        {SnowMan, "2-2", OfTheTrapInFront([](const Trap& trap) { return trap.trapData.coolDown; }), Less},
        {SnowMan, "3-1", IncomeOfTen, More},
        {SnowMan, "3-2", OfTheTrapInFront(&Trap::GetATK), Times(1.2f)},
        {SnowMan, "4-1", IncomeOfTen, Is(10.0f * share, 140.0f)},  // each reward is rounded
    });
}

TEST(SnowMan, CheersEveryTrapButThoseThatItsTextLeavesOut) {
    for (int kind = 0; kind < TrapTypeCount; ++kind) {
        const auto type = static_cast<TrapType>(kind);
        // Gives the first hit of a trap with that cheer, and 0 for one that has no attack value.
        // The plain value goes through the same call with a cheer of 0, so the two differ in
        // nothing else.
        const auto damage = [type](float cheer) {
            TraitScene scene(type);
            scene.trap->UniversalAttackChange(cheer);
            return scene.trap->trapData.ATK > 0.0f ? FirstHit(scene) : 0.0f;
        };
        const float plain = damage(0.0f);
        if (plain == 0.0f || plain == TraitScene::Health)
            continue;  // it only moves them, at most into a wall
        const bool isCheered = damage(0.2f) > plain;
        const TraitScene scene(SnowMan);
        // The two must differ: a trap whose damage rises must not be named in the text of trait
        // 3-2, and one whose damage stays the same must be named there.
        EXPECT_NE(SpeaksOf(scene.trap->GetTrapCharacter(3, 2)->characterDescribe_en,
                           DataManager::Instance().GetTrapSheetByType(type)->trapName_en),
                  isCheered)
            << NameOf(type);
    }
}

TEST(Blackhole, GathersThoseWhoWalkBy) {
    TraitScene scene(Blackhole);
    // Sent instead of stood, so that it walks on its own and the pull has to win against its
    // steps.
    const Unit& walker = scene.Send(UnitType::Peasant, scene.Place(1.2f, 0.8f));
    scene.Run(2.6f);
    EXPECT_LT(Distance(walker.RealPosition(), scene.Place(0.0f)), 0.7f);
}

TEST(Axe, StrikesEverybodyOnceATurn) {
    for (const auto& [traits, turns] : {std::pair{"", 1.0f}, {"4-1", 3.0f}, {"4-2", 12.0f}}) {
        TraitScene scene(Axe, traits);
        // Takes the knock out of the strike, so that the enemies stay within reach for all twelve
        // turns.
        scene.trap->UniversalForceChange(-1.0f);
        const float rest = scene.trap->trapData.coolDown;
        std::vector<Unit*> around;
        // The angles run from 5 to 173 degrees in steps of 28, which makes seven enemies in a half
        // circle. Enemy takes the distance ahead first, so y comes before x.
        for (float degrees = 5.0f; degrees < 180.0f; degrees += 28.0f) {
            const Vec2 way = Rotated({1.2f, 0.0f}, degrees);
            around.push_back(&scene.Enemy(way.y, way.x));
            around.back()->ignoreExceptionDetect = true;  // some of these places are on the wall
        }
        scene.RunUntil([&] { return scene.trap->CurState() == TrapState::CoolDown; });
        // The tolerance of half a strike tells twelve turns from eleven or thirteen, and still
        // allows for small changes in the damage.
        for (const Unit* unit : around)
            EXPECT_NEAR(LostBy(*unit), turns * scene.trap->GetATK(), 0.5f * scene.trap->GetATK()) << traits;
        // The cool-down was read before the attack, with the trait already in place. The longer
        // rest after twelve turns is therefore set by the attack itself.
        EXPECT_FLOAT_EQ(scene.trap->trapData.coolDown, turns == 12.0f ? 2.4f * rest : rest);
    }
}

TEST(Axe, LooksAndKnocksTheWayItWasTurnedAfterItsBuild) {
    for (const Direction way : {Direction::Left, Direction::Right}) {
        TraitScene scene(Axe);
        scene.trap->BuildingByDir(way);
        const Unit& above = scene.Enemy(1.0f);
        // The enemy stands straight ahead, so the side to which it is knocked depends on the
        // direction of the trap alone. Both checks compare truth values and so cover left and
        // right alike.
        scene.RunUntil([&] { return scene.trap->CurState() == TrapState::CoolDown; });
        EXPECT_EQ(scene.trap->Figure().isMirrored, way == Direction::Left);
        EXPECT_EQ(above.RootPosition().x < scene.Place(1.0f).x, way == Direction::Left);
    }
}

TEST(ShockWave, BreaksObstaclesButNoBarricadeAndFindsTreasure) {
    // Listed from the top: the destroyable wall is in row 2, column 2 and the bridge is laid in
    // row 1, column 3. Both are next to the hammer in row 2, column 3.
    TrapBattle battle({"1111111", "1A00091", "10@0001", "1002001", "1111111"});
    Decoration_Bride::Lay(*battle.controller.field->GetTile(1, 3));
    auto& wall = dynamic_cast<Tile_Destroyable&>(*battle.controller.field->GetTile(2, 2));
    const Ref<Trap> barricade = battle.Build<Trap>(Barricade, 1, 4);
    auto& hammer = *battle.Build<Trap_5027_ShockWave>(ShockWave, 2, 3);
    hammer.UpGradeTier(2, 2, 0);
    // Makes a single strike enough for the wall, whereas the barricade must withstand even this.
    hammer.UniversalAttackChange(1000.0f);
    int strikes = 0;
    hammer.OnLaunch += CallBack<>([&] { ++strikes; });
    const std::int64_t before = GameManager::Instance().bloodStone;
    battle.Run(1.0f);
    EXPECT_TRUE(wall.IsDie());
    EXPECT_TRUE(barricade);
    EXPECT_EQ(GameManager::Instance().bloodStone - before, 2 * 50);  // in the wall and on the bridge
    // After the first strike the barricade is what remains near the hammer. Long enough for
    // several cool-downs, this wait must bring no further strike.
    battle.Run(10.0f);
    EXPECT_EQ(strikes, 1) << "a barricade alone doesn't wake it";
}

TEST(Barrel, BreaksAtItsLastStrikeAndAtABoss) {
    struct Case {
        std::string_view traits;
        UnitType kind;
        int struck;
    };
    for (const Case& each : {Case{"", UnitType::Peasant, 6}, Case{"3-1", UnitType::Peasant, 10},
                             Case{"", UnitType::Pharaoh, 1}}) {
        TraitScene scene(Barrel, each.traits);
        scene.trap->UniversalForceChange(-1.0f);
        std::vector<Ref<Unit>> row;
        // There is always at least one unit more than may be struck: eleven peasants for limits of
        // 6 and 10, and two bosses for a limit of 1. The bosses stand 3.0 apart instead of 0.5.
        for (int i = 0; i < (each.struck == 1 ? 2 : 11); ++i) {
            row.emplace_back(scene.Stand(
                each.kind, scene.Place(1.5f + (each.struck == 1 ? 3.0f : 0.5f) * static_cast<float>(i)),
                1000.0f));
            row.back()->SetLockState(true);
        }
        scene.Run(3.5f);
        EXPECT_EQ(std::ranges::count_if(row, [](const auto& unit) { return LostBy(*unit) > 0.0f; }),
                  each.struck)
            << each.traits;
    }
}

TEST(Barrel, SinksInLavaWithoutABang) {
    TrapBattle battle({"111111111", "1A0000091", "100020001", "111111111"});
    battle.Build<Trap>(Barrel, 1, 0, Direction::Right)->UpGradeTier(4, 1, 0);
    // Stands one tile beyond the lava in column 4, near enough to be hurt if the barrel burst
    // there.
    const Unit& beyond = battle.Stand(1, 5);
    battle.Run(1.0f);
    const Ref<Projectile> barrel = battle.FindComponent<Projectile_5024_Barrel>();
    // Makes sure that the barrel was rolling, because otherwise its absence two seconds later
    // would prove nothing.
    ASSERT_TRUE(barrel);
    battle.Run(2.0f);
    EXPECT_FALSE(barrel);
    EXPECT_EQ(LostBy(beyond), 0.0f);
}

TEST(SpringBomb, FliesOnAfterAPause) {
    const auto landing = [](bool isPaused) {
        TraitScene scene(Spring, "4-2");
        // Starts the attack by hand, so the bomb flies without an enemy that could stop it.
        scene.trap->ChangeState(TrapState::Attack);
        scene.Run(0.2f);
        const Ref<Projectile> bomb = scene.FindComponent<Projectile_5015_Spring>();
        Time().SetScale(isPaused ? 0.0f : 1.0f);
        // These five frames carry the bomb onwards at scale 1 and hold it still at scale 0. The
        // second that follows lets it land in both cases, so the landing places can be compared.
        scene.RunFrames(5);
        // The clock is shared by all scenes, so the scale must be put back before the next one
        // runs.
        Time().SetScale(1.0f);
        scene.Run(1.0f);
        return bomb->GetObject().Position();
    };
    EXPECT_LT(Distance(landing(true), landing(false)), 0.02f);
}

TEST(CurveMover, LetsGoOfWhatHasEnded) {
    TestScene scene;
    Body& rider = scene.Create("rider").Add<Body>();
    BezierCalculate::Instance().AddItem(rider, 1.0f, {Vec2{}, Vec2{1.0f, 2.0f}, Vec2{2.0f, 0.0f}});
    // Half of the one-second curve. At 0.5 its point is 0.25 * (0, 0) + 0.5 * (1, 2) + 0.25 * (2,
    // 0) = (1, 1), and there the object must stay once its body has ended.
    scene.RunFrames(30);
    rider.EndLife();
    scene.RunFrames(30);
    EXPECT_LT(Distance(rider.GetObject().Position(), {1.0f, 1.0f}), 0.1f);
}

TEST(Laser, ChargesFromItsFifthStrikeOnOneEnemy) {
    TraitScene scene(Laser);
    const std::vector<float> hits = LossesOf(scene, scene.Enemy(), 2.2f);
    const auto times = [&](float factor) {
        // The tolerance of 0.045 is a little less than the step of 0.05, so a fifth strike without
        // the charge would be noticed. Asking with at(0) throws when there was no strike at all.
        return FloatNear(factor * hits.at(0), 0.045f * hits.at(0));
    };  // each hit makes the enemy a little tougher
    EXPECT_THAT(hits,
                ElementsAre(times(1.0f), times(1.0f), times(1.0f), times(1.0f), times(1.05f), times(1.1f)));
}

TEST(Laser, IsStoppedByABarricadeUnlessThatCarriesTraps) {
    TraitScene scene(Laser);
    Trap& barricade = *scene.Build<Trap>(Barricade, 2, TraitScene::Column);
    const Unit& behind = scene.Enemy(4.0f);
    scene.Run(1.5f);
    EXPECT_EQ(LostBy(behind), 0.0f);
    // The barricade changes while the laser is at work, so the beam must find its new length
    // within these few frames and not wait for the next attack.
    barricade.UpGradeTier(4, 1, 0);
    scene.Run(0.05f);
    EXPECT_GT(LostBy(behind), 0.0f);
}

TEST(SnowMan, PaysBackUpgradesAndTakesItsAuraAlong) {
    TraitScene scene(SnowMan, "2-2 3-2 4-2");
    // Stands far from the snowman, outside its aura, and so gives the values that the ward must
    // fall back to.
    const Trap& plain = *scene.Build<Trap>(Spike, 5, 2);
    Trap& ward = *scene.Build<Trap>(Spike, 1, TraitScene::Column);
    std::vector<int> costs, refunds;
    ward.OnTierUpAction += [&](Trap&, int cost) { costs.push_back(cost); };
    for (const auto& [tier, branch] : {std::pair{1, 2}, {2, 2}}) {
        const std::int64_t before = GameManager::Instance().bloodStone;
        // UpGradeTier is told the cost but takes no money itself, so the change in the player's
        // money is the refund alone.
        ward.UpGradeTier(tier, branch,
                         CalcUtility::CalculateTrapCharacterCost(*ward.GetTrapCharacter(tier, branch)));
        refunds.push_back(static_cast<int>(GameManager::Instance().bloodStone - before));
    }
    // The first upgrade uses up the voucher and is paid back in full, later ones at 30 percent. A
    // second cost of 100 would bring back 30.
    EXPECT_THAT(refunds, ElementsAre(costs.at(0), RoundHalfEven(0.3f * static_cast<float>(costs.at(1)))));
    scene.Sell(*scene.trap);
    EXPECT_FLOAT_EQ(ward.GetATK(), plain.GetATK());
    EXPECT_FLOAT_EQ(ward.trapData.coolDown, plain.trapData.coolDown);
}

TEST(SnowMan, PaysBackOnlyWhatAnotherOneHasLeft) {
    TraitScene scene(SnowMan, "4-2");
    scene.Build<Trap>(SnowMan, 0, TraitScene::Column + 1)->UpGradeTier(4, 2, 0);
    Trap& ward = *scene.Build<Trap>(Spike, 1, TraitScene::Column);
    std::vector<std::int64_t> refunds;
    for (const int tier : {1, 2, 3}) {
        const std::int64_t before = GameManager::Instance().bloodStone;
        ward.UpGradeTier(tier, 1, 100);
        refunds.push_back(GameManager::Instance().bloodStone - before);
    }
    // At the second upgrade the other snowman's voucher covers the whole 100, so nothing is left
    // for the first one's 30 percent. At the third both vouchers are spent and each gives 30,
    // together 60.
    EXPECT_THAT(refunds, ElementsAre(100, 100, 60)) << "each has one voucher, then pays 30 %";
}

TEST(SnowMan, EarnsNothingByThoseWhoReachThePortal) {
    for (const auto& [reason, income] :
         {std::pair{UnitDeathReason::EnterPortal, 4}, {UnitDeathReason::Fall, 9 + 3}}) {
        TraitScene scene(SnowMan, "1-1");
        Unit& unit = scene.Enemy();
        unit.unitData.killGoldBonus = 10;
        scene.Run(0.05f);
        const std::int64_t before = GameManager::Instance().bloodStone;
        // Clears the reward as soon as the death is announced. The income after a fall is still
        // worked out from the 10, so this must not reach what the trap reckons with.
        scene.controller.OnUnitDie += [&](Unit& dead, UnitDeathReason) { dead.unitData.killGoldBonus = 0; };
        unit.Die(reason);
        // What is paid at the moment of death is taken out here, so the comparison covers just
        // what arrives during the following 8.2 seconds.
        const std::int64_t reward = GameManager::Instance().bloodStone - before;
        scene.Run(8.2f);
        EXPECT_EQ(GameManager::Instance().bloodStone - before - reward, income) << NameOf(reason);
    }
}
