#include "meta/campaign/Campaign.h"

#include <gtest/gtest.h>

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "menu/campaign/LevelWaves.h"
#include "tests/TestGame.h"
#include "ui/common/Amounts.h"

using Campaign::LevelState;

namespace {

class CampaignOfAPlayer : public testing::Test {
protected:
    CampaignOfAPlayer() { game.BeginPlaying(); }

    static const Levels& Level(int id) { return *DataManager::Instance().GetData<Levels>(id); }

    TestGame game;
    PlayerDataStruct& data = PlayerData::Instance().data;
};

}  // namespace

TEST_F(CampaignOfAPlayer, LeadsFromLevelToLevel) {
    EXPECT_EQ(Campaign::GetNextLevel().id, 11001);
    EXPECT_EQ(Campaign::StateOf(Level(11001)), LevelState::Next);
    EXPECT_EQ(Campaign::StateOf(Level(11002)), LevelState::Locked);
    data.missionStar[11001] = 2;
    data.missionProgress = 11001;
    EXPECT_EQ(Campaign::StateOf(Level(11001)), LevelState::Open);
    EXPECT_EQ(Campaign::StateOf(Level(11002)), LevelState::Next);
    EXPECT_EQ(Campaign::StarsOfChapter(101, 1), 2);
    data.missionProgress = DataManager::Instance().GetRowDataList<Chapter>().back().id * 1000;
    EXPECT_EQ(Campaign::FindNextLevel(), nullptr);
}

TEST_F(CampaignOfAPlayer, LeadsToTheEasiestOpenVersionWhenAllLevelsAreWon) {
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        if (level.LevelDifficulty == 1) data.missionStar[data.missionProgress = level.id] = 2;
    }
    const auto expectNext = [](int level) { EXPECT_EQ(Campaign::GetNextLevel().id, level); };
    expectNext(11001);  // for its third star
    data.missionStar[11310] = 3;
    expectNext(21310);
    data.missionStar[11002] = 3;
    expectNext(21002);
    data.missionStar[21002] = 1;
    expectNext(21310);
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>())
        data.missionStar[level.id] = 3;
    expectNext(31310);
}

TEST_F(CampaignOfAPlayer, HarderVersionsOpenWithThreeStarsOnTheOneBefore) {
    const auto versions = Campaign::VersionsOf(Level(21001));
    ASSERT_TRUE(versions[0] && versions[1] && versions[2]);
    EXPECT_EQ(versions[0]->id, 11001);
    data.missionStar[11001] = 2;
    EXPECT_FALSE(Campaign::IsVersionOpen(*versions[1]));
    data.missionStar[11001] = 3;
    EXPECT_TRUE(Campaign::IsVersionOpen(*versions[1]));
    EXPECT_FALSE(Campaign::IsVersionOpen(*versions[2]));
}

TEST_F(CampaignOfAPlayer, RecommendsMorePowerForHarderLevels) {
    for (const auto& [df, power] : {std::pair{1.5f, 8875}, std::pair{2.0f, 22'000}}) {
        Levels level;
        level.df = df;
        level.FightValueAdditional = 1.0f;
        EXPECT_EQ(Campaign::RecommendedPower(level), power);
    }
}

TEST(Amounts, AreShortenedFromAMillionOn) {
    for (const auto& [amount, text] :
         {std::pair{999'999LL, "999999"}, std::pair{1'000'000LL, "1.0m"}, std::pair{5'000'000'000LL, "5.0b"}})
        EXPECT_EQ(AmountText(amount), text);
}

TEST_F(CampaignOfAPlayer, ProgressIsBroughtInLineWithTheLevelsThereAre) {
    data.chapterProgress = 102;
    data.missionProgress = 11'150;  // this level no longer exists
    Campaign::RepairProgress();
    EXPECT_EQ(data.missionStar[11010], 3);
    EXPECT_FALSE(data.missionStar.Has(11101));
    EXPECT_EQ(data.missionProgress, 11110);
    EXPECT_EQ(data.chapterProgress, 103);

    data.chapterProgress = 150;  // a chapter of a newer version
    data.missionProgress = 15'905;
    Campaign::RepairProgress();
    EXPECT_EQ(data.missionProgress, 15'905);
}

TEST_F(CampaignOfAPlayer, EveryLevelShowsWhoWillCome) {
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        const LevelWaves waves = LevelWaves::Of(level);
        EXPECT_GT(waves.count, 0) << level.id;
        EXPECT_FALSE(waves.enemies.empty()) << level.id;
        EXPECT_LE(waves.enemies.size(), 15u) << level.id << " has more kinds than its page can show";
    }
}
