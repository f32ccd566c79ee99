#include <gtest/gtest.h>

#include <algorithm>

#include "battle/IAllure.h"
#include "battle/map/field/Field.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "core/state/GameManager.h"
#include "data/formulas/ModeBuff.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/CircleCollider.h"
#include "engine/puppet/Puppet.h"
#include "tests/ExpectedErrors.h"
#include "tests/battle/units/UnitBattle.h"

namespace {

/// A thing of the player's that can be hit, and can lure units.
class Bait final : public Component, public IHittable, public IAllure {
public:
    Component& DependenceObject() override { return *this; }
    int UniqueId() const override { return 1000 + allureValue; }
    float CurrentHp() const override { return hp; }
    float MaxHp() const override { return 1000.0f; }
    bool IsDie() const override { return hp <= 0.0f; }
    bool HasAllureAbility() const override { return allureValue > 0; }
    IAllure* Allure() override { return this; }
    int AllureValue() const override { return allureValue; }
    bool IsTargetable() const override { return isTargetable; }
    void SetTargetable(bool value) override { isTargetable = value; }
    CampType GetCampType() const override { return CampType::Player; }
    Vec2 RealPosition() const override { return GetObject().Position(); }
    Vec2 RootPosition() const override { return GetObject().Position(); }
    float BeAttackDisance() const override { return 0.3f; }
    void BeAttack(float damage, UnitDeathReason, IHittable*, const TrapEntityIDAndAttackTime*, bool,
                  float) override {
        hp -= damage;
        ++hits;
    }
    void Die(UnitDeathReason) override { hp = 0.0f; }
    void DrawHpBar() override {}

    float hp = 1000.0f;
    int hits = 0;
    int allureValue = 0;
    bool isTargetable = true;
};

Bait& Place(UnitBattle& battle, Vec2 position, int allureValue = 0) {
    Object& object = battle.Create("bait");
    object.SetPosition(position);
    Bait& bait = object.Add<Bait>();
    bait.allureValue = allureValue;
    return bait;
}

}  // namespace

// ---- Life and death

TEST(Unit, WalksToThePortalAndIsReportedWhenItHasLeft) {
    UnitBattle battle;
    Unit& unit = battle.Send(UnitType::Peasant, 1, 1);
    const Ref<Unit> life = unit;
    std::vector<std::string> told;
    unit.OnDie += [&](Unit&) { told.push_back(life ? "dies" : "dies in the pool"); };
    battle.controller.OnUnitDie += [&](Unit& dead, UnitDeathReason reason) {
        EXPECT_EQ(reason, UnitDeathReason::EnterPortal);
        told.push_back(life ? "reported" : "reported from the pool");
        EXPECT_EQ(dead.Type(), UnitType::Peasant);
    };
    const int hearts = GameManager::Instance().Heart();
    battle.Run(4.0f);
    EXPECT_GT(unit.RootPosition().x, 3.0f);
    battle.Run(8.0f);
    EXPECT_EQ(told, (std::vector<std::string>{"dies", "reported from the pool"}));
    EXPECT_EQ(GameManager::Instance().Heart(), hearts - 1);
}

TEST(Unit, LiesThereForAMomentWhenItIsKilled) {
    UnitBattle battle;
    Unit& unit = battle.Send(UnitType::Knight, 1, 3);
    const Ref<Unit> life = unit;
    int reports = 0;
    battle.controller.OnUnitDie += [&](Unit&, UnitDeathReason) { ++reports; };
    unit.BeAttack(unit.curHp, UnitDeathReason::Damage);
    unit.Die(UnitDeathReason::CrushedByBarricade);  // a second death in the same frame
    EXPECT_TRUE(life && life->IsDie());
    EXPECT_EQ(reports, 1);
    battle.Run(3.0f);
    EXPECT_FALSE(life);
    EXPECT_EQ(reports, 1);
}

TEST(Unit, ComesBackFromThePoolAsAnotherOne) {
    UnitBattle battle;
    Unit& unit = battle.Send(UnitType::Thief, 1, 3);
    const int firstId = unit.uniqueId;
    const float radius = unit.BeAttackDisance(), speed = unit.MoveSpeed(), hp = unit.curHp;
    unit.SetSamllBoss();
    EXPECT_FLOAT_EQ(unit.BeAttackDisance(), 0.36f * radius);
    unit.SetRageStatus(std::vector{RageStatuType::solid, RageStatuType::phase, RageStatuType::health});
    unit.AddFixedState(StateType::Freeze, 0.0f, 10.0f, "AUTO");
    unit.AddSuperpoState(StateType::SuperPositionSlow, 0.5f, 10.0f, false);
    unit.SetBePullCount(2);
    unit.OnDie += [](Unit&) { ADD_FAILURE() << "told of another one's death"; };
    unit.GetObject().SetActive(false);  // tunnels hide units like this
    unit.Recycle();
    unit.Recycle();  // must not put it into the pool twice

    Unit& next = battle.Send(UnitType::Thief, 1, 3);
    EXPECT_EQ(&next.GetObject(), &unit.GetObject());
    EXPECT_NE(&battle.Send(UnitType::Thief, 1, 3).GetObject(), &next.GetObject());
    EXPECT_GT(next.uniqueId, firstId);
    EXPECT_FLOAT_EQ(next.BeAttackDisance(), radius);
    EXPECT_FLOAT_EQ(next.MoveSpeed(), speed);
    EXPECT_FLOAT_EQ(next.curHp, hp);
    EXPECT_EQ(next.StateCount(), 0);
    EXPECT_EQ(next.CurState(), UnitState::Move);
    EXPECT_FLOAT_EQ(next.skeletonAnimation->timeScale, 1.0f);
    EXPECT_FALSE(next.IgnoreAvoid() || next.IsImmuneToBarricadeStrike || next.IsSmallBoss ||
                 next.LockState());
    next.Die(UnitDeathReason::DieMapRemove);
}

TEST(Unit, OfEveryKindFightsInAUsedObjectAsInANewOne) {
    UnitBattle battle({"1111111111111111", "1A00000000000091", "1111111111111111"});
    battle.Run(2.0f);  // by now units no longer hesitate because of new ways
    const auto clearField = [&] {
        for (Unit* unit : std::vector(battle.controller.battle.crowd.Units()))
            unit->Recycle();
        battle.controller.units.clear();
    };
    const auto fight = [&](UnitType type) {
        GameRandom().Seed(5);
        Unit& unit = battle.Send(type, 1, 3);
        unit.disableSkillCapability = true;  // the loading of skills outlasts a life on purpose
        std::vector<float> trace = {unit.BeAttackDisance(), unit.EffectScale(),
                                    unit.skeletonAnimation->color.a};
        for (int i = 0; i < 4; ++i) {
            unit.BeAttack(0.1f * unit.MaxHp(), UnitDeathReason::Damage);
            battle.Run(0.2f);
            trace.insert(trace.end(), {unit.RootPosition().x, unit.curHp, static_cast<float>(unit.CurState()),
                                       unit.skeletonAnimation->ClipTime(), unit.unitData.attackCoolDown});
        }
        unit.SetSamllBoss();
        unit.SetRageStatus(
            std::vector{RageStatuType::speed, RageStatuType::phase, RageStatuType::healthRecover});
        unit.Knock({50.0f, 0.0f}, PushSource::None, {}, true, PushMode::Impulse);
        unit.AddFixedState(StateType::BlowUp, 0.0f, 10.0f, "AUTO");
        battle.Run(0.1f);
        unit.SetToInvicibleState(5.0f);
        battle.Run(0.05f);
        unit.AddFixedState(StateType::Freeze, 0.0f, 10.0f, "AUTO");
        clearField();
        return trace;
    };
    for (const UnitSheet& row : DataManager::Instance().GetRowDataList<UnitSheet>()) {
        const UnitType type = DataManager::Instance().GetUnitTypeById(row.id);
        const std::vector<float> first = fight(type);
        const std::vector<float> second = fight(type);
        for (std::size_t i = 0; i < first.size(); ++i)  // the steps of the physics fall into other frames
            EXPECT_NEAR(second[i], first[i], 0.01f) << row.name_en << " " << i;
    }
}

TEST(Unit, SameSeedGivesTheSameWalk) {
    const auto walk = [](int seed) {
        UnitBattle battle({"11111111", "1A000001", "10011001", "10000091", "11111111"}, seed);
        std::vector<Ref<Unit>> units;
        for (int i = 0; i < 20; ++i) {
            units.emplace_back(battle.Send(i % 2 == 0 ? UnitType::Peasant : UnitType::Thief, 3, 1));
            battle.Run(0.1f);
        }
        std::vector<float> places;
        for (const Ref<Unit>& unit : units) {
            places.push_back(unit->RootPosition().x);
            places.push_back(unit->RootPosition().y);
        }
        return places;
    };
    const std::vector<float> first = walk(7);
    EXPECT_EQ(walk(7), first);
    EXPECT_NE(walk(8), first);
}

TEST(Puppet, CannotBeHitBeforeItStands) {
    UnitBattle battle;
    Unit& unit = battle.Send(UnitType::Puppet, 1, 3);
    const float from = unit.RootPosition().x;
    for (const bool stands : {false, true}) {
        battle.Run(stands ? 1.0f : 0.5f);
        EXPECT_EQ(Physics::OverlapCircle(unit.RealPosition(), 0.1f, MaskOf(ObjectLayer::Enemy)).empty(),
                  !stands);
        EXPECT_EQ(unit.RootPosition().x > from, stands);
    }
}

// ---- Hits

TEST(Unit, DiesOfTheLastBlowOrAtTheExecutionThreshold) {
    UnitBattle battle;
    ModeBuff::values._goldMode_UnitDeadMultiplier = 0.1f;
    for (const auto& [damage, dies] : {std::pair{49.0f, false}, std::pair{50.0f, true}}) {
        Unit& unit = battle.Send(UnitType::Peasant, 1, 3);
        unit.unitData.hp = 1000.0f;
        unit.curHp = 150.0f;
        unit.BeAttack(damage, UnitDeathReason::Damage);
        EXPECT_EQ(unit.IsDie(), dies) << damage;
    }
    ModeBuff::values = {};
    Unit& unit = battle.Send(UnitType::Peasant, 1, 3);
    const float hp = unit.curHp;
    ExpectedErrors::Expect("伤害计算出错");
    unit.BeAttack(-5.0f, UnitDeathReason::Damage);
    EXPECT_EQ(unit.curHp, hp);
}

TEST(Unit, GrowsWithTheAngerOfItsWave) {
    UnitBattle battle;
    struct Case {
        std::vector<RageStatuType> gifts;
        float health;
        float experience;
    };
    for (const Case& each : {Case{{RageStatuType::health}, 1.1f, 1.08f},
                             Case{{RageStatuType::solid, RageStatuType::phase}, 1.0f, 1.15f}}) {
        Unit& unit = battle.Send(UnitType::Peasant, 1, 3);
        unit.unitData.EXP = 1000;
        const float hp = unit.MaxHp();
        unit.SetRageStatus(each.gifts);
        EXPECT_FLOAT_EQ(unit.MaxHp(), hp * each.health);
        EXPECT_FLOAT_EQ(unit.curHp, unit.MaxHp());
        EXPECT_NEAR(static_cast<float>(unit.unitData.EXP), 1000.0f * each.experience, 1.0f);
    }
}

// ---- Its states

TEST(Unit, KeepsItsStateWhileItIsLocked) {
    UnitBattle battle({"11111111", "1A000091", "12222221", "11111111"});
    Unit& unit = battle.Send(UnitType::Knight, 2, 3);
    unit.ChangeState(UnitState::SkillRelease);
    unit.ChangeState(UnitState::Knock);
    EXPECT_EQ(unit.CurState(), UnitState::SkillRelease);
    unit.ChangeState(UnitState::Knock, true);
    EXPECT_EQ(unit.CurState(), UnitState::Knock);

    unit.AddFixedState(StateType::Freeze, 0.0f, 5.0f, "AUTO");
    unit.ChangeState(UnitState::Idle);
    EXPECT_EQ(unit.CurState(), UnitState::Freeze);
    unit.ChangeState(UnitState::Fall);
    EXPECT_EQ(unit.CurState(), UnitState::Fall);
}

TEST(Unit, FallsIntoWaterOnceUnlessItFlies) {
    UnitBattle battle({"11111111", "1A000091", "12222221", "11111111"});
    Unit& walker = battle.Send(UnitType::Peasant, 1, 3);
    Unit& flyer = battle.Send(UnitType::Aircraft, 1, 4);
    flyer.pathFinder->NotMove = true;
    int deaths = 0;
    battle.controller.OnUnitDie += [&](Unit& dead, UnitDeathReason) {
        EXPECT_EQ(&dead, &walker);
        ++deaths;
    };
    battle.Run(0.1f);
    EXPECT_EQ(walker.CurState(), UnitState::Fall);
    EXPECT_TRUE(walker.IsDie());
    EXPECT_LT(walker.skeletonAnimation->sortingLayer, flyer.skeletonAnimation->sortingLayer);
    battle.Run(2.0f);
    EXPECT_EQ(deaths, 1);
    EXPECT_FALSE(flyer.IsDie());
}

TEST(Unit, FliesFartherTheLighterItIs) {
    UnitBattle battle;
    const auto push = [&](UnitType type) {
        Unit& unit = battle.Send(type, 1, 2);
        const float from = unit.RootPosition().x;
        unit.Knock({60.0f, 0.0f}, PushSource::None, {}, true, PushMode::Impulse);
        battle.Run(0.3f);
        EXPECT_EQ(unit.CurState(), UnitState::Knock);
        const float way = unit.RootPosition().x - from;
        unit.Die(UnitDeathReason::DieMapRemove);
        return way;
    };
    EXPECT_GT(push(UnitType::Thief), 1.5f * push(UnitType::Knight));  // their masses are 0.8 and 2
}

TEST(Unit, IsJudgedWhereAPushHasEndedUnlessASkillCarriesIt) {
    for (const bool isCarried : {false, true}) {
        UnitBattle battle({"11111111", "1A000091", "12222221", "12222221", "11111111"});
        Unit& unit = battle.Send(UnitType::Peasant, 3, 3);
        unit.ignoreExceptionDetect = isCarried;
        unit.Knock({0.0f, -100.0f}, PushSource::None, {}, true, PushMode::Impulse);
        battle.Run(2.0f);
        EXPECT_EQ(unit.IsDie(), !isCarried);
    }
}

TEST(Unit, IsNotCrushedByAWallThatItIsThrownAgainstFeetFirst) {
    for (const UnitType type : {UnitType::Peasant, UnitType::SpliterChild}) {
        UnitBattle battle({"11111111", "1A000091", "11111111", "11100111", "11100111", "11111111"});
        for (float speed = 3.0f; speed < 40.0f; speed *= 1.15f) {
            Unit& unit = battle.Send(type, 2, 3);
            unit.ChangeState(UnitState::Knock, true);
            unit.m_rigidbody2D->velocity = {0.0f, -speed};
            EXPECT_TRUE(battle.RunUntil(2.0f, [&] { return unit.CurState() != UnitState::Knock; }));
            ASSERT_FALSE(unit.IsDie()) << NameOf(type) << " at " << speed;
            unit.Recycle();
        }
    }
}

TEST(Unit, RemembersWhoPushedAndWhoKilledIt) {
    UnitBattle battle;
    Unit& unit = battle.Send(UnitType::Peasant, 1, 3);
    const TrapEntityIDAndAttackTime record{5002, 7, 3};
    unit.Knock({1.0f, 0.0f}, PushSource::Trap_Push, record, false, PushMode::Impulse);
    unit.Knock({1.0f, 0.0f}, PushSource::Trap_Wind, {}, false, PushMode::Force);
    EXPECT_EQ(unit.lastPush.value().source, PushSource::Trap_Push);
    unit.BeAttack(1.0f, UnitDeathReason::Damage, nullptr, &record);
    EXPECT_FALSE(unit.killedBy);
    unit.BeAttack(unit.curHp, UnitDeathReason::Damage, nullptr, &record);
    EXPECT_EQ(unit.killedBy.value().trapEntityId, 7);
}

TEST(Unit, IsNotPushedIntoTheWaterByItsOwnPeople) {
    for (const float pause : {0.1f, 0.2f, 0.3f}) {
        UnitBattle battle({"11111111", "12222221", "1A000091", "12222221", "11111111"});
        ProjectileManager::Instance().Init();
        Field& field = *battle.controller.field;
        field.InstallTrap(field.GetTile(2, 4), TrapType::Barricade, Direction::Up, 0);
        battle.controller.OnUnitDie +=
            [](Unit&, UnitDeathReason reason) { EXPECT_NE(reason, UnitDeathReason::Fall); };
        for (int i = 0; i < 20; ++i) {
            battle.Send(UnitType::Peasant, 2, 1).unitData.atk = 0.0f;
            battle.Run(pause);
        }
        battle.Run(10.0f);
    }
}

TEST(Unit, TakesEveryBendHoweverFastItsAngerMakesIt) {
    const std::vector<std::string> bends = {"111111111", "1A0000011", "122222011", "111111011",
                                            "110000011", "110222221", "110000091", "111111111"};
    for (const float speed : {1.0f, 2.5f, 5.0f}) {
        UnitBattle battle(bends);
        std::vector<UnitDeathReason> ends;
        battle.controller.OnUnitDie += [&](Unit&, UnitDeathReason reason) { ends.push_back(reason); };
        for (int i = 0; i < 10; ++i) {
            battle.Send(i % 2 == 0 ? UnitType::Thief : UnitType::Bat, 6, 1).unitData.moveSpeed = speed;
            battle.Run(0.2f);
        }
        EXPECT_TRUE(battle.RunUntil(60.0f, [&] { return ends.size() == 10; })) << speed;
        EXPECT_EQ(std::ranges::count(ends, UnitDeathReason::EnterPortal), 10) << speed;
    }
}

TEST(Unit, DoesNotCircleRoundThePortalHoweverFastItRunsPast) {
    for (const float speed : {1.0f, 2.5f, 5.0f}) {
        UnitBattle battle({"11111111111", "1A000000001", "10000000001", "10000000001", "10000900001",
                           "10000000001", "10000000001", "10000000001", "11111111111"});
        battle.Run(2.0f);  // by then nobody hesitates because of new ways
        Unit& unit = battle.Send(UnitType::Thief, 4, 3);
        unit.unitData.moveSpeed = speed;
        unit.pathFinder->velocity = {0.0f, 1.0f};
        EXPECT_TRUE(battle.RunUntil(6.0f, [&] { return unit.IsDie(); })) << speed;
    }
}

TEST(Unit, StillFallsInWhenItSlidesOrHasLostItsHead) {
    using Loss = std::function<void(Unit&)>;
    const auto falls = [](const Loss& loseFooting) {
        UnitBattle battle({"11111111", "12222221", "1A000091", "12222221", "11111111"});
        Unit& unit = battle.Send(UnitType::Thief, 2, 3);
        unit.pathFinder->velocity = {0.0f, -1.0f};
        loseFooting(unit);
        return battle.RunUntil(5.0f, [&] { return unit.IsDie(); }) && unit.CurState() == UnitState::Fall;
    };
    EXPECT_FALSE(falls([](Unit&) {}));
    EXPECT_TRUE(falls([](Unit& unit) { unit.pathFinder->IsOnIceFloor = true; }));
    EXPECT_TRUE(falls([](Unit& unit) { unit.AddFixedState(StateType::Chaos, 0.0f, 5.0f, "AUTO"); }));
}

TEST(Unit, PartsFromAnotherOneOnTheSamePoint) {
    UnitBattle battle({"11111111111", "1A000000091", "11111111111"});
    battle.Run(2.0f);  // by then nobody hesitates because of new ways
    const Vec2 place = Field::GetTilePosition(1, 2);
    const Unit &digger = battle.Send(UnitType::Grubber, place),
               &miner = battle.Send(UnitType::MoleMiner, place);
    battle.Run(4.0f);
    EXPECT_GT(Distance(digger.RootPosition(), miner.RootPosition()), 0.3f);
    EXPECT_LT(digger.RootPosition().x - place.x, 4.0f * digger.MoveSpeed() + 0.3f) << "it leapt along";
}

TEST(Unit, CostsNoHeartWhenItIsAFrogThatHopsOntoThePortal) {
    UnitBattle battle;
    const int hearts = GameManager::Instance().Heart();
    const Unit& frog = battle.Send(UnitType::Frog, 1, 6);
    battle.Run(1.0f);
    EXPECT_FALSE(frog.IsDie());
    EXPECT_EQ(GameManager::Instance().Heart(), hearts);
}

TEST(Unit, WalksBackWhenItIsPushedOffThePortal) {
    UnitBattle battle;
    Unit& unit = battle.Send(UnitType::Peasant, 1, 5);
    unit.ignoreExceptionDetect = true;  // else it would be gone before anybody could push it
    ASSERT_TRUE(battle.RunUntil(5.0f, [&] { return unit.CurState() == UnitState::Idle; }));
    unit.ignoreExceptionDetect = false;
    unit.GetObject().SetPosition(Field::GetTilePosition(1, 4));
    battle.Run(4.0f);
    EXPECT_EQ(unit.deathReason, UnitDeathReason::EnterPortal);
}

TEST(Unit, WalksRoundAndRoundInTheCardDungeon) {
    MapDataStruct map = UnitBattle::MapOf({"1111111", "1A00001", "1011101", "1000001", "1111111"});
    map.LineFlowPoint = std::vector<MapPoint>{{3, 1}, {3, 5}, {1, 5}, {1, 1}};
    UnitBattle battle(map);
    GameManager::Instance().gameMode = GameMode::Card;
    Unit& unit = battle.Send(UnitType::Thief, 3, 1);
    std::vector<int> legs = {0};
    for (int i = 0; i < 100 && legs.size() < 5; ++i) {
        battle.Run(0.3f);
        if (const int leg = unit.pathFinder->CardModeFlowFieldProgess(); leg != legs.back())
            legs.push_back(leg);
    }
    EXPECT_EQ(legs, (std::vector{0, 1, 2, 3, 0}));
}

// ---- Its targets

TEST(Unit, AttacksWhatIsInItsWay) {
    UnitBattle battle;
    Bait& ignored = Place(battle, {4.2f, 1.8f});
    ignored.isTargetable = false;
    Bait& bait = Place(battle, {6.6f, 1.8f});
    for (Bait* each : {&ignored, &bait})
        battle.controller.battle.crowd.AddTarget(*each);
    Unit& unit = battle.Send(UnitType::Peasant, 1, 1);
    battle.Run(12.0f);
    EXPECT_EQ(ignored.hits, 0);
    EXPECT_GT(bait.hits, 1);
    EXPECT_LT(unit.RootPosition().x, 6.6f);
    bait.Die(UnitDeathReason::Damage);
    battle.Run(2.0f);
    EXPECT_FALSE(unit.HasTarget());
    EXPECT_GT(unit.RootPosition().x, 6.6f);
}

TEST(Unit, FightsThePlayersUnitsWhileTheyCanBeTargeted) {
    UnitBattle battle;
    Unit& guard = battle.Send(UnitType::Knight, 1, 3);
    guard.ChangeCampType(CampType::Player);
    guard.ChangeState(UnitState::BeControll);
    for (const bool isTargetable : {true, false}) {
        guard.SetTargetable(isTargetable);
        Unit& unit = battle.Send(UnitType::Peasant, guard.RootPosition() - Vec2{0.4f, 0.0f});
        battle.Run(0.1f);
        EXPECT_EQ(unit.Target() == &guard, isTargetable);
    }
}

TEST(Unit, BreaksTheBarricadeThatClosesItsWay) {
    for (const UnitType type : {UnitType::Knight, UnitType::KingSlime}) {
        UnitBattle battle;
        ProjectileManager::Instance().Init();
        Field& field = *battle.controller.field;
        field.InstallTrap(field.GetTile(1, 4), TrapType::Barricade, Direction::Up, 0);
        ASSERT_TRUE(field.GetTile(1, 4)->IsBarricade());
        Unit& unit = battle.Send(type, 1, 1);
        unit.unitData.atk *= 20.0f;
        for (int seconds = 0; seconds < 25 && field.GetTile(1, 4)->IsBarricade(); ++seconds)
            battle.Run(1.0f);
        EXPECT_FALSE(field.GetTile(1, 4)->IsBarricade()) << NameOf(type);
        const float before = unit.RootPosition().x;
        battle.Run(1.5f);
        EXPECT_GT(unit.RootPosition().x, before + 0.3f) << NameOf(type);
    }
}

TEST(Unit, GivesUpATargetThatABarricadeHides) {
    UnitBattle battle({"11111111111", "1A000000091", "11111111111"});
    ProjectileManager::Instance().Init();
    Field& field = *battle.controller.field;
    field.InstallTrap(field.GetTile(1, 4), TrapType::Barricade, Direction::Up, 0);
    Unit& unit = battle.Send(UnitType::Peasant, 1, 7);
    unit.SetTargetHittable(&Place(battle, field.GetTile(1, 2)->LocalPosition()));
    ASSERT_TRUE(unit.HasTarget());
    EXPECT_TRUE(battle.RunUntil(10.0f, [&] { return unit.deathReason == UnitDeathReason::EnterPortal; }));
}

TEST(Unit, FollowsTheStrongerLure) {
    UnitBattle battle;
    Unit& unit = battle.Send(UnitType::Peasant, 1, 3);
    unit.resistanceAllure = 4;
    Bait& weak = Place(battle, {7.0f, 1.8f}, 3);
    Bait& strong = Place(battle, {7.0f, 1.8f}, 5);
    Bait& middling = Place(battle, {7.0f, 1.8f}, 4);
    unit.BeAllure(weak);
    EXPECT_EQ(unit.Target(), nullptr);
    for (Bait* lure : {&middling, &strong, &middling})
        unit.BeAllure(*lure);
    EXPECT_EQ(unit.Target(), &strong);
}

TEST(Unit, TurnsRightRoundWhenItIsAfraid) {
    UnitBattle battle;
    Unit& unit = battle.Send(UnitType::Peasant, 1, 3);
    battle.Run(3.0f);
    const float before = unit.RootPosition().x;
    unit.AddFixedState(StateType::Fear, 0.0f, 5.0f, "AUTO");
    battle.Run(1.5f);
    EXPECT_LT(unit.RootPosition().x, before - 0.2f);
}
