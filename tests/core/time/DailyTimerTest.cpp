#include "core/time/DailyTimer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/state/GameManager.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"
#include "tests/TestGame.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

using testing::IsEmpty;
using testing::SizeIs;

namespace {

class DailyCycles : public testing::Test {
protected:
    DailyCycles() {
        game.BeginPlaying();
        GUIManager::Instance().Init();
        daily = &game.Create("DailyTimer").Add<DailyTimer>();
    }

    TestGame game;
    PlayerDataStruct& data = PlayerData::Instance().data;
    DailyTimer* daily;
};

}  // namespace

TEST_F(DailyCycles, ThreeDaysAwayRenewOnce) {
    int renewals = 0;
    daily->AddDailyUpdateCallback(DailyTimer::DailyType::DailyMission, [&] { ++renewals; });
    game.RunSeconds(2.0f);
    EXPECT_EQ(renewals, 0);
    game.PassTime(3.0 * TestGame::Day);
    game.RunSeconds(2.0f);
    EXPECT_EQ(renewals, 1);
    EXPECT_EQ(data.dailyMission.dailyMissionTime, TimerSvc::GetTodayMillisecond());
}

TEST_F(DailyCycles, APackLivesToTheVeryEndOfItsTime) {
    const PackSheet* pack = nullptr;
    for (const PackSheet& row : DataManager::Instance().GetRowDataList<PackSheet>()) {
        if (row.TimeLimit > 0 && row.id != 14001) pack = &row;
    }
    ASSERT_TRUE(pack);
    const auto now = static_cast<std::int64_t>(TimerSvc::serverTime);
    data.timeLimitPack[pack->id] = now - pack->TimeLimit * static_cast<std::int64_t>(TestGame::Hour);
    daily->DecideAll();
    EXPECT_TRUE(data.timeLimitPack.Has(pack->id));
    data.timeLimitPack[pack->id] -= 1;
    daily->DecideAll();
    EXPECT_FALSE(data.timeLimitPack.Has(pack->id));
}

TEST_F(DailyCycles, PurchaseCountersFollowThePeriodsBeforeTheseMoveOn) {
    const std::int64_t today = TimerSvc::GetTodayMillisecond();
    for (int period = 0; period < 3; ++period) {
        data.periodicGiftPackDic[period].timer = today;
        data.periodicGiftPackDic[period].periodicGiftSignInDic[0].purchaseCount = 1;
    }
    data.isPurchase = true;
    data.purchaseCount = 4;
    game.PassTime(TestGame::Day);
    daily->DecideAll();
    EXPECT_FALSE(data.isPurchase);
    EXPECT_EQ(data.purchaseCount, 4);
    EXPECT_EQ(data.periodicGiftPackDic[0].periodicGiftSignInDic[0].purchaseCount, 0);
    EXPECT_EQ(data.periodicGiftPackDic[1].periodicGiftSignInDic[0].purchaseCount, 1);
}

TEST_F(DailyCycles, GoOnAfterAClockThatWasAheadOnce) {
    const auto startIn = [&](double days) {
        game.PassTime(days * TestGame::Day);
        daily->DecideAll();
        PlayerData::Instance().MatchDayData();
    };
    startIn(0);
    data.periodicGiftPackDic[2].timer = TimerSvc::GetTodayMillisecond();
    data.purchaseCount = 4;
    data.AccumulatedRecharge = 1;
    data.dailyMission.weekScore = 50;
    startIn(365);
    EXPECT_EQ(data.purchaseCount + data.AccumulatedRecharge + data.dailyMission.weekScore, 0);
    data.purchaseCount = 1;
    for (int start = 0; start < 2; ++start) {
        startIn(start == 0 ? -365 : 0);
        EXPECT_EQ(data.purchaseCount, 5) << "with the one while it was ahead";
        EXPECT_EQ(data.AccumulatedRecharge, 1);
        EXPECT_EQ(data.dailyMission.weekScore, 50);
    }
    for (const double turn : {40.0, -40.0}) {  // in a battle, where no day begins
        game.PassTime(turn * TestGame::Day);
        daily->DecideAll();
        EXPECT_EQ(data.dailyMission.dailyMissionTime, TimerSvc::GetTodayMillisecond());
    }
    EXPECT_EQ(data.purchaseCount + data.dailyMission.weekScore, 55);
    startIn(31);
    EXPECT_EQ(data.purchaseCount + data.dailyMission.weekScore, 0);
}

TEST_F(DailyCycles, PushedPagesOpenOneAfterTheOtherTheHighestFirst) {
    const UIName pages[] = {UIName::LevelUpView, UIName::ReviewsPopup, UIName::PiggyBankPopup,
                            UIName::BattlePassPayPopup};
    const int orders[] = {1, 2, 3, 8};
    for (int i = 0; i < 4; ++i)
        daily->AddOtherPushPage(pages[i], orders[i]);
    daily->AddOtherPushPage(UIName::ReviewsPopup, 100);  // must not be queued twice
    EXPECT_THAT(daily->PushItems(), SizeIs(4));

    GameManager::Instance().isGuide = true;
    daily->DisplayPushPack();
    game.RunFrames(5);
    EXPECT_THAT(daily->PushItems(), SizeIs(4));
    GameManager::Instance().isGuide = false;

    daily->DisplayPushPack();
    game.RunFrames(5);
    const UIManager& registry = UIManager::Instance();
    EXPECT_TRUE(registry.IsOpen(UIName::BattlePassPayPopup));
    EXPECT_FALSE(registry.IsOpen(UIName::PiggyBankPopup));
    GUIManager::Instance().CloseUI(UIName::BattlePassPayPopup);
    game.RunFrames(5);
    EXPECT_TRUE(registry.IsOpen(UIName::PiggyBankPopup));
    EXPECT_THAT(daily->PushItems(), IsEmpty());
}

TEST_F(DailyCycles, OrdinaryOffersBelongToNoCard) {
    data.missionProgress = 1'000'000;
    for (const PushPack& row : DataManager::Instance().GetRowDataList<PushPack>())
        daily->GenPushPack(row.id);
    EXPECT_FALSE(data.timeLimitPack.IsEmpty());
    for (const PushItem& item : daily->PushItems()) {
        EXPECT_EQ(item.cardType != TrapType::Count, DailyTimer::IsCardAssist(item.packSheet->id));
    }
}
