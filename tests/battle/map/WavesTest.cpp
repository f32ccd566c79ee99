#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "battle/BattlePages.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/waves/GameWaveList.h"
#include "battle/map/waves/SpawnController.h"
#include "battle/map/waves/SpawnManager.h"
#include "battle/units/Unit.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "data/formulas/ModeBuff.h"
#include "tests/TestGame.h"

namespace {

std::vector<WaveData> WavesOf(const std::string& text, float df = 1.0f) {
    const StageWaveData file = ReadWaves(text);
    SpawnManager manager;
    manager.Init(df, file.title, AllowedUnitSetting::OfTheGame(), file);
    return manager.GetStageData().Waves;
}

std::string FaultOf(const std::string& text) {
    try {
        ReadWaves(text);
    } catch (const std::exception& problem) {
        return problem.what();
    }
    return "none";
}

/// A battle on the first level, with the clock that sends its waves.
class WaveClock : public testing::Test {
protected:
    WaveClock() {
        game.BeginPlaying();
        GetBattlePages() = {};
        EXPECT_TRUE(OpenScene("GameScene"));
        game.RunSeconds(2.2f);
        clock = &game.Create("clock").Add<GameWaveList>();
        clock->Init();
        GameManager::Instance().SetGameState(GameStateStruct::Gaming);
        GameManager::Instance().SetHeart(1000);
        clock->DoPlay();
        game.RunSeconds(0.5f);
    }
    static int Waves() { return MapController::Instance().waveNum; }

    TestGame game;
    GameWaveList* clock = nullptr;
};

}  // namespace

TEST(Waves, GeneratedOnesFollowTheDifficultyAndTheTitleAlone) {
    TestGame game;
    game.BeginPlaying();
    const std::vector<WaveData> first = WavesOf(R"({"title": "meadow"})");
    EXPECT_EQ(first.size(), 11u);
    GameRandom().Next();  // a preview between two battles must not change the waves
    EXPECT_EQ(WavesOf(R"({"title": "meadow"})"), first);
    EXPECT_NE(WavesOf(R"({"title": "desert"})"), first);
    EXPECT_NE(WavesOf(R"({"title": "Random"})"), WavesOf(R"({"title": "Random"})"));
    EXPECT_EQ(WavesOf(R"({"maxWaveCount": 20})").size(), 20u);
    EXPECT_EQ(WavesOf("{}", 10.0f).size(), 47u);
    for (const WaveData& wave : first)
        EXPECT_FALSE(wave.Spawns->empty()) << wave.Wave;
    const std::vector<WaveData> withoutDifficulty = WavesOf("{}", 0.0f);
    for (const SpawnData& spawn : *withoutDifficulty.front().Spawns)
        EXPECT_LE(spawn.Interval, 20.0f);
}

TEST(Waves, WrittenOnesReplaceExtendOrJoinGeneratedOnes) {
    TestGame game;
    game.BeginPlaying();
    const std::size_t generated = WavesOf("{}")[2].Spawns->size();
    const std::string spawn = R"("wave": 3, "spawn": [{"type": 2, "count": 4}], "hasBoss": true, "boss": 29)";
    const auto third = [&](const std::string& flags) {
        return WavesOf(R"({"waves": [{)" + spawn + flags + "}]}")[2];
    };
    const WaveData replaced = third("");
    EXPECT_EQ(replaced.Spawns->size(), 1u);
    EXPECT_EQ(replaced.Boss, UnitType::MysteriousChallenger);

    const WaveData appended = third(R"(, "replaceGeneratedWave": false, "appendToGeneratedWave": true)");
    ASSERT_EQ(appended.Spawns->size(), generated + 1);
    EXPECT_EQ(appended.Spawns->back().Count, 4);

    const WaveData joined = third(R"(, "REPLACEGENERATEDWAVE": false)");
    ASSERT_EQ(joined.Spawns->size(), generated + 1);
    EXPECT_EQ(joined.Spawns->front().Count, 4);
}

TEST(Waves, EachRouteGetsItsShareAndTheFirstAllWhenNoneIsNamed) {
    TestGame game;
    game.BeginPlaying();
    const auto count = [](const std::string& shares, int route) {
        const std::vector<WaveData> waves =
            WavesOf(R"({"allowedUnitTypes": [0], "waves": [{"wave": 1, "spawn": [],
                        "replaceGeneratedWave": false, "appendToGeneratedWave": true)" +
                        shares + "}]}",
                    8.0f);
        return std::ranges::count_if(*waves.front().Spawns, [&](const SpawnData& spawn) {
            return spawn.Route == route && spawn.Type == UnitType::Peasant;
        });
    };
    const auto half = count(R"(, "spawnPercentagePerRoute": [50, 100])", 0);
    EXPECT_EQ(count(R"(, "spawnPercentagePerRoute": [50])", 0), half);
    EXPECT_GT(count("", 0), half);
    EXPECT_EQ(count("", 0), count(R"(, "spawnPercentagePerRoute": [50, 100])", 1));
}

TEST(Waves, HoldNoMoreThanABattleCanWhateverTheSettingsAskFor) {
    TestGame game;
    game.BeginPlaying();
    AllowedUnitSetting setting = AllowedUnitSetting::OfTheGame();
    setting.UnitTypeMin.IsFill = true;
    setting.UnitTypeMin.NumLimit = 100'000;
    SpawnManager manager;
    manager.Init(1.0f, "meadow", setting, {});
    EXPECT_LT(manager.GetStageData().Waves.front().Spawns->size(), 2'000u);
}

TEST(Waves, AFaultInTheFileIsToldWithItsPlace) {
    TestGame game;
    game.BeginPlaying();
    EXPECT_EQ(FaultOf(R"({"waves": [{"spawn": []}, {"spawn": [{"type": 0}, {"type": 40}]}]})"),
              "\"waves\", entry 2, \"spawn\", entry 2: there is no unit 40");
    EXPECT_EQ(FaultOf(R"({"waves": [{"spawns": []}]})"), "\"waves\", entry 1 has no \"spawn\"");
    EXPECT_EQ(FaultOf(R"({"waves": [{"spawn": [], "hasBoss": true}]})"),
              "\"waves\", entry 1, \"boss\": there is no unit " + std::to_string(UnitTypeCount));
    EXPECT_EQ(FaultOf(R"({"df": 1e300})"), "\"df\" must be from 0 to 1000");
    EXPECT_NE(FaultOf("{"), "none");
}

TEST_F(WaveClock, TheNextWaveComesTwentySecondsAfterTheLastHasComeWhole) {
    ASSERT_EQ(Waves(), 1);
    const float spawnTime = clock->WaveTime() - 20.0f;
    EXPECT_GT(MapController::Instance().units.size(), 0u);  // the first wave comes at once
    game.RunSeconds(spawnTime + 19.7f);
    EXPECT_EQ(Waves(), 1);
    EXPECT_EQ(clock->WaveText(), "1/" + std::to_string(MapController::Instance().waveMax));
    game.RunSeconds(0.5f);
    EXPECT_EQ(Waves(), 2);
    EXPECT_EQ(GameWaveList::s_PreWave, 0);
}

TEST_F(WaveClock, ExtraUnitsComeAtThePaceOfTheFirstEntryOfTheirKind) {
    const StageWaveData file = ReadWaves(R"({"useOriginalWaves": true, "waves": [{"spawn": [
        {"type": 0, "count": 2, "interval": 1}, {"type": 0, "count": 8, "interval": 0}]}]})");
    MapController& battle = MapController::Instance();
    battle.spawnManager->Init(1.0f, "", AllowedUnitSetting::OfTheGame(), file);
    ModeBuff::values._goldMode_UnitNumMultiplier = 1.0f;
    auto& spawner = game.Create("spawner").Add<SpawnController>();
    spawner.Init(battle, 0);
    EXPECT_FLOAT_EQ(spawner.GetSpawnTime(), 12.0f);
}

TEST_F(WaveClock, CalledWavesPayAndAngerTheNextOnes) {
    int paid = 0;
    clock->onRage += [&] { ++paid; };
    clock->CallNextWave();
    clock->CallNextWave();  // does nothing, because a wave is already coming
    game.RunSeconds(0.8f);
    EXPECT_EQ(Waves(), 2);
    EXPECT_EQ(paid, 1);
    EXPECT_EQ(GameManager::Instance().rageLevel, 1);
    clock->CallNextWave();
    game.RunSeconds(0.8f);
    EXPECT_EQ(Waves(), 3);
    EXPECT_EQ(GameManager::Instance().rageLevel, 2);
    EXPECT_EQ(GameWaveList::s_PreWave, 2);
    game.RunSeconds(10.0f);
    EXPECT_EQ(GameManager::Instance().rageLevel, 0);
}

TEST_F(WaveClock, TheBattleIsWonWhenAllHaveComeAndGone) {
    std::vector<bool> results;
    GetBattlePages().ShowResult = [&](bool isWin, const BattlePages::Step&) { results.push_back(isWin); };
    MapController& battle = MapController::Instance();
    while (Waves() < battle.waveMax) {
        clock->CallNextWave();
        game.RunSeconds(0.8f);
    }
    for (int second = 0; second < 60 && results.empty(); ++second) {
        const std::vector<Unit*> units = battle.units;
        for (Unit* unit : units)
            unit->Die(UnitDeathReason::Damage);
        EXPECT_TRUE(results.empty() || battle.livingSpawners == 0);
        game.RunSeconds(1.0f);
    }
    EXPECT_EQ(results, std::vector{true});
    GetBattlePages() = {};
}

TEST(WaveRecord, TellsItsRoutesAndWhatComesOnThem) {
    TestGame game;
    game.BeginPlaying();
    const StageWaveData file = ReadWaves(R"({"useOriginalWaves": true, "waves": [
        {"wave": 1, "spawn": [{"type": 0, "count": 2}, {"type": 3, "route": 1}, {"type": 0}]},
        {"wave": 2, "spawn": [{"type": 0, "types": [0, 3], "routes": [2, 4]}], "hasBoss": true, "boss": 33}]})");
    EXPECT_EQ(file.Waves[0].FlyingUnitRoutes(), std::set{1});
    EXPECT_EQ(file.LandUnitRoutes(), (std::set{0, 2, 4}));
    EXPECT_EQ(file.FlyingUnitRoutes(), (std::set{1, 2, 4}));

    SpawnManager waves;
    waves.Init(1.0f, "", AllowedUnitSetting::OfTheGame(), file);
    EXPECT_THAT(
        Tools::PreviewSpawnData(waves),
        testing::MatchesRegex(".总波数: 2.第1波.*2001. .3] .*2004. .1] .第2波.*2001. .1] .*2034. .1] ."));
}
