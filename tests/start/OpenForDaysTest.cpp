/*
 * Compares a game left open across days with one started anew on each, and expects the same save
 * from both. Visit plays a few days at chosen hours, RecordOfAMonth plays 31 days with nearly the
 * whole save compared, and both take startsDaily to choose the way. The other tests keep pages
 * open while the clock moves and check that buttons, badges and seasons follow. Time passes
 * through the game's own clock, and frames are run after most moves so that the game can react.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <string>
#include <utility>
#include <vector>

#include "core/boot/SceneRegistry.h"
#include "core/remote/RemoteSettings.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "engine/base/Json.h"
#include "engine/system/Input.h"
#include "engine/ui/Button.h"
#include "menu/MenuView.h"
#include "menu/TopPanel.h"
#include "meta/board/rules/BoardCells.h"
#include "meta/board/rules/BoardSeason.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/events/sevendays/NoobSevenDaysViewMono.h"
#include "meta/shop/gifts/TimedGoods.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "online/mail/MailManager.h"
#include "tests/TestGame.h"
#include "tools/test_scenes/RichSave.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

constexpr auto NormalCard = MonthlyCardType::MonthlyCardNormal;

// Leaves values that differ from those of a new day, such as goldModeTicket 0 instead of 3 or
// dungeonClearCount 1 instead of 0, so that a missed reset shows. Saves at once because a restart
// may follow.
void UseUp() {
    PlayerDataStruct& save = PlayerData::Instance().data;
    save.goldModeTicket = save.cardModeTicket = save.goldModeTicketBuyCount = 0;
    save.powerVideoCount = save.powerGemCount = save.rebornTimes = 3;
    save.afkData.videoQBC = save.afkData.gemQBC = 2;
    save.dayKillCount = 100;
    save.dungeonClearCount = 1;
    save.talentFree = false;
    PlayerData::Instance().SaveNow();
}

/// Plays from Sunday evening to Wednesday. The game is left open all the time, or started anew on each day.
/// Each day's allowances are used up; the card's gems are claimed on Tuesday only.
class Visit {
public:
    // The whole visit happens here, and Result reads what it left. Both ways pass the same hours
    // in the same order; the restarts within GoOn are the difference.
    explicit Visit(bool startsDaily) : startsDaily(startsDaily) {
        game.BeginPlaying();
        game.PassTime(4 * TestGame::Day + 10 * TestGame::Hour);  // Sunday, 20:00
        game.Restart([] {});
        Save().missionProgress = 11110;
        MonthlyCardSystem::BuyMonthlyCard(NormalCard);
        UseUp();

        GoOn(6 * TestGame::Hour);  // Monday, 2:00, after a rest in the background
        UseUp();

        // Monday, 23:00: the battle has to begin before midnight and last beyond it.
        GoOn(21 * TestGame::Hour);
        OpenScene("GameScene");
        game.RunFrames(5);
        // Not GoOn, as a restart would end the battle whose midnight is being tested.
        game.PassTime(2 * TestGame::Hour);  // Tuesday, 1:00, in a battle
        EXPECT_EQ(Save().goldModeTicket, 0) << "a battle's day ends with it";
        OpenScene("Menu");
        game.RunSeconds(1.0f);
        // No time passes, but the daily game gets its start for Tuesday here, after the battle.
        GoOn(0.0);
        EXPECT_TRUE(MonthlyCardSystem::SendCardDayReward(NormalCard));
        UseUp();

        GoOn(30 * TestGame::Hour);  // Wednesday
    }

    /// Everything that a day changes.
    Json Result() const {
        // The fields are read with at, which throws for a missing name, so a renamed field can't
        // slip through as equal nulls on both sides.
        Json all = ParseJson(PlayerData::Instance().ToText()), result;
        for (const char* name :
             {"gem", "loginDayCount", "goldModeTicket", "cardModeTicket", "goldModeTicketBuyCount",
              "talentFree", "powerVideoCount", "powerGemCount", "rebornTimes", "dayKillCount",
              "dungeonClearCount", "settledDays", "lastDayTime", "lastWeekTime_1", "monthlyCardNormal",
              "monthlyGemNotGet", "normalCardDayGet", "monopolyDataV2"})
            result[name] = all.at(name);
        result["monthlyCardNormal"].erase("purchases");  // their names are random
        for (const char* name : {"videoQBC", "gemQBC"})
            result[name] = all.at("afkData").at(name);
        result["checkDay"] = all.at("noobSevenDaysStruct").at("checkDay");
        // Just the items are compared, in the order of the mails.
        for (const MailConfig& mail : MailManager::Instance().data.mailDatas)
            result["mails"].push_back(ToJson(mail.items));
        return result;
    }

    TestGame game;

private:
    static PlayerDataStruct& Save() { return PlayerData::Instance().data; }
    void GoOn(double milliseconds) {
        game.PassTime(milliseconds);
        if (startsDaily) game.Restart();
        game.RunSeconds(1.0f);
    }

    const bool startsDaily;
};

/// What 31 days with a visit each make of a player who has everything and uses up each day's allowances.
Json RecordOfAMonth(bool startsDaily) {
    TestGame game;
    game.BeginPlaying();
    GivePlayerEverything();
    game.Restart();
    MonthlyCardSystem::BuyMonthlyCard(NormalCard);
    for (int day = 1; day <= 31; ++day) {
        game.PassTime(TestGame::Day);
        if (startsDaily) game.Restart();
        game.RunSeconds(1.0f);
        // Claiming on even days gives the record both claimed and missed days of the card.
        if (day % 2 == 0) MonthlyCardSystem::SendCardDayReward(NormalCard);
        UseUp();
    }
    Json record = ParseJson(PlayerData::Instance().ToText());
    record["mails"] = ToJson(MailManager::Instance().data);
    // Set to null instead of erased, so both records keep the same shape and the random contents
    // drop out of the comparison.
    for (const char* drawnByLot : {"/shopData/dailyOffersItems", "/dailyMission/dailyMissionStructs",
                                   "/timeLimitPack", "/history/lines", "/monthlyCardNormal/purchases"})
        record[Json::json_pointer(drawnByLot)] = nullptr;
    record["IAP_LogEventData"]["gameTime"] = nullptr;  // a start takes a moment
    return record;
}

}  // namespace

TEST(AGameThatStaysOpen, HasTheSameMonthAsOneThatIsStartedEachDay) {
    const Json open = RecordOfAMonth(false);
    // The first day and the 31 that follow.
    EXPECT_EQ(open.at("loginDayCount"), 32);
    // An empty patch means equal. When it isn't empty, the failure prints the paths that differ.
    EXPECT_EQ(Json::diff(RecordOfAMonth(true), open), Json::array());
}

TEST(AGameThatStaysOpen, HasTheSameDaysAsOneThatIsStartedOnEach) {
    // The temporary Visit ends with this expression, so one game is gone before the next begins.
    const auto resultOf = [](bool startsDaily) { return Visit(startsDaily).Result(); };
    const Json open = resultOf(false);
    // Sunday to Wednesday are four days, and the midnight in the battle counts once. The tickets
    // used up on Tuesday are back at 3 on Wednesday.
    EXPECT_EQ(open.at("loginDayCount"), 4);
    EXPECT_EQ(open.at("goldModeTicket"), 3);
    EXPECT_EQ(open.at("dungeonClearCount"), 0);
    EXPECT_EQ(Json::diff(resultOf(true), open), Json::array());
}

TEST(AGameThatStaysOpen, ShowsTheNewDayOnOpenPages) {
    TestGame game;
    game.BeginPlaying();
    PlayerData::Instance().SaveNow();
    game.Restart();
    MonthlyCardSystem::BuyMonthlyCard(NormalCard);
    GUIManager::Instance().ShowUI(UIName::MonthlyCardView);
    game.RunFrames(5);
    // Taken once and read again after the day has changed, so the open page has to update this
    // same button. Opening the page anew would hide a missing refresh.
    const Button& claim =
        GUIManager::Instance().GetUI(UIName::MonthlyCardView)->FindBelow("normal")->Get<Button>("claimBtn");
    const auto hasBadge = [] {
        return RedDotSystem::Instance().FindNode("Menu_MonthlyCardIconButton_Node")->redDotActive;
    };
    // Neither may be on: the day of the purchase has nothing to claim yet.
    EXPECT_FALSE(claim.IsInteractable() || hasBadge());
    game.PassTime(TestGame::Day);
    EXPECT_TRUE(claim.IsInteractable() && hasBadge());

    const Text& stamina = TopPanel::Find()->GetObject().FindBelow("powerNum")->Get<Text>();
    EXPECT_FALSE(stamina.GetText().ends_with("/30"));
    // With the day above, 31 days have passed since the purchase, which is beyond the card's end.
    game.PassTime(30 * TestGame::Day);
    EXPECT_TRUE(stamina.GetText().ends_with("/30")) << "the card has ended, and its higher limit with it";
}

TEST(AGameThatStaysOpen, OpensTheSecondDayOfTheSevenWithItsRewardForComing) {
    TestGame game;
    game.BeginPlaying();
    GivePlayerEverything();
    game.Restart();
    GUIManager::Instance().ShowUI(UIName::NoobSevenDaysView);
    game.RunFrames(5);
    // The page stays open over midnight, so the second day has to unlock without a start or a new
    // visit to the page.
    game.PassTime(TestGame::Day);
    Object& page = *GUIManager::Instance().GetUI(UIName::NoobSevenDaysView);
    page.Get<NoobSevenDaysViewMono>().OpenPage(2);
    EXPECT_TRUE(page.FindBelow("missonId:6")->GetChild("claimBtn").IsActive());
}

class ASeasonThatEndsInAnOpenGame : public testing::Test {
protected:
    static constexpr std::array BoardPages{UIName::MonopolyEvent, UIName::MonopolyDiceBuy,
                                           UIName::MonopolyControlDiceView};

    // The pages are opened after the restart, so they are on screen when a test moves the clock.
    // The 20 dice are a known amount that the change of season must leave alone.
    ASeasonThatEndsInAnOpenGame() {
        game.BeginPlaying();
        GivePlayerEverything();
        game.Restart();
        GetMonopolyPlayerData().diceCount = 20;
        for (const UIName page : BoardPages)
            GUIManager::Instance().ShowUI(page);
        game.RunFrames(5);
    }
    void PassDays(int count) {
        game.PassTime(count * TestGame::Day);
        game.RunSeconds(1.0f);
    }
    static int OpenPages() {
        return static_cast<int>(std::ranges::count_if(
            BoardPages, [](UIName page) { return UIManager::Instance().IsOpen(page); }));
    }
    // Tells whether the menu offers the event, which is separate from the pages that are already
    // open.
    static bool HasButton() {
        return GUIManager::Instance().GetUI(UIName::MenuView)->FindBelow("events")->IsActive();
    }

    TestGame game;
};

TEST_F(ASeasonThatEndsInAnOpenGame, LeadsIntoTheNext) {
    // The moves add up to days 28, 428 and 14, so the last one leads back into the first season.
    // The pages have to stay open and the dice untouched each time.
    for (const int days : {28, 400, -414}) {  // its end, and a clock that is wrong for a while
        PassDays(days);
        EXPECT_TRUE(BoardSeason::IsOpen() && BattlePassSystem::Instance().IsUnLockPass()) << days;
        EXPECT_EQ(OpenPages(), 3) << days;
        EXPECT_EQ(GetMonopolyPlayerData().diceCount, 20) << days;
    }
}

TEST_F(ASeasonThatEndsInAnOpenGame, TakesNoDiceWhileTheNextIsUnknown) {
    // Requests for settings now go where no answer comes. The address is shared by the whole
    // process, so the old one is kept to be put back.
    const std::string reached = std::exchange(RemoteSettingsClient::serviceAddress, "http://127.0.0.1:1/");
    PassDays(28);
    EXPECT_EQ(OpenPages(), 0);
    EXPECT_FALSE(HasButton());
    EXPECT_EQ(GetMonopolyPlayerData().diceCount, 20);
    // Restored in mid-test, as the second half needs an answer. The checks above are EXPECT, which
    // lets the test go on, so a failure there doesn't leave the wrong address to later tests.
    RemoteSettingsClient::serviceAddress = reached;
    // An hour is enough for the game to ask again, without a restart or a new day.
    game.PassTime(TestGame::Hour);
    game.RunSeconds(1.0f);
    EXPECT_TRUE(BoardSeason::IsOpen() && HasButton());
    EXPECT_EQ(GetMonopolyPlayerData().diceCount, 20);
}

TEST(AGameThatStaysOpen, TellsOfFreeGoodsThatCameBack) {
    TestGame game;
    game.BeginPlaying();
    PlayerData::Instance().SaveNow();
    game.Restart();
    PlayerDataStruct& save = PlayerData::Instance().data;
    save.missionProgress = 11206;
    save.readFunc.push_back(static_cast<int>(Feature::FlashSale));
    TimedGoods::Unlock();
    // A count of 99 is meant to exceed what can be bought, so these gifts give no badge until
    // their counts start over.
    for (auto& [period, gifts] : save.periodicGiftPackDic) {
        for (auto& [place, gift] : gifts.periodicGiftSignInDic)
            gift.purchaseCount = 99;
    }
    PlayerData::Instance().FlashSaleShopIncrease(TimedGoods::FreeSaleRow, 99);
    ShopData& shop = save.shopData;
    for (int* const left : {&shop.goldRealFreeCount, &shop.goldCardFreeCoutForDaily, &shop.gemFreeCount,
                            &shop.gemRealFreeCount, &shop.dailyOffersFreeCount, &shop.woodChestFreeCount})
        *left = 0;
    for (auto& [grade, keys] : save.chestKeyDict)
        keys = 0;
    // The save was edited directly, so the badges have to be worked out again before they can be
    // checked.
    RedDotSystem::Instance().UpdateAll();
    const auto badges = [] {
        std::string shown;
        // The order of the keys is the order in the expected text, and a space follows each one,
        // the last included.
        for (const char* key : {"Menu_FlashSale_Root", "Menu_PeriodicGift", "Store_Shop_Root"}) {
            if (RedDotSystem::Instance().FindNode(key)->redDotActive) shown += std::string(key) + " ";
        }
        return shown;
    };
    EXPECT_EQ(badges(), "");
    // Seven days take in a change of week as well as changes of day, whatever weekday the game
    // began on.
    game.PassTime(7 * TestGame::Day);
    game.RunSeconds(1.0f);
    EXPECT_EQ(badges(), "Menu_FlashSale_Root Menu_PeriodicGift Store_Shop_Root ");
}

TEST(AGameThatStaysOpen, TellsAReturningPlayerThatTheIdleStoreIsFull) {
    TestGame game;
    game.BeginPlaying();
    PlayerData::Instance().SaveNow();
    game.Restart();
    // Leaves the clock at 1:00, so that the 17 hours below end at 18:00 on the same day. No new
    // day can then be the cause of the badge.
    game.PassTime(15 * TestGame::Hour);  // the small hours
    PlayerDataStruct& save = PlayerData::Instance().data;
    save.readFunc.push_back(static_cast<int>(Feature::IdleRewards));
    // Starts the idle time now, so the store is empty and the badge is off at first.
    save.afkData.afkt = static_cast<std::int64_t>(TimerSvc::serverTime);
    RedDotSystem::Instance().UpdateAll();
    const RedDotTreeNode& badge = *RedDotSystem::Instance().FindNode("Menu_AFK_Root");
    EXPECT_FALSE(badge.redDotActive);
    // Moves the device's clock as if the game had been in the background. The Foreground event
    // then has to make the game notice the time that passed.
    DeviceClock::Turn(17 * TestGame::Hour);
    Input::Push({.kind = InputKind::Foreground});
    game.RunFrames(3);
    EXPECT_TRUE(badge.redDotActive);
}
