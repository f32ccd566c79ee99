#include <gmock/gmock.h>

#include "battle/traps/projectiles/Projectile.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/shared/SpawnerTrap.h"
#include "battle/traps/types/hex/Projectile_5017_Hex.h"
#include "battle/units/UnitStateSystem.h"
#include "battle/units/minions/Unit_Demon.h"
#include "battle/units/minions/Unit_Frog.h"
#include "battle/units/minions/Unit_MagicRobot.h"
#include "engine/draw/SpriteRenderer.h"
#include "tests/battle/traps/TraitTable.h"

using namespace Situation;
using enum TrapType;

namespace {

template <class Kind>
float Living(TraitScene& scene) {
    return static_cast<float>(
        std::ranges::count_if(scene.Flying<Kind>(), [](Kind* unit) { return !unit->IsDie(); }));
}

float FullTroop(TraitScene& scene) {
    scene.trap->trapData.coolDown = 0.0f;
    scene.Run(8.0f);
    return Living<Minion>(scene);
}

template <class Kind = Minion>
Kind& First(TraitScene& scene) {
    scene.RunUntil([&] { return Living<Kind>(scene) > 0.0f; });
    return *scene.Flying<Kind>().at(0);
}

float MinionHealth(TraitScene& scene) {
    return First(scene).MaxHp();
}

float MinionAttack(TraitScene& scene) {
    return First(scene).unitData.atk;
}

/// Waits for the trap's first unit before it measures.
Measure Manned(Measure measure) {
    return [=](TraitScene& scene) { return First(scene), measure(scene); };
}

float LostToAFallingImp(TraitScene& scene) {
    Minion& imp = First(scene);
    const Unit& unit = scene.Enemy();
    imp.Die(UnitDeathReason::Damage);
    return LostBy(unit);
}

Measure WonOver(std::function<float(const Unit&)> look, int victims = 1) {
    return [=](TraitScene& scene) {
        float sum = 0.0f;
        for (int i = 0; i < victims; ++i) {
            const Ref<Unit> unit = scene.Enemy(2.0f, 0.0f, 1.0f);
            scene.RunUntil([&] { return !unit || unit->GetCampType() == CampType::Player; }, 4.0f);
            if (!unit) continue;
            sum += look(*unit);
            unit->Die(UnitDeathReason::DieMapRemove);
        }
        return sum;
    };
}

/// Lets the trap hex a weak enemy before it measures.
Measure AfterAHex(Measure measure) {
    return [=](TraitScene& scene) {
        scene.Enemy(1.5f, 0.0f, 10.0f);
        scene.Run(1.0f);
        return measure(scene);
    };
}

/// Measures what the death of the frog does to an enemy beside it.
Measure BesideADyingFrog(std::function<float(const Unit&)> look) {
    return AfterAHex([=](TraitScene& scene) {
        const Unit& unit = scene.Enemy(2.0f);
        First<Unit_Frog>(scene).Die(UnitDeathReason::Damage);
        return look(unit);
    });
}

}  // namespace

TEST(Traits, OfTheImpBox) {
    CheckTraits({
        {SpawnerDemon, "1-1", FullTroop, Is(2.0f, 3.0f)},
        {SpawnerDemon, "1-2", MinionHealth, Times(2.0f)},
        {SpawnerDemon, "2-1", Manned(Earned(Kills(0.0001f))), Plus(2.0f)},
        {SpawnerDemon, "2-2", CoolDown, Less},
        {SpawnerDemon, "3-1", LostToAFallingImp, Appears},
        {SpawnerDemon, "3-2", MinionAttack, Times(2.5f)},
        {SpawnerDemon, "4-1", FullTroop, Is(2.0f, 6.0f)},
        {SpawnerDemon, "4-2", FullTroop, Is(2.0f, 1.0f)},
        {SpawnerDemon, "4-2", MinionHealth, More},
        {SpawnerDemon, "E1", FullTroop, Is(2.0f, 3.0f)},
        {SpawnerDemon, "E2",
         [](TraitScene& scene) { return LostToAFallingImp(scene), Living<Minion>(scene); }, Is(0.0f, 1.0f)},
    });
}

TEST(SpawnerTrap, MovesItsTroopWithItsFlagAndLeavesNobodyBehind) {
    TraitScene scene(SpawnerDemon, "E2");
    ASSERT_EQ(FullTroop(scene), 3.0f);
    scene.trap->SetGeneratePoint(scene.controller.field->GetTile(1, TraitScene::Column + 1));
    EXPECT_EQ(Living<Minion>(scene), 0.0f) << "not even those with a second life";
    ASSERT_EQ(FullTroop(scene), 3.0f);
    EXPECT_LT(Distance(First(scene).RootPosition(), scene.Place(1.0f, 1.0f)), 0.6f);
    scene.Sell(*scene.trap);
    scene.Run(2.0f);
    EXPECT_TRUE(scene.controller.friendlyUnits.empty());
}

TEST(Traits, OfTheRobotWorkshop) {
    const auto isFriend = [](const Unit& unit) {
        return unit.GetCampType() == CampType::Player ? 1.0f : 0.0f;
    };
    const auto splashed = [](TraitScene& scene) {
        First<Unit_MagicRobot>(scene).changeCampOdds = 0;
        const Ref<Unit> victim = scene.Enemy(2.0f, 0.0f, 1.0f);
        scene.RunUntil([&] { return !scene.Flying<Projectile>().empty(); });
        const Unit& behind = scene.Enemy(2.7f);
        scene.RunUntil([&] { return !victim || victim->IsDie(); });
        return LostBy(behind);
    };
    CheckTraits({
        {SpawnerMagicRobot, "1-1", [](TraitScene& scene) { return First(scene).unitData.attackCoolDown; },
         Times(0.1f)},
        {SpawnerMagicRobot, "1-2", Manned(FirstHit), Times(9.0f)},
        {SpawnerMagicRobot, "2-1", Manned(SecondsWith(StateType::Burn)), Appears},
        {SpawnerMagicRobot, "2-2", splashed, Appears},
        {SpawnerMagicRobot, "3-1", MinionHealth, Times(3.0f)},
        {SpawnerMagicRobot, "3-2", CoolDown, Less},
        {SpawnerMagicRobot, "4-1", FullTroop, Is(1.0f, 2.0f)},
        {SpawnerMagicRobot, "4-2", Manned(WonOver(isFriend, 4)), More},
        {SpawnerMagicRobot, "E1",
         [](TraitScene& scene) { return static_cast<float>(First<Unit_MagicRobot>(scene).changeCampOdds); },
         Is(16.0f, 30.0f)},
        {SpawnerMagicRobot, "4-2 E2",
         Manned(WonOver([](const Unit& unit) { return unit.invincible ? 1.0f : 0.0f; })), Appears},
    });
}

TEST(HexTrap, TurnsOnlyThoseWhoCouldNotBearItInFullHealth) {
    for (const float health : {350.0f, 1000.0f}) {
        TraitScene scene(Hex);
        scene.trap->trapData.ATK = 400.0f;
        const Ref<Unit> unit = scene.Enemy(1.5f, 0.0f, health);
        scene.Run(1.0f);
        EXPECT_EQ(Living<Unit_Frog>(scene), health < 400.0f ? 1.0f : 0.0f);
        EXPECT_EQ(unit ? unit->curHp : 0.0f, std::max(health - 400.0f, 0.0f));
    }
}

TEST(HexBeam, SpansItsPointsAndFlickersUntilItIsTakenBack) {
    TrapBattle battle;
    auto& beam =
        *ProjectileManager::Instance().Get<Projectile_5017_Hex>(ProjectileDefine::PROJECTILE_5017_HEX);
    const SpriteRenderer& picture = *beam.GetObject().FindInChildren<SpriteRenderer>();
    beam.Launch({1.0f, 1.0f}, {1.0f, 3.0f});
    EXPECT_EQ(beam.GetObject().Position(), (Vec2{1.0f, 2.0f}));
    EXPECT_FLOAT_EQ(beam.GetObject().LocalRotation(), 90.0f);
    battle.Run(0.22f);
    EXPECT_EQ(picture.sprite, beam.sprites[2]);
    beam.Recycle();
    EXPECT_EQ(picture.sprite, beam.sprites[5]);
}

TEST(Traits, OfTheHex) {
    const auto crowd = [](TraitScene& scene) {
        for (int i = 0; i < 6; ++i)
            scene.Enemy(1.5f + static_cast<float>(i), 0.0f, 10.0f);
        scene.Run(1.0f);
        return Living<Unit_Frog>(scene);
    };
    CheckTraits({
        {Hex, "1-1", CoolDown, Less},
        {Hex, "1-2", FirstHit, Times(1.3f)},
        {Hex, "2-1", AfterAHex(FirstHit), Plus(80.0f)},
        {Hex, "2-2", CoolDown, Less},
        {Hex, "3-1", BesideADyingFrog(LostBy), Appears},
        {Hex, "3-2", BesideADyingFrog([](const Unit& unit) { return unit.MoveSpeed(); }), Times(0.3f)},
        {Hex, "4-1", AfterAHex(Living<Unit_Demon>), Is(0.0f, 1.0f)},
        {Hex, "4-2", crowd, Is(1.0f, 5.0f)},
        {Hex, "E1", AfterResting(10.5f, Living<Unit_Frog>), Is(0.0f, 1.0f)},
        {Hex, "E2", AfterAHex(Living<Unit_Frog>), Is(2.0f, 3.0f)},
    });
}
