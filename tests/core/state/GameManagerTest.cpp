#include "core/state/GameManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/remote/RemoteSettings.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/VideoBuff.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/ModeSheets.h"
#include "menu/settings/AccountActions.h"
#include "tests/TestGame.h"

using testing::ElementsAre;

namespace {

class GameState : public testing::Test {
protected:
    GameState() {
        game.BeginPlaying();
        manager.GameInit();
        manager.OnHeartChangeEvent += [this](int change) { hearts.push_back(change); };
        manager.OnShieldChangeEvent += [this](int change) { shields.push_back(change); };
    }

    TestGame game;
    GameManager& manager = GameManager::Instance();
    std::vector<int> hearts, shields;
};

}  // namespace

TEST_F(GameState, TheShieldTakesWhatItCanBeforeTheHearts) {
    manager.SetHeart(10);
    manager.SetShield(5);
    manager.LoseHeart(3);
    EXPECT_EQ(manager.Shield(), 2);
    manager.SetShield(5);
    manager.LoseHeart(7);
    EXPECT_EQ(manager.Shield(), 0);
    EXPECT_EQ(manager.Heart(), 8);
    EXPECT_THAT(shields, ElementsAre(3, 5));
    EXPECT_THAT(hearts, ElementsAre(2));

    manager.AddHeart(1000);
    EXPECT_EQ(manager.Heart(), AllAbility::Heart());
    EXPECT_THAT(hearts, ElementsAre(2, 1000));
}

TEST_F(GameState, SellsAndSpendsOnlyCardsThatAreHeld) {
    manager.PushCardBag(TrapType::Dart, 2);
    EXPECT_THROW(manager.ConsumeCardBag(TrapType::Dart, 3), std::out_of_range);
    EXPECT_THROW(manager.ConsumeCardBag(TrapType::Dart, 0), std::invalid_argument);
    EXPECT_THROW(manager.SellCardBag(TrapType::Spike, 1), std::out_of_range);
    const std::int64_t before = manager.bloodStone;
    manager.SellCardBag(TrapType::Dart, 2);
    EXPECT_GT(manager.bloodStone, before);
    EXPECT_FALSE(manager.challengeCardBag.Has(TrapType::Dart));
}

TEST_F(GameState, EachSettingOfAStateTellsItsListeners) {
    int told = 0;
    manager.StateEvents(GameStateStruct::Over) += [&] { ++told; };
    manager.SetGameState(GameStateStruct::Over);
    manager.SetGameState(GameStateStruct::Over);
    EXPECT_EQ(told, 2);
}

TEST_F(GameState, SlowsDownOnlyWhatRuns) {
    manager.nowSpeedType = GameManager::SpeedType::four;
    manager.DownTimeScale(true);
    EXPECT_EQ(manager.TimeScale(), GameManager::DOWN_TIMESCALE);
    manager.DownTimeScale(false);
    EXPECT_EQ(manager.TimeScale(), 4.0f);
    manager.SetTimeScale(-1.0f);
    manager.DownTimeScale(true);
    EXPECT_TRUE(manager.IsPause());
}

TEST_F(GameState, ABlessingLastsToItsEndAndThePackRenewsItAtOnce) {
    PlayerDataStruct& data = PlayerData::Instance().data;
    manager.EnableVideoBuff(0);
    const BlessingBuff& row = *DataManager::Instance().GetData<BlessingBuff>(data.videoBuffIDs[0]);
    const double duration = row.duration * 60'000.0;
    game.PassTime(duration);
    manager.MatchVideoBuff();
    EXPECT_EQ(VideoBuff::_videoBuff_ResultGoldMultiplier, row.reward);

    game.PassTime(1.0);
    manager.MatchVideoBuff();
    EXPECT_EQ(VideoBuff::_videoBuff_ResultGoldMultiplier, 0.0f);
    EXPECT_EQ(data.videoBuffIDs[0], 0);

    data.isBuyVideoBuffPack = true;
    manager.MatchVideoBuff();
    EXPECT_EQ(VideoBuff::_videoBuff_ResultGoldMultiplier, row.reward);

    PlayerData::Instance().ResetAccount();
    AccountActions::ResetAllManager();
    EXPECT_EQ(VideoBuff::_videoBuff_ResultGoldMultiplier, 0.0f);
}

TEST_F(GameState, TheRemoteShareDecidesTheGroup) {
    struct Case {
        float share;
        bool keepsChoice;
        int choice;
        int group;
    };
    for (const Case& c : {Case{-1.0f, false, 1, 0}, Case{1.0f, false, 0, 1}, Case{0.0f, false, 1, 0},
                          Case{0.0f, true, 1, 1}}) {
        RemoteSettingsData remote;
        remote.remote_Globality.abControlPercentNew = c.share;
        remote.remote_Globality.keepLocalControl = c.keepsChoice;
        AcceptRemoteConfig(remote);
        PlayerData::Instance().data.abControl = c.choice;
        PlayerData::Instance().data.abHasLocalControl = true;
        manager.abControlHasSet = false;
        manager.MatchABControl();
        EXPECT_EQ(manager.abControl, c.group) << "share " << c.share << ", keeps " << c.keepsChoice;
    }
}
