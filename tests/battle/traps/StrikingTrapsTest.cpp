#include <gmock/gmock.h>

#include "battle/traps/projectiles/Projectile.h"
#include "battle/traps/types/grind/Trap_Grind.h"
#include "battle/units/UnitStateSystem.h"
#include "core/state/GameManager.h"
#include "data/formulas/Talent.h"
#include "engine/time/FrameTime.h"
#include "tests/battle/traps/TraitTable.h"

using namespace Situation;
using enum TrapType;

namespace {

float Capacity(TraitScene& scene) {
    return scene.As<Trap_Grind>().RealCapacity();
}

float SecondsJammed(TraitScene& scene) {
    scene.trap->trapData.ATK = 1000.0f;
    FirstHit(scene);
    const float before = GameManager::Instance().gameTime;
    scene.RunUntil([&] { return !scene.As<Trap_Grind>().IsBlocked(); });
    return GameManager::Instance().gameTime - before;
}

Measure WhileJammed(Measure measure) {
    return [=](TraitScene& scene) { return scene.trap->trapData.ATK = 1000.0f, measure(scene); };
}

float KillReward(TraitScene& scene) {
    Unit& unit = scene.Enemy(0.1f, 0.0f, 1.0f);
    float reward = 0.0f;
    unit.OnDie +=
        CallBack<Unit&>([&](Unit& dead) { reward = static_cast<float>(dead.unitData.killGoldBonus); });
    scene.Run(1.0f);
    return reward;
}

/// Gives the damage to a flying enemy at that place when the trap kills another one.
Measure LostByAFlier(float ahead, float aside, float seconds) {
    return [=](TraitScene& scene) {
        scene.trap->trapData.usableRangeType = TrapUsableRange::Land;
        Unit& flyer = scene.Enemy(ahead, aside);
        flyer.unitData.moveType = MoveType::Air;
        Kills(0.0001f)(scene);
        scene.Run(seconds);
        return LostBy(flyer);
    };
}

float Travellers(TraitScene& scene) {
    std::vector<Unit*> units;
    for (const float aside : {-0.3f, -0.15f, 0.0f, 0.15f, 0.3f})
        units.push_back(&scene.Enemy(0.0f, aside));
    scene.Run(1.0f);
    return static_cast<float>(std::ranges::count_if(
        units, [&](Unit* unit) { return Distance(unit->RootPosition(), scene.Place(0.0f)) > 0.7f; }));
}

/// Measures many rides and gives the highest result.
Measure OfManyRides(std::function<float(TraitScene&, const Unit&)> look) {
    return [=](TraitScene& scene) {
        scene.trap->trapData.coolDown = 0.0f;
        float most = 0.0f;
        for (int ride = 0; ride < 12; ++ride) {
            Unit& unit = scene.Enemy();
            scene.Run(0.6f);
            most = std::max(most, look(scene, unit));
            unit.Die(UnitDeathReason::DieMapRemove);
            scene.Run(0.4f);
        }
        return most;
    };
}

float TilesAway(TraitScene& scene, const Unit& unit) {
    const Vec2 way = (unit.RealPosition() - scene.Place(0.0f)) / MapConstants::TileSize;
    return std::max(std::abs(way.x), std::abs(way.y));
}

Measure AlreadyChilled(Measure measure) {
    return [=](TraitScene& scene) { return scene.trap->trapData.coolDown = 0.1f, measure(scene); };
}

}  // namespace

TEST(GrindTrap, DealsWhatIsLeftInItsStoreAndJams) {
    TraitScene scene(Grind);
    auto& grinder = scene.As<Trap_Grind>();
    grinder.trapData.ATK = 0.6f * grinder.RealCapacity();
    const Unit& first = scene.Enemy(-0.1f, 0.0f);
    const Unit& second = scene.Enemy(0.0f, 0.45f);
    scene.Run(0.3f);
    EXPECT_NEAR(LostBy(first) / grinder.RealCapacity(), 0.6f, 0.001f);
    EXPECT_NEAR(LostBy(second) / grinder.RealCapacity(), 0.4f, 0.001f);
    EXPECT_TRUE(grinder.IsBlocked());
}

TEST(Traits, OfTheGrinder) {
    CheckTraits({
        {Grind, "1-1", Capacity, Times(1.4f)},
        {Grind, "1-2", SecondsJammed, Is(2.0f, 1.6f)},
        {Grind, "2-1", KillReward, Plus(2.0f)},
        {Grind, "2-2", Capacity, Times(1.5f)},
        {Grind, "3-1", AfterAKill(Capacity), Times(1.08f)},
        {Grind, "3-2", Speed(1.5f), Times(0.8f)},
        {Grind, "4-1", AfterAKill(SecondsWith(StateType::Poisoning)), Appears},
        {Grind, "4-2", WhileJammed(Damage(10.0f)), More},
        {Grind, "E1", WhileJammed(Damage(1.5f)), Times(1.15f)},
        {Grind, "E2", WhileJammed(Damage(1.5f)), Times(2.15f / 1.15f)},
    });
}

TEST(GrindTrap, LeavesWhatItHasSiftedToTheNextOne) {
    TraitScene scene(Grind, "2-1");
    KillReward(scene);
    scene.Sell(*scene.trap);
    scene.BuildTrap();
    EXPECT_EQ(scene.trap->tally, 2.0f);
}

TEST(Traits, OfTheWhirl) {
    const auto withTalent = [](TraitScene& scene) {
        Talent::values.m_T20_LightningDizznessProbability = 1.0f;
        Talent::values.m_T20_LightningDizznessDuration = 1.0f;
        return SecondsWith(StateType::Dizziness)(scene);
    };
    const auto pulled = [](TraitScene& scene) {
        Unit& flyer = scene.Enemy(1.3f);
        flyer.unitData.moveType = MoveType::Air;
        scene.Enemy(0.0f, -1.0f);
        scene.Run(1.5f);
        return Distance(flyer.RootPosition(), scene.Place(1.3f));
    };
    CheckTraits({
        {Spin, "1-1", FirstHit, Times(1.25f)},
        {Spin, "1-2", Moved(0.4f), Times(8.0f)},
        {Spin, "2-1", withTalent, Appears},
        {Spin, "2-2", AfterResting(4.2f, FirstHit), Times(1.2f)},
        {Spin, "3-1", Moved(0.4f), Times(1.2f)},
        {Spin, "3-2", FirstHit, Times(1.4f)},
        {Spin, "4-1", SecondsWith(StateType::Bleed), Appears},
        {Spin, "4-2", Hurt(4.0f, {{0.1f, 0.0f}, {2.2f, 0.0f}, {2.0f, 1.0f}, {1.0f, 2.2f}}), More},
        {Spin, "E1", LostByAFlier(0.0f, 0.8f, 0.1f), Appears},
        {Spin, "E2", pulled, Appears},
    });
}

TEST(SpinTrap, StrikesOnlyTwoOfACrowdWithEachPulse) {
    TraitScene scene(Spin);
    EXPECT_EQ(Hurt(0.6f, {{0.5f, 0.0f}, {-0.5f, 0.0f}, {0.0f, 0.5f}, {0.0f, -0.5f}})(scene), 2.0f);
}

/// Flashes that come more often, on a large part of the screen, can cause seizures.
TEST(SpinTrap, ItsLightPassesEachPlaceLessThanThreeTimesASecondInAFastBattle) {
    TraitScene scene(Spin);
    scene.Enemy();
    const Object& whirl = scene.trap->GetObject().GetChild("whirl");
    ASSERT_TRUE(scene.RunUntil([&] { return whirl.IsActive(); }));
    for (std::size_t i = 0; i < whirl.ChildCount(); ++i)
        EXPECT_LT(whirl.Child(i).LocalRotation(), 180.0f) << "this arc would be a light of its own";
    Time().SetScale(4.0f);
    const float before = whirl.LocalRotation();
    scene.RunFrames(30);
    EXPECT_TRUE(whirl.IsActive());
    EXPECT_LT(before - whirl.LocalRotation(), 1.5f * 360.0f);
}

TEST(Traits, OfTheFrostWind) {
    const auto shattered = [](TraitScene& scene) {
        Unit& unit = scene.Enemy(3.0f);
        const Unit& below = scene.Enemy(2.0f);
        scene.RunUntil([&] { return unit.stateSystem->IsBringState(StateType::Freeze); });
        unit.Die(UnitDeathReason::Damage);
        return LostBy(below) / TraitScene::Health;
    };
    const auto spread = [](TraitScene& scene) {
        scene.Enemy(2.0f, 1.5f);
        const Unit& outside = scene.Enemy(2.0f, 1.95f);
        return scene.RunUntil([&] { return outside.stateSystem->IsBringState(StateType::Frozen); }, 4.0f)
                   ? 1.0f
                   : 0.0f;
    };
    CheckTraits({
        {Wind, "1-1", Speed(1.0f), Is(70.0f, 58.0f)},
        {Wind, "1-2", SecondsWith(StateType::Frozen, 5.0f), More},
        {Wind, "2-1", Moved(1.5f), Appears},
        {Wind, "2-2", Damage(2.0f), Is(0.0f, 2.0f)},
        {Wind, "3-1", Speed(1.0f), Is(70.0f, 55.0f)},
        {Wind, "3-2", AlreadyChilled(SecondsWith(StateType::Freeze)), Appears},
        {Wind, "4-1", SecondsWith(StateType::ArmorPenetration), Appears},
        {Wind, "3-2 4-2", AlreadyChilled(shattered), Is(0.0f, 0.2f)},
        {Wind, "E1", spread, Appears},
        {Wind, "E2", AlreadyChilled([](TraitScene& scene) {
             const Ref<Unit> unit = scene.Enemy();
             return scene.RunUntil([&] { return !unit || unit->IsDie(); }, 60.0f)
                        ? static_cast<float>(scene.Flying<Projectile>().size())
                        : 0.0f;
         }),
         Is(0.0f, 1.0f)},
    });
}

TEST(Traits, OfTheTeleporter) {
    const auto toTheDoorstep = [](TraitScene& scene) {
        scene.trap->SetGeneratePoint(scene.controller.field->GetTile(4, TraitScene::Column + 1));
        return OfManyRides([](TraitScene& yard, const Unit& unit) {
            return Distance(unit.RealPosition(), yard.Place(1.0f, 1.0f));
        })(scene);
    };
    const auto isStunned = [](TraitScene&, const Unit& unit) {
        return unit.stateSystem->IsBringState(StateType::Dizziness) ? 1.0f : 0.0f;
    };
    const auto bombed = [](TraitScene& scene, const Unit& unit) {
        return scene.Run(1.5f), LostBy(unit) / TraitScene::Health;
    };
    CheckTraits({
        {Teleporter, "1-1", CoolDown, Less},
        {Teleporter, "1-2", OfManyRides(TilesAway), Is(1.0f, 2.0f)},
        {Teleporter, "2-1", Travellers, Plus(2.0f)},
        {Teleporter, "2-2", Damage(1.0f), Is(0.0f, 0.15f * TraitScene::Health)},
        {Teleporter, "3-1", Earned(Damage(1.0f)), Is(0.0f, 4.0f)},
        {Teleporter, "3-2", SecondsWith(StateType::Fear), Is(0.0f, 2.0f)},
        {Teleporter, "4-1", OfManyRides(TilesAway), Is(1.0f, 4.0f)},
        {Teleporter, "4-2", toTheDoorstep, Vanishes},
        {Teleporter, "E1", OfManyRides(isStunned), Appears},
        {Teleporter, "E2", OfManyRides(bombed), Is(0.0f, 0.3f)},
    });
}

TEST(Teleporter, SendsNobodyIntoARockABoulderOrThePortal) {
    for (const bool hasFlag : {false, true}) {
        TrapBattle battle({"11111", "15051", "1A091", "15051", "11111"});
        const Field& field = *battle.controller.field;
        for (const int row : {1, 3})
            field.GetTile(row, 2)->IsPassable = false;  // as below a boulder
        Trap& disc = *battle.Build<Trap>(Teleporter, 2, 2);
        disc.trapData.coolDown = 0.0f;
        disc.SetGeneratePoint(field.GetTile(1, 2));
        if (hasFlag) disc.UpGradeTier(4, 2, 0);
        for (int ride = 0; ride < 5; ++ride) {
            const Unit& unit = battle.Stand(2, 2);
            battle.Run(1.0f);
            const Vec2 place = unit.RootPosition();
            EXPECT_EQ(field.GetTile(place.x, place.y), field.GetTile(2, 1));
        }
    }
}
