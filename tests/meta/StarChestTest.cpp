#include <gtest/gtest.h>

#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/events/stars/ChapterStarReward.h"
#include "meta/events/stars/CollectStarSystem.h"
#include "tests/TestGame.h"
#include "tests/TestPlayer.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

constexpr int Meadow = 101, Normal = 1, Hard = 2, Nightmare = 3;

void WinEveryStar(PlayerDataStruct& data, int difficulty = Normal) {
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        if (level.Chapter == Meadow && level.LevelDifficulty == difficulty) data.missionStar[level.id] = 3;
    }
}

}  // namespace

TEST(StarChest, OpensOnceForEveryStarOfItsChapter) {
    using CollectStarSystem::GetRewardInfoState;
    TestPlayer player;
    WinEveryStar(player->data);
    player->data.missionStar[11001] = 2;
    EXPECT_EQ(GetRewardInfoState(Meadow, Normal), ShowRewardItemState::Lock);
    EXPECT_TRUE(CollectStarSystem::ClaimChapterChest(Meadow, Normal).empty());

    player->data.missionStar[11001] = 3;
    EXPECT_EQ(GetRewardInfoState(Meadow, Normal), ShowRewardItemState::Claim);
    EXPECT_EQ(GetRewardInfoState(Meadow, Hard), ShowRewardItemState::Lock);
    EXPECT_FALSE(CollectStarSystem::ClaimChapterChest(Meadow, Normal).empty());
    const std::int64_t gems = player->data.gem;
    EXPECT_GT(gems, 0);

    player.Restart();
    EXPECT_EQ(GetRewardInfoState(Meadow, Normal), ShowRewardItemState::Done);
    EXPECT_TRUE(CollectStarSystem::ClaimChapterChest(Meadow, Normal).empty());
    EXPECT_EQ(player->data.gem, gems);
    EXPECT_EQ(GetRewardInfoState(999, Normal), ShowRewardItemState::None);
}

TEST(StarChest, OfTheNextVersionFollowsOnTheMap) {
    TestPlayer player;
    for (const int difficulty : {Normal, Hard, Nightmare}) {
        EXPECT_EQ(CollectStarSystem::DifficultyToFill(Meadow), difficulty);
        WinEveryStar(player->data, difficulty);
        EXPECT_FALSE(CollectStarSystem::ClaimChapterChest(Meadow, difficulty).empty());
    }
    EXPECT_EQ(CollectStarSystem::DifficultyToFill(Meadow), Nightmare);
}

TEST(StarChest, TakesOverOlderClaimsWithoutTouchingNewerOnes) {
    TestPlayer player;
    PlayerDataStruct& data = player->data;
    data.collectStarData[3] = 1;
    data.collectStarData[4] = 0;
    data.collectStarData[5] = 0;
    data.collectStarSystemData.collectStarDic[5] = {true, true};
    CollectStarSystem::FixCollectStarData();
    const auto& claims = data.collectStarSystemData.collectStarDic;
    EXPECT_EQ(*claims.Find(3), (CollectStarData{true, false}));
    EXPECT_EQ(*claims.Find(4), (CollectStarData{false, false}));
    EXPECT_EQ(*claims.Find(5), (CollectStarData{true, true}));
}

TEST(StarChest, OnTheMapShowsWhatItHoldsAndThenGivesIt) {
    TestGame game;
    game.BeginPlaying();
    GUIManager& gui = GUIManager::Instance();
    gui.Init();
    gui.ShowUI(UIName::MenuView);
    game.RunFrames(3);
    auto& chest = *gui.GetUI(UIName::MenuView)->FindInChildren<ChapterStarReward>();
    chest.OnOpenChestClick();
    game.RunFrames(3);
    EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::CollectStarChestPopup));
    gui.CloseUI(UIName::CollectStarChestPopup);

    PlayerDataStruct& data = PlayerData::Instance().data;
    WinEveryStar(data);
    chest.RefreshUI(Meadow, Normal, 1);
    EXPECT_FALSE(chest.CanBeClaimed());  // the last star is still flying to the chest
    chest.RefreshUI(Meadow, Normal);
    const std::int64_t gems = data.gem;
    chest.OnOpenChestClick();
    const std::int64_t after = data.gem;
    EXPECT_GT(after, gems);
    chest.OnOpenChestClick();
    game.RunFrames(3);
    EXPECT_EQ(data.gem, after);
    EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::EquipmentChestOpenPanel));

    EXPECT_EQ(chest.GetObject().FindBelow("txt_bar")->Get<Text>().GetText(), "0/30")
        << "the hard one follows";
}
