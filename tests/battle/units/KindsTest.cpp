/*
 * Plays short battles on small maps and checks what sets each kind of unit apart: skills, deaths,
 * revivals, targets and what it does to traps. A test builds a Hall, places units or traps by tile
 * row and column, often sets their fields by hand to skip a wait or make an outcome certain, then
 * advances the battle with Run or RunUntil and reads the result. Cases of one test mostly get a
 * fresh Hall each, so that units left over from one case can't disturb the next. The last test
 * leaves the single kinds behind and kills each row of the unit table in many states and ways.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "battle/map/field/Field.h"
#include "battle/traps/types/barricade/Trap_Barricade.h"
#include "battle/units/ActorManager.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "battle/units/minions/Unit_Demon.h"
#include "battle/units/minions/Unit_Frog.h"
#include "battle/units/minions/Unit_MagicRobot.h"
#include "battle/units/types/casters/SkillCaster.h"
#include "core/state/GameManager.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "tests/battle/units/UnitBattle.h"

namespace {

/// A hall with three rows, or with the map that the test gives.
struct Hall : UnitBattle {
    // The strings are written from top to bottom, but tile rows count from the bottom. In a map of
    // four strings, row 1 is the third string and row 0 the last. The default map looks the same
    // either way up, so this matters only for maps that a test gives.
    explicit Hall(std::vector<std::string> rows = {"11111111111111111111", "10000000000000000001",
                                                   "1A000000000000000091", "10000000000000000001",
                                                   "11111111111111111111"})
        : UnitBattle(std::move(rows)) {
        GameManager::Instance().gameTime = 2.0f;  // by now units no longer hesitate because of new ways
    }
    // One row of floor, columns 1 to 10 of row 1. A trap there can't be walked round, so a unit
    // has to deal with it.
    static std::vector<std::string> Corridor() { return {"111111111111", "1A0000000091", "111111111111"}; }

    // The Ref that comes back reads as false once the trap is gone. Tests use that to see whether
    // a trap was destroyed.
    Ref<Trap> Build(TrapType type, int row, int col, Direction direction = Direction::Up) {
        return controller.field->InstallTrap(controller.field->GetTile(row, col), type, direction, 0);
    }
    // Looks only at controller.units. A unit that has been won over to the player is no longer in
    // that list, which the first MagicRobot test relies on.
    int Count(UnitType type) const {
        return static_cast<int>(std::ranges::count(controller.units, type, &Unit::Type));
    }
};

// Deals twice the full life through BeAttack instead of calling Die, so whatever a kind does when
// it is hit still has its say. The unit may therefore outlive this: the Warrior swallows the first
// blow and the Pharaoh gets up again.
void Slay(Unit& unit) {
    unit.BeAttack(2.0f * unit.MaxHp(), UnitDeathReason::Damage);
}

}  // namespace

// ---- Casters

TEST(Summoners, BringAsManyAsTheirRowSaysWhenTheirSkillHasLoaded) {
    struct Case {
        UnitType caster, young;
        // Seconds since the caster was placed. At notBefore there must be no young yet, at done
        // the full count.
        float notBefore, done;
        int count;
    };
    for (const Case& each : {Case{UnitType::Wizard, UnitType::Puppet, 0.2f, 2.0f, 1},
                             Case{UnitType::MasterWizard, UnitType::Bat, 12.0f, 20.0f, 6},
                             Case{UnitType::Spliter, UnitType::SpliterChild, 7.0f, 9.0f, 3},
                             Case{UnitType::DKM2000, UnitType::PPRobot, 6.0f, 8.0f, 1},
                             Case{UnitType::MoleBoss, UnitType::MoleMiner, 11.9f, 18.0f, 10}}) {
        Hall hall;
        Unit& caster = hall.Stand(each.caster, 2, 3);
        hall.Run(each.notBefore);
        EXPECT_EQ(hall.Count(each.young), 0) << NameOf(each.caster);
        // Runs only the rest of the time: for MasterWizard 12 seconds have passed, so 8 more lead
        // to 20. The count must match exactly, so a second cast within that time would fail the
        // test too.
        hall.Run(each.done - each.notBefore);
        EXPECT_EQ(hall.Count(each.young), each.count) << NameOf(each.caster);
        // Back in Move, the caster has finished its cast and isn't stuck in it.
        EXPECT_EQ(caster.CurState(), UnitState::Move) << NameOf(each.caster);
    }
}

// A Wizard comes with his skill loaded, as the next test shows, so only the silence of 3 seconds
// holds him back. One second after it ends his puppet must be there.
TEST(Casters, WaitWhileTheyAreSilenced) {
    Hall hall;
    hall.Stand(UnitType::Wizard, 2, 3).AddFixedState(StateType::Silence, 0.0f, 3.0f, "AUTO");
    hall.Run(3.0f);
    EXPECT_EQ(hall.Count(UnitType::Puppet), 0);
    hall.Run(1.0f);
    EXPECT_EQ(hall.Count(UnitType::Puppet), 1);
}

TEST(Casters, BeginASecondLifeWithTheLoadThatTheirKindKeeps) {
    struct Case {
        UnitType type;
        bool isFullAtFirst;
        // The skillCoolDown expected after the unit was recycled and sent again.
        float second;
    };
    Hall hall;
    for (const Case& each : {Case{UnitType::Wizard, true, 8.0f}, Case{UnitType::Drummer, true, 0.0f},
                             Case{UnitType::Pastor, false, 0.0f}, Case{UnitType::MoleBoss, false, 3.0f}}) {
        auto& first = static_cast<SkillCaster&>(hall.Send(each.type, 2, 3));
        EXPECT_EQ(first.skillCoolDown >= first.skillCDInterval, each.isFullAtFirst) << NameOf(each.type);
        // 3 serves as a mark. A kind that keeps its load, like MoleBoss, shows 3 again in its next
        // life, while the others must show their own starting value: 8 for the Wizard, 0 for
        // Drummer and Pastor.
        first.skillCoolDown = 3.0f;
        first.Recycle();
        EXPECT_EQ(static_cast<SkillCaster&>(hall.Send(each.type, 2, 3)).skillCoolDown, each.second)
            << NameOf(each.type);
    }
}

TEST(Pastor, HealsTheWoundedNearHimUnlessThatIsBanned) {
    Hall hall;
    hall.Stand(UnitType::Pastor, 2, 3);
    Unit &near = hall.Stand(UnitType::Knight, 2, 4), &banned = hall.Stand(UnitType::Knight, 3, 3),
         &far = hall.Stand(UnitType::Knight, 2, 8);
    near.curHp = banned.curHp = far.curHp = 10.0f;
    // The ban lasts 20 seconds, far beyond the 6.5 that are run, so it can't lapse before the
    // check.
    banned.AddFixedState(StateType::BanRecover, 0.0f, 20.0f, "AUTO");
    hall.Run(6.5f);
    // Exactly one heal of a fifth of the full life must fall into the 6.5 seconds. A second one
    // would give 0.4 and fail.
    EXPECT_FLOAT_EQ(near.curHp, 10.0f + 0.2f * near.MaxHp());
    // Both began at 10, so a sum of 20 means that neither was healed.
    EXPECT_EQ(banned.curHp + far.curHp, 20.0f);
}

// Eight units are counted, the Drummer among them, and more peasants are in reach than he may
// hasten. Exactly five must end up faster than their original speed.
TEST(Drummer, HastensTheNearestFive) {
    Hall hall;
    std::vector<Unit*> all = {&hall.Stand(UnitType::Drummer, 2, 3)};
    for (int i = 0; i < 7; ++i)
        all.push_back(&hall.Stand(UnitType::Peasant, 2, 4));
    hall.Run(1.0f);
    EXPECT_EQ(std::ranges::count_if(
                  all, [](Unit* unit) { return unit->MoveSpeed() > unit->unitData.originMoveSpeed; }),
              5);
}

// In both cases columns 1 to 6 of row 2 are closed and only column 7 is open. From (1, 3) the way
// round goes four tiles to the right, up through the gap and all the way back, so swinging
// straight over saves most of it.
TEST(JungleWarrior, SwingsOverWaterAndBoxesWhereThatSavesTheWayRound) {
    for (const bool hasBoxes : {false, true}) {
        Hall hall({"111111111", "190000001", hasBoxes ? "100000001" : "122222201", "100A00001", "111111111"});
        for (int col = 1; hasBoxes && col < 7; ++col) {
            Tile& below = *hall.controller.field->GetTile(2, col);
            below.IsPassable = false;
            // The field has to be told after IsPassable has changed, since setting the flag on the
            // tile alone doesn't go through the field.
            hall.controller.field->OnTerrainUpdate(&below, false);
        }
        const Unit& unit = hall.Send(UnitType::JungleWarrior, 1, 3);
        EXPECT_TRUE(hall.RunUntil(
            2.0f, [&] { return unit.CurState() == UnitState::Move && unit.RootPosition().y > 3.6f; }));
        // A moment after he walks again, IgnoreLava must be off. If it stayed on, he would keep
        // his immunity after the swing.
        hall.Run(0.1f);
        EXPECT_FALSE(unit.IsDie() || unit.IgnoreLava);
    }
}

TEST(MoleMiner, DigsUnderTrapsAndComesUpFiveTilesOn) {
    Hall hall(Hall::Corridor());
    const Ref<Trap> spikes = hall.Build(TrapType::Spike, 1, 3), barricade = hall.Build(TrapType::Tar, 1, 9);
    auto& miner = static_cast<SkillCaster&>(hall.Send(UnitType::MoleMiner, 1, 2));
    // A load equal to the interval makes the skill ready at once, so the test needn't wait for it.
    miner.skillCoolDown = miner.skillCDInterval;
    hall.Run(2.0f);
    // Under the ground no collider of the Enemy layer may be found where he is.
    EXPECT_TRUE(Physics::OverlapCircle(miner.RealPosition(), 0.1f, MaskOf(ObjectLayer::Enemy)).empty());
    EXPECT_TRUE(hall.RunUntil(5.0f, [&] { return miner.CurState() == UnitState::Move; }));
    // He dives at column 2 and comes up five tiles on, at column 7. The spikes at column 3 lie on
    // that stretch and are gone. The trap at column 9, a Tar trap despite the variable's name,
    // lies beyond it and stays.
    EXPECT_FALSE(spikes);
    EXPECT_TRUE(barricade);
    EXPECT_NEAR(miner.RootPosition().x, Field::GetTilePosition(1, 7).x, 0.2f);
    EXPECT_EQ(miner.curHp, miner.MaxHp());
}

TEST(MoleMiner, HalvesTheBarricadeThatHeDigsUnder) {
    Hall hall(Hall::Corridor());
    auto& barricade = static_cast<Trap_Barricade&>(*hall.Build(TrapType::Barricade, 1, 4));
    auto& miner = static_cast<SkillCaster&>(hall.Send(UnitType::MoleMiner, 1, 2));
    miner.skillCoolDown = miner.skillCDInterval;
    EXPECT_TRUE(hall.RunUntil(8.0f, [&] { return miner.RootPosition().x > 7.0f; }));
    // Half exactly: if the dig counted twice, a quarter would be left.
    EXPECT_FLOAT_EQ(barricade.curDurable, 0.5f * barricade.levelDurable);
}

// The spikes stand on the last tile within reach and on the first one outside: columns 6 and 7 for
// DKM2000, 11 and 12 for Yeti, both measured from the boss at column 5.
TEST(Bosses, SilenceTheTrapsWithinTheirReach) {
    for (const auto& [type, reach] : {std::pair{UnitType::DKM2000, 1}, std::pair{UnitType::Yeti, 6}}) {
        Hall hall;
        const Ref<Trap> near = hall.Build(TrapType::Spike, 2, 5 + reach),
                        far = hall.Build(TrapType::Spike, 2, 6 + reach);
        Unit& boss = hall.Stand(type, 2, 5);
        boss.curHp = 0.4f * boss.MaxHp();
        hall.Run(4.0f);
        EXPECT_EQ(near->CurState(), TrapState::Silence) << NameOf(type);
        EXPECT_NE(far->CurState(), TrapState::Silence) << NameOf(type);
        if (type != UnitType::Yeti) continue;
        // Yeti starts at 40 percent of his life and must regain 30 percent of the full amount,
        // besides moving half as fast again.
        EXPECT_NEAR(boss.curHp, 0.7f * boss.MaxHp(), 0.1f);
        EXPECT_FLOAT_EQ(boss.MoveSpeed(), 1.5f * boss.unitData.originMoveSpeed);
    }
}

// ---- Those who change

TEST(Pharaoh, ComesBackWithTwoThirdsAndThenOneThird) {
    Hall hall;
    Unit& pharaoh = hall.Stand(UnitType::Pharaoh, 2, 3);
    for (const float share : {2.0f / 3.0f, 1.0f / 3.0f}) {
        Slay(pharaoh);
        EXPECT_TRUE(pharaoh.IsDie());
        EXPECT_TRUE(hall.RunUntil(6.0f, [&] { return !pharaoh.IsDie(); }));
        EXPECT_FLOAT_EQ(pharaoh.curHp, share * pharaoh.MaxHp());
        EXPECT_EQ(pharaoh.deathReason, UnitDeathReason::none);
    }
    Slay(pharaoh);
    EXPECT_EQ(pharaoh.deathReason, UnitDeathReason::Damage);
}

TEST(Warrior, IsNotHurtByTheFirstHit) {
    Hall hall;
    Unit& warrior = hall.Send(UnitType::Warrior, 2, 3);
    Slay(warrior);
    EXPECT_EQ(warrior.curHp, warrior.MaxHp());
    Slay(warrior);
    EXPECT_TRUE(warrior.IsDie());
}

TEST(KingSlime, LeavesFourAroundHimAndTheBattleWaitsForThem) {
    Hall hall;
    // In the last wave an empty field could end the battle. Between the king's death and his
    // children's arrival that must not happen.
    hall.controller.waveNum = hall.controller.waveMax;
    Unit& king = hall.Stand(UnitType::KingSlime, 2, 3);
    // Taken before the blow, because the king's own position can't be relied on after his death.
    const Vec2 center = king.RealPosition();
    Slay(king);
    ASSERT_TRUE(hall.RunUntil(1.0f, [&] { return hall.Count(UnitType::KingSlimeOne) == 4; }));
    EXPECT_FALSE(hall.controller.isFinal);
    const Vec2 sides[] = {{1.2f, 0.0f}, {0.0f, 1.2f}, {-1.2f, 0.0f}, {0.0f, -1.2f}};
    // The king must have left the list by now, so that entries 0 to 3 are the children, in the
    // order right, above, left, below.
    for (std::size_t i = 0; i < 4; ++i)
        EXPECT_LT(Distance(hall.controller.units[i]->RootPosition(), center + sides[i]), 0.05f) << i;
}

TEST(Ram, SpillsItsLambsUnlessItFalls) {
    for (const auto& [reason, lambs] :
         {std::pair{UnitDeathReason::EnterPortal, 4}, std::pair{UnitDeathReason::Fall, 0}}) {
        Hall hall;
        const int hearts = GameManager::Instance().Heart();
        hall.Send(UnitType::Ram, 2, 3).Die(reason);
        EXPECT_EQ(hall.Count(UnitType::RamChild), lambs);
        // Going through the portal usually costs hearts. The Ram spills its lambs instead, so the
        // count stays as it was.
        EXPECT_EQ(GameManager::Instance().Heart(), hearts);
    }
}

// ---- Fighters

TEST(Fighters, GetThroughABarricadeEachInHisWay) {
    struct Case {
        UnitType type;
        float farthest;  // distance to the barricade at its first damage
        bool breaksAtOnce, survives;
    };
    for (const Case& each :
         {Case{UnitType::Dwarf, 1.4f, false, false}, Case{UnitType::MysteriousChallenger, 1.5f, true, true},
          Case{UnitType::Ram, 1.4f, true, true}, Case{UnitType::Berserker, 1.4f, false, true},
          Case{UnitType::Builder, 1.4f, false, false}, Case{UnitType::Marksman, 4.0f, false, true}}) {
        Hall hall(Hall::Corridor());
        const Ref<Trap> trap = hall.Build(TrapType::Barricade, 1, 6);
        auto& barricade = static_cast<Trap_Barricade&>(*trap);
        // With so much durability, ordinary blows damage the barricade without breaking it. If it
        // is gone after the first damage, the unit breaks it outright.
        barricade.curDurable = barricade.levelDurable = 1e4f;
        const Vec2 place = barricade.RootPosition();
        Unit& unit = hall.Send(each.type, 1, 3);
        // The Ref is asked first, so the durability is read only while the trap still exists.
        EXPECT_TRUE(hall.RunUntil(10.0f, [&] { return !trap || barricade.curDurable < 1e4f; }))
            << NameOf(each.type);
        EXPECT_LT(Distance(unit.RealPosition(), place), each.farthest) << NameOf(each.type);
        EXPECT_EQ(!trap, each.breaksAtOnce) << NameOf(each.type);
        EXPECT_EQ(!unit.IsDie(), each.survives) << NameOf(each.type);
    }
}

// The blasts happen within Slay, with no time run in between. The first Dwarf reaches the second,
// and only the second reaches the knight two tiles from the first. One hit therefore shows that
// the second went off, and only once.
TEST(Dwarf, SetsOffTheNextOneOnce) {
    Hall hall;
    Unit &first = hall.Stand(UnitType::Dwarf, 2, 3), &second = hall.Stand(UnitType::Dwarf, 2, 4),
         &knight = hall.Stand(UnitType::Knight, 2, 5);
    int hits = 0;
    knight.OnBeAttack += [&](Unit&) { ++hits; };
    second.curHp = 1.0f;
    Slay(first);
    EXPECT_TRUE(second.IsDie());
    EXPECT_EQ(hits, 1);
}

// The blast comes some time after the death, hence the 0.7 seconds. Both neighbours stand one tile
// away, so only their camp decides who is hurt.
TEST(PPRobot, GoesOffAmongThePlayersFightersAfterItsDeath) {
    Hall hall;
    Unit &robot = hall.Stand(UnitType::PPRobot, 2, 3), &friendly = hall.Stand(UnitType::Knight, 2, 4),
         &demon = hall.Send(UnitType::Demon, 2, 2);
    Slay(robot);
    hall.Run(0.7f);
    EXPECT_LT(demon.curHp, demon.MaxHp());
    EXPECT_EQ(friendly.curHp, friendly.MaxHp());
}

TEST(Marksman, ShootsFromAfarButNotThroughWalls) {
    for (const bool isWalled : {false, true}) {
        // Row 1 is the third string. The wall at column 3 stands between the Marksman at column 2
        // and the demon at column 4, while the row above it stays open.
        Hall hall({"1111111", "1A00091", isWalled ? "1001001" : "1000001", "1111111"});
        Unit& demon = hall.Send(UnitType::Demon, 1, 4);
        hall.Stand(UnitType::Marksman, 1, 2);
        EXPECT_EQ(hall.RunUntil(2.0f, [&] { return demon.curHp < demon.MaxHp(); }), !isWalled);
    }
}

/// Each step to a better place found the same barricade again, without end.
TEST(Marksman, KeepsHisHeadWhereAWallHidesTheBarricadeThatClosesHisWay) {
    Hall hall({"11111111", "1A000091", "11111111"});
    Field& field = *hall.controller.field;
    field.InstallTrap(field.GetTile(1, 3), TrapType::Barricade, Direction::Up, 0);
    Unit& marksman = hall.Send(UnitType::Marksman, 1, 2);
    hall.Run(0.1f);
    // Moved by hand to the upper left of the barricade's tile, close under the wall, a place he
    // would hardly reach by walking.
    marksman.GetObject().SetPosition(Field::GetTilePosition(1, 3) + Vec2{-0.52f, 0.5f});
    marksman.SetTargetHittable(BattleContext::Current().crowd.Targets().front().hittable.Get());
    marksman.curCoolDown = 100.0f;
    marksman.ChangeState(UnitState::Idle, true);
    hall.Run(1.0f);
    EXPECT_NE(marksman.CurState(), UnitState::Attack);
}

/// A push can carry him into it. His arrows used to fly out of it without a scratch, for ever.
TEST(Marksman, HitsTheBarricadeInWhichHeStands) {
    Hall hall({"11111111", "1A000091", "11111111"});
    Field& field = *hall.controller.field;
    field.InstallTrap(field.GetTile(1, 3), TrapType::Barricade, Direction::Up, 0);
    // Nothing else has been placed yet, so the first target is the barricade.
    IHittable& barricade = *BattleContext::Current().crowd.Targets().front().hittable;
    Unit& marksman = hall.Send(UnitType::Marksman, 1, 2);
    marksman.GetObject().SetPosition(Field::GetTilePosition(1, 3) + Vec2{0.5f, -0.3f});
    marksman.ChangeAttackState(barricade);
    EXPECT_TRUE(hall.RunUntil(5.0f, [&] { return barricade.CurrentHp() < barricade.MaxHp(); }));
}

TEST(Grubber, GoesForTheLooseWall) {
    Hall hall({"1111111", "1A00091", "1000001", "111@111"});
    // With this much attack the time goes into finding the wall, marked by @ in the bottom row,
    // and not into wearing it down.
    hall.Send(UnitType::Grubber, 2, 1).unitData.atk = 1e4f;
    EXPECT_TRUE(hall.RunUntil(8.0f, [&] { return !hall.controller.field->IsDestroyableWallExists(); }));
}

// ---- The player's units, and hexed ones

TEST(Demon, FightsWhoComesNearAndGoesBackToItsPlace) {
    Hall hall(Hall::Corridor());
    auto& demon = static_cast<Unit_Demon&>(hall.Send(UnitType::Demon, 1, 4));
    int kills = 0;
    demon.killTargetAction = [&](Unit&) { ++kills; };
    hall.Send(UnitType::Peasant, 1, 2);
    EXPECT_TRUE(hall.RunUntil(8.0f, [&] { return kills == 1; }));
    EXPECT_LT(demon.curHp, demon.MaxHp());
    // Three tiles off its place. With no foe left it must walk back and also regain its full life
    // on the way or there.
    demon.GetObject().SetPosition(Field::GetTilePosition(1, 7));
    hall.Run(8.0f);
    EXPECT_LT(Distance(demon.RootPosition(), demon.GenPoint()), 0.2f);
    EXPECT_EQ(demon.curHp, demon.MaxHp());
}

TEST(Demon, GetsUpAgainAsOftenAsItMayButNotFromAFall) {
    Hall hall;
    for (const UnitDeathReason reason : {UnitDeathReason::Damage, UnitDeathReason::Fall}) {
        auto& demon = static_cast<Unit_Demon&>(hall.Send(UnitType::Demon, 2, 4));
        demon.reviveCount = 1;
        demon.BeAttack(1e6f, reason);
        // One comparison covers both reasons: after Damage the demon must be Invincible with full
        // life at once, after Fall it must not. The single revival is then spent, so the later
        // blow kills it.
        EXPECT_EQ(demon.CurState() == UnitState::Invincible && demon.curHp == demon.MaxHp(),
                  reason != UnitDeathReason::Fall);
        hall.Run(0.1f);
        Slay(demon);
        EXPECT_TRUE(demon.IsDie());
    }
}

TEST(MagicRobot, WinsOverWhomItWouldKillForFifteenSeconds) {
    Hall hall;
    auto& robot = static_cast<Unit_MagicRobot&>(hall.Send(UnitType::MagicRobot, 2, 6));
    // Odds of 100 take chance out of it: a shot that would kill must win the victim over.
    robot.changeCampOdds = 100;
    const Ref<Unit> victim =
        hall.controller.SpawnMonsterByPosition(*DataManager::Instance().GetUnitSheetByType(UnitType::Peasant),
                                               Field::GetTilePosition(2, 4), 0, nullptr, true);
    victim->curHp = 1.0f;
    ASSERT_TRUE(hall.RunUntil(3.0f, [&] { return victim->GetCampType() == CampType::Player; }));
    EXPECT_EQ(hall.Count(UnitType::Peasant), 0);
    // The end must fall between 14.9 and 15.1 seconds after the change of camp. The life is still
    // full just before, so it is the time that kills and not wounds.
    hall.Run(14.9f);
    EXPECT_EQ(victim->curHp, victim->MaxHp());
    hall.Run(0.2f);
    EXPECT_TRUE(victim->IsDie());
}

TEST(MagicRobot, LetsNobodyBlowUpTwiceWhoSurvivesADeadlyShot) {
    Hall hall;
    static_cast<Unit_MagicRobot&>(hall.Send(UnitType::MagicRobot, 2, 6)).nearExplodeDetect = true;
    Unit& victim = hall.Stand(UnitType::Peasant, 2, 4);
    victim.curHp = 1.0f;
    // With 1 point of life each shot looks deadly, yet he survives them all. The robot must not
    // add another handler to OnDie with each shot, or he would blow up several times in the end.
    victim.invincible = true;
    hall.Run(5.0f);
    EXPECT_EQ(victim.OnDie.Size(), 1u);
}

TEST(MagicRobot, ShootsWhomItCanHitThoughOthersAreNearBehindAWall) {
    Hall hall({"1111111", "1000001", "1111111", "1A00091", "1111111"});
    hall.Send(UnitType::MagicRobot, 1, 3);
    const Unit& inSight = hall.Stand(UnitType::Peasant, 1, 5);
    // These three stand 2 to 2.3 tiles away behind the wall in row 2, about as near as the one in
    // the robot's own row. Choosing by distance alone could settle on one that no shot can reach.
    for (const int col : {2, 3, 4})
        hall.Stand(UnitType::Peasant, 3, col);
    EXPECT_TRUE(hall.RunUntil(5.0f, [&] { return inSight.curHp < inSight.MaxHp(); }));
}

// The frog sits still for the first 1.1 seconds, has hopped at least half a unit after 3.1, and by
// 5.1 every type but Normal is dead.
TEST(Frog, HopsAboutAndOnlyTheNormalOneLasts) {
    for (const auto type : {Unit_Frog::FrogType::Normal, Unit_Frog::FrogType::Ice}) {
        Hall hall;
        auto& frog = static_cast<Unit_Frog&>(hall.Send(UnitType::Frog, 2, 8));
        frog.SetFrogType(type);
        const Vec2 from = frog.RootPosition();
        hall.Run(1.1f);
        EXPECT_EQ(frog.RootPosition(), from);
        hall.Run(2.0f);
        EXPECT_GT(Distance(frog.RootPosition(), from), 0.5f);
        hall.Run(2.0f);
        EXPECT_EQ(frog.IsDie(), type != Unit_Frog::FrogType::Normal);
    }
}

// ---- All of them

TEST(EveryKind, EndsOnceAndLeavesTheBattleWinnableWhateverKillsItInWhateverState) {
    const std::vector<void (*)(Unit&)> states = {
        [](Unit&) {},
        [](Unit& unit) { unit.ChangeState(UnitState::SkillRelease); },
        [](Unit& unit) { unit.AddFixedState(StateType::Freeze, 0.0f, 9.0f, "AUTO"); },
        [](Unit& unit) { unit.AddFixedState(StateType::BlowUp, 0.0f, 9.0f, "AUTO"); },
        [](Unit& unit) { unit.AddFixedState(StateType::Fear, 0.0f, 9.0f, "AUTO"); },
        [](Unit& unit) {
            unit.Knock({9.0f, 0.0f}, PushSource::None, {}, true, PushMode::Impulse);
        },
        [](Unit& unit) { unit.ChangeState(UnitState::BeControll, true); },
        [](Unit& unit) { unit.ChangeState(UnitState::Cooldown, true); },
        [](Unit& unit) { unit.SetToInvicibleState(2.0f); },
        [](Unit& unit) {
            // The foe is recycled right after the attack begins, so the unit is left in Attack
            // with a target that has gone.
            Unit& foe = *ActorManager::Instance().GetUnit(UnitType::Knight, unit.RootPosition());
            foe.Init(*DataManager::Instance().GetUnitSheetByType(UnitType::Knight));
            foe.ChangeCampType(unit.GetCampType() == CampType::Player ? CampType::Enemy : CampType::Player);
            unit.SetTargetHittable(&foe);
            unit.ChangeState(UnitState::Attack, true);
            foe.Recycle();
        },
        Slay};
    const std::vector<void (*)(Unit&)> ends = {
        Slay, [](Unit& unit) { unit.ChangeState(UnitState::Fall); },
        [](Unit& unit) { unit.Die(UnitDeathReason::CrushedByMovingWall); },
        [](Unit& unit) { unit.Die(UnitDeathReason::EnterPortal); }};
    // The table is read while a Hall exists and returned by value, so the rows outlive it.
    const std::vector<UnitSheet> rows = [] {
        const Hall hall;
        return DataManager::Instance().GetRowDataList<UnitSheet>();
    }();
    ASSERT_FALSE(rows.empty());
    for (const UnitSheet& row : rows) {
        // Relies on ids that run without gaps in the order of the enum: the first row is type 0,
        // the one with an id three higher is type 3.
        const UnitType type = static_cast<UnitType>(row.id - rows.front().id);
        const bool isMinion =
            type == UnitType::Demon || type == UnitType::DemonLord || type == UnitType::MagicRobot;
        for (const auto end : ends) {
            Hall hall;
            MapController& battle = hall.controller;
            std::map<int, int> reports;
            // Counts by uniqueId, so a unit that reports its death twice fails at the second
            // report.
            battle.OnUnitDie +=
                [&](Unit& dead, UnitDeathReason) { EXPECT_EQ(++reports[dead.uniqueId], 1) << row.name_en; };
            std::vector<Ref<Unit>> units;
            for (std::size_t i = 0; i < states.size(); ++i) {
                // Gives each state its own tile, rows 1 and 3 in turn and columns from 2 upwards:
                // i = 3 stands at (3, 5).
                const Vec2 place = Field::GetTilePosition(i % 2 == 0 ? 1 : 3, 2 + static_cast<int>(i));
                units.emplace_back(isMinion ? &hall.Send(type, place)
                                            : battle.SpawnMonsterByPosition(row, place, 0, nullptr, true));
                states[i](*units.back());
            }
            battle.isFinal = end == ends.back();  // so that the hearts they take don't end the battle
            const auto isClear = [&] {
                // Fetched anew each time so that children born of a death are killed as well. It
                // is a copy, because killing changes battle.units during the loop. Minions aren't
                // in that list, so theirs stays as it was filled.
                if (!isMinion) units.assign(battle.units.begin(), battle.units.end());
                for (const Ref<Unit>& unit : units) {
                    // Applied again on every check, since some kinds get up or refuse the first
                    // blow.
                    if (unit) end(*unit);
                }
                // An empty crowd isn't enough: while a unit is still splitting, its children have
                // yet to appear.
                return battle.battle.crowd.Count() == 0 && battle.battle.splittingUnits == 0;
            };
            EXPECT_TRUE(hall.RunUntil(12.0f, isClear)) << row.name_en;
            EXPECT_TRUE(battle.units.empty()) << row.name_en;
        }
    }
}
