#include <gmock/gmock.h>

#include "battle/traps/types/bolt/Projectile_Bolt.h"
#include "battle/traps/types/chakram/Projectile_5013_Chakram.h"
#include "battle/traps/types/harpoon/Trap_Harpoon.h"
#include "battle/units/UnitStateSystem.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "engine/scene/Template.h"
#include "tests/battle/traps/TraitTable.h"

using namespace Situation;
using enum TrapType;

namespace {

/// Gives the time from the death of the first enemy to the hit on the next.
float SecondsToTheNextShot(TraitScene& scene) {
    Kills(0.001f)(scene);
    const float before = GameManager::Instance().gameTime;
    FirstHit(scene);
    return GameManager::Instance().gameTime - before;
}

Measure Dragged(float seconds) {
    return [=](TraitScene& scene) {
        const Unit& unit = scene.Enemy(6.0f);
        scene.Run(seconds);
        return scene.Place(6.0f).y - unit.RootPosition().y;
    };
}

/// Adds a second enemy, so that a bola can tie the two together.
Measure InPair(Measure measure) {
    return [=](TraitScene& scene) {
        scene.Enemy(2.5f, 1.0f);
        return measure(scene);
    };
}

float Slowed(TraitScene& scene) {
    std::vector<Unit*> row;
    for (int i = 0; i < 6; ++i)
        row.push_back(&scene.Enemy(1.5f + static_cast<float>(i), i == 0 ? 0.0f : 1.0f));
    scene.Run(1.0f);
    return static_cast<float>(std::ranges::count_if(
        row, [](Unit* unit) { return unit->stateSystem->IsBringState(StateType::SuperPositionSlow); }));
}

float MostBounces(TraitScene& scene) {
    scene.Enemy();
    scene.RunUntil([&] { return !scene.Flying<Projectile_5013_Chakram>().empty(); });
    const Ref<Projectile_5013_Chakram> blade = scene.Flying<Projectile_5013_Chakram>().front();
    int most = 0;
    scene.RunUntil([&] { return blade ? (most = blade->Bounces(), false) : true; }, 30.0f);
    return static_cast<float>(most + 1);
}

template <class Shot>
Measure MostInTheAir(float seconds) {
    return [=](TraitScene& scene) {
        scene.Enemy(3.0f);
        std::size_t most = 0;
        scene.RunUntil([&] { return most = std::max(most, scene.Flying<Shot>().size()), false; }, seconds);
        return static_cast<float>(most);
    };
}

Measure AgainstTheSlowed(Measure measure) {
    return [=](TraitScene& scene) {
        scene.Build<Trap>(Tar, 2, TraitScene::Column);
        return measure(scene);
    };
}

}  // namespace

TEST(Traits, OfTheHarpoon) {
    CheckTraits({
        {Harpoon, "1-1", FirstHit, Times(1.4f)},
        {Harpoon, "1-2", SecondsToTheNextShot, Less},
        {Harpoon, "2-1", Damage(3.0f), Times(2.5f)},
        {Harpoon, "2-2", Dragged(2.5f), Times(1.4f)},
        {Harpoon, "3-1", Damage(3.0f), More},
        {Harpoon, "3-2", FirstHit, Times(3.0f)},
        {Harpoon, "4-1", MostInTheAir<Projectile>(1.0f), Is(1.0f, 4.0f)},
        {Harpoon, "4-2", Hurt(1.5f, {{1.5f, 0.0f}, {2.0f, 1.0f}, {2.0f, 2.0f}}), Is(1.0f, 3.0f)},
        {Harpoon, "4-1 E1", Damage(3.0f), More},
        {Harpoon, "3-1 E2",
         [](TraitScene& scene) {
             scene.Enemy(5.0f);
             const Unit& beside = scene.Enemy(5.0f, 0.55f);
             scene.Run(1.0f);
             return static_cast<float>(beside.BePullCount());
         },
         Is(0.0f, 1.0f)},
    });
}

TEST(HarpoonTrap, CoolsDownWhenAWholeVolleyHasMissed) {
    TraitScene scene(Harpoon, "4-1");
    Unit& unit = scene.Enemy(5.0f);
    scene.RunUntil([&] { return !scene.Flying<Projectile>().empty(); });
    unit.Die(UnitDeathReason::DieMapRemove);
    EXPECT_TRUE(scene.RunUntil([&] { return scene.trap->CurState() == TrapState::CoolDown; }, 2.0f));
}

TEST(Traits, OfTheBola) {
    constexpr StateType Tied = StateType::SuperPositionSlow;
    CheckTraits({
        {Bola, "1-1", InPair(Speed(1.0f)), Is(70.0f, 55.0f)},
        {Bola, "1-1", Speed(1.0f), Is(100.0f, 100.0f)},
        {Bola, "1-2", InPair(SecondsWith(Tied, 3.6f)), Plus(1.5f)},
        {Bola, "2-1", FirstHit, Times(1.8f)},
        {Bola, "2-1", InPair(FirstHit), Times(1.0f)},
        {Bola, "2-2", InPair(SecondsWith(Tied, 4.5f)), Plus(1.5f)},
        {Bola, "3-1", InPair(SecondsWith(StateType::ArmorPenetration)), Appears},
        {Bola, "3-2", Moved(1.5f), Times(1.5f)},
        {Bola, "4-1", InPair(Damage(1.8f)), Times(1.8f)},
        {Bola, "4-2", InPair(SecondsWith(StateType::Dizziness)), Is(0.0f, 3.0f)},
        {Bola, "E1", Slowed, Is(2.0f, 3.0f)},
        {Bola, "E2", Slowed, Is(3.0f, 5.0f)},
    });
}

TEST(Traits, OfTheCrossbow) {
    CheckTraits({
        {Bolt, "1-1", Damage(1.0f), Times(1.25f)},
        {Bolt, "1-2", AfterResting(14.0f, Damage(1.0f)), Times(1.6f)},
        {Bolt, "2-1", Speed(1.0f), Times(0.7f)},
        {Bolt, "2-2", Moved(1.0f), Appears},
        {Bolt, "3-1", Damage(1.0f), Times(2.0f)},
        {Bolt, "3-2", SecondsWith(StateType::Electric), Appears},
        {Bolt, "4-1", MostInTheAir<Projectile_Bolt>(1.0f), Is(3.0f, 6.0f)},
        {Bolt, "4-2", Hurt(1.5f, {{2, 0}, {3, 0}, {4, 0}, {5, 0}, {6, 0}}), Is(1.0f, 4.0f)},
        {Bolt, "E1",
         [](TraitScene& scene) {
             const Unit& near = scene.Enemy(1.0f);
             scene.Run(1.0f);
             return LostBy(near);
         },
         Times(1.6f)},
        {Bolt, "E2", SecondsWith(StateType::Poisoning), Appears},
    });
}

TEST(BoltTrap, ShootsFromTheQuartersOfItsTileAndOverBarricades) {
    TraitScene scene(Bolt);
    const Unit& unit = scene.Enemy(4.0f);
    scene.RunUntil([&] { return !scene.Flying<Projectile_Bolt>().empty(); });
    std::vector<float> places;
    for (const Projectile_Bolt* bolt : scene.Flying<Projectile_Bolt>())
        places.push_back(bolt->GetObject().Position().x / MapConstants::TileSize - TraitScene::Column);
    EXPECT_THAT(places, testing::Pointwise(testing::FloatNear(0.001f), {0.75f, 0.5f, 0.25f}));
    scene.Build<Trap>(Barricade, 2, TraitScene::Column);
    scene.Run(1.0f);
    EXPECT_GT(LostBy(unit), 0.0f);
}

TEST(Traits, OfTheChakram) {
    CheckTraits({
        {Chakram, "1-1", MostBounces, Plus(3.0f)},
        {Chakram, "1-2", FirstHit, Times(1.2f)},
        {Chakram, "2-1", FirstHit, Times(3.0f)},
        {Chakram, "2-2", FirstHit, Times(1.0f)},
        {Chakram, "2-2", AgainstTheSlowed(FirstHit), Times(1.6f)},
        {Chakram, "3-1", MostBounces, Plus(4.0f)},
        {Chakram, "3-2", FirstHit, Times(2.0f)},
        {Chakram, "4-1", MostInTheAir<Projectile_5013_Chakram>(1.2f), Is(1.0f, 3.0f)},
        {Chakram, "4-2", Damage(25.0f), More},
        {Chakram, "E1", MostInTheAir<Projectile_5013_Chakram>(2.0f), Is(1.0f, 2.0f)},
        {Chakram, "E2", MostInTheAir<Projectile_5013_Chakram>(2.0f), Is(2.0f, 3.0f)},
    });
}

TEST(ChakramTrap, ItsBladesStayBetweenTheWallsAlsoWhenItWasSold) {
    TraitScene scene(Chakram, "1-1 3-1 4-1");
    scene.Enemy();
    scene.Run(1.5f);
    scene.Sell(*scene.trap);
    const Rect yard{1.2f, 1.2f, 9 * 1.2f, 7 * 1.2f};
    EXPECT_TRUE(scene.RunUntil(
        [&] {
            const auto blades = scene.Flying<Projectile_5013_Chakram>();
            for (const Projectile* blade : blades)
                EXPECT_TRUE(yard.Contains(blade->GetObject().Position()));
            return blades.empty();
        },
        40.0f));
}

TEST(Traits, OfTheRocket) {
    const auto far = [](Measure measure) {
        return [=](TraitScene& scene) { return scene.usualPlace = 2.5f, measure(scene); };
    };
    CheckTraits({
        {Rocket, "1-1", far(FirstHit), Times(1.4f)},
        {Rocket, "1-2", far(Moved(3.5f)), Times(1.4f)},
        {Rocket, "2-1", Hurt(3.0f, {{3.0f, 0.0f}, {2.6f, 0.9f}}), Is(1.0f, 2.0f)},
        {Rocket, "2-2", CoolDown, Less},
        {Rocket, "3-1", far(SecondsWith(StateType::Burn)), Appears},
        {Rocket, "3-2", RangeArea, Times(1.3f * 1.3f)},
        {Rocket, "4-1", MostInTheAir<Projectile>(3.0f), Is(1.0f, 4.0f)},
        {Rocket, "4-2", far(FirstHit), Times(0.5f)},
        {Rocket, "4-2", far(Damage(3.5f)), More},
        {Rocket, "E1",
         [](TraitScene& scene) {
             AllAbility::Load();
             return static_cast<float>(
                 CalcUtility::CalculateTrapCharacterCost(*scene.trap->GetTrapCharacter(1, 1)));
         },
         Times(0.5f)},
        {Rocket, "4-2 E2",
         [](TraitScene&) {
             return static_cast<float>(GameManager::Instance().GetTrapUpgradeUltimateCCValue(Rocket));
         },
         Is(1.0f, 0.0f)},
    });
}

TEST(RocketTrap, ChoosesTheFarthestWhomNoWallHides) {
    TraitScene scene(Rocket);
    scene.Build<Trap>(Barricade, 5, TraitScene::Column);
    const Unit& hidden = scene.Enemy(3.2f);
    const Unit& near = scene.Enemy(0.0f, -1.5f);
    const Unit& far = scene.Enemy(0.0f, 2.5f);
    scene.Run(3.0f);
    EXPECT_GT(LostBy(far), 0.0f);
    EXPECT_EQ(LostBy(hidden) + LostBy(near), 0.0f);
}

TEST(Drone, EmptiesAMagazineThatGrowsWithItsTalentAndRefillsIt) {
    for (const auto& [level, shots] : {std::pair{1, 2}, {5, 3}, {10, 5}}) {
        TraitScene scene(Barricade);
        PlayerData::Instance().data.level = 10;
        PlayerData::Instance().data.talentStudy.assign(static_cast<std::size_t>(TalentType::Talent_3) + 1, 0);
        PlayerData::Instance().data.talentStudy.back() = level;
        Object& portal = Instantiate("Portal_Player");
        portal.SetPosition(scene.Place(0.0f, -3.0f));
        Unit& unit = scene.Enemy(1.0f, -3.0f);
        int hits = 0;
        unit.OnBeAttack += CallBack<Unit&>([&](Unit&) { ++hits; });
        scene.Run(1.95f);
        EXPECT_EQ(hits, shots);
        EXPECT_NEAR(LostBy(unit) / static_cast<float>(hits), 20.0f + 2.0f * static_cast<float>(level - 1),
                    0.6f);
        scene.Run(0.6f);
        EXPECT_EQ(hits, shots + 1);
    }
}
