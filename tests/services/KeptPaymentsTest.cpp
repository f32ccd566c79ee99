#include "meta/shop/KeptPayments.h"

#include "core/remote/RemoteSettings.h"
#include "core/time/DeviceClock.h"
#include "meta/blessings/Blessings.h"
#include "meta/events/fund/GrowthFundSystem.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/heroes/roster/Heroes.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "online/mail/MailManager.h"
#include "services/localserver/LocalServer.h"
#include "tests/services/ServedPlayer.h"

namespace {

class KeptPaymentsOfAPlayer : public ServedPlayer {
protected:
    KeptPaymentsOfAPlayer() {
        RemoteSettingsData settings;
        settings.battlePassData.seasonDic[1] = {1, "2025-6-1", "2025-7-1"};
        AcceptRemoteConfig(settings);
        player->data.missionProgress = 11010;
        player->MatchDayData();
        BattlePassSystem::Instance().Init();
    }
    /// Lets the player go on from `kept`, in the place of the present game.
    bool GoOnFrom(const PlayerDataStruct& kept) {
        const PlayerDataStruct replaced = std::exchange(player->data, kept);
        return KeptPayments::TakeOver(replaced);
    }
    void TurnClock(double days) {
        DeviceClock::Turn(days * TestGame::Day);
        player.SetClock(DeviceClock::LocalMilliseconds());
        player->MatchDayData();
    }
    /// Returns the game after three days on which nothing was claimed, and goes back to its beginning.
    PlayerDataStruct PlayThreeDays(const PlayerDataStruct& begin) {
        player->data = begin;
        TurnClock(0.01);  // letters of another moment have other names
        for (int day = 0; day < 3; ++day) {
            TurnClock(1);
            MonthlyCardSystem::Instance().CheckNotGetMonthlyReward();
        }
        const PlayerDataStruct end = std::exchange(player->data, begin);
        TurnClock(-3);
        return end;
    }
    int CardDays() const { return MonthlyCardSystem::GetRemainDays(Card) + 1; }
    static void BuyCard() { ASSERT_TRUE(MonthlyCardSystem::BuyMonthlyCard(Card)); }

    static constexpr MonthlyCardType Card = MonthlyCardType::MonthlyCardSenior;
};

}  // namespace

TEST_F(KeptPaymentsOfAPlayer, BringWhatWasBoughtForGoodOnceAndUnclaimed) {
    const PlayerDataStruct before = player->data;
    HeroOrder::Grant(HeroOrder::Of(RoleType::MenInBlack));
    GrowthFundOrder::Grant(*GrowthFundOrder::Find(1, GrowthArgType::Arg03));
    VideoBuffPackOrder::Grant(VideoBuffPackOrder::Of(*Blessings::FindPack()));
    NewbiePackOrder::Grant(NewbiePackOrder::Of(0));
    BattlePassSystem::Instance().UnLockPayPass(PassType::High);
    const int levelsOfThePass = BattlePassSystem::Instance().Level();
    BuyCard();
    ASSERT_TRUE(NewbiePacks::Claim(0, 1));
    player->UnlockRole(RoleType::BombHamster);
    player->data.growthFundData.growthdata[1].gf3 = 2;

    EXPECT_TRUE(GoOnFrom(before));
    PlayerDataStruct& data = player->data;
    EXPECT_TRUE(player->IsUnlockRole(RoleType::MenInBlack));
    EXPECT_FALSE(player->IsUnlockRole(RoleType::BombHamster)) << "bought with gems of the replaced purse";
    EXPECT_TRUE(data.growthFundData.growthdata[1].gf3_pay);
    EXPECT_EQ(data.growthFundData.growthdata[1].gf3, 0);
    EXPECT_TRUE(data.isBuyVideoBuffPack);
    EXPECT_TRUE(NewbiePacks::IsNewDay(0));
    EXPECT_TRUE(BattlePassSystem::Instance().IsGoldPass());
    EXPECT_EQ(BattlePassSystem::Instance().Level(), levelsOfThePass);
    EXPECT_EQ(CardDays(), 30);
    EXPECT_EQ(data.gem, before.gem);

    const PlayerDataStruct kept = data;
    EXPECT_FALSE(GoOnFrom(kept)) << "nothing comes twice";
}

TEST_F(KeptPaymentsOfAPlayer, AddUpTheMonthlyCardsThatWerePaidForTwice) {
    player->data.monthlyCardSenior.daysFromcheckStartDay = static_cast<int>(player->data.lastDayTime) + 9;
    player->data.monthlyCardSenior.daysLeft = 9;  // bought before purchases had names
    BuyCard();
    const PlayerDataStruct common = player->data;
    BuyCard();
    const PlayerDataStruct phone = player->data;
    player->data = common;
    player->data.history.BeginLine(0);  // a tablet took the game over
    BuyCard();
    ASSERT_EQ(CardDays(), 70);
    EXPECT_TRUE(GoOnFrom(phone));
    EXPECT_EQ(CardDays(), 100);
    const PlayerDataStruct both = player->data;
    EXPECT_FALSE(GoOnFrom(both));
    player->data = common;
    EXPECT_FALSE(GoOnFrom(both)) << "all that it has was in the other one, too";
    EXPECT_EQ(CardDays(), 100);

    PlayerDataStruct nameless = both;
    nameless.monthlyCardSenior.purchases.clear();  // an older version has written it
    for (const auto& [kept, replaced] : {std::pair{nameless, both}, {both, nameless}}) {
        player->data = replaced;
        EXPECT_FALSE(GoOnFrom(kept));
        EXPECT_EQ(CardDays(), 100);
    }
}

TEST_F(KeptPaymentsOfAPlayer, BringTheLettersOfACardThatOnlyTheReplacedGameHad) {
    const PlayerDataStruct without = player->data;
    BuyCard();
    const PlayerDataStruct with = player->data;
    PlayerDataStruct phone = PlayThreeDays(with);
    ASSERT_EQ(phone.cardLetters.Size(), 2);
    for (auto& [id, letter] : phone.cardLetters)
        letter.isClaimed = true;
    for (const PlayerDataStruct& begin : {without, with}) {
        PlayerDataStruct tablet = PlayThreeDays(begin);
        for (int again = 0; again < 2; ++again) {
            player->data = phone;
            GoOnFrom(tablet);
            tablet = player->data;
            EXPECT_EQ(tablet.cardLetters.Size(), 2);
            for (const auto& [id, letter] : tablet.cardLetters)
                EXPECT_FALSE(letter.isClaimed) << "its gems are gone with the phone's purse";
        }
    }
    player->data = phone;
    TurnClock(60);
    GoOnFrom(without);
    EXPECT_EQ(player->data.cardLetters.Size(), 2) << "the clock may be ahead for a moment";
}

TEST_F(KeptPaymentsOfAPlayer, BringEachCardsGemsOfADayOnce) {
    const auto gemsInTheBox = [this](const PlayerDataStruct& game) {
        player->data = game;
        MonthlyCardSystem::Instance().CheckNotGetMonthlyReward();
        int gems = 0;
        for (const MailConfig& letter : MailManager::Instance().data.mailDatas)
            gems += letter.items.at(0).rdValue;
        return gems;
    };
    BuyCard();
    const PlayerDataStruct tablet = PlayThreeDays(player->data);
    ASSERT_TRUE(MonthlyCardSystem::BuyMonthlyCard(MonthlyCardType::MonthlyCardNormal));
    const PlayerDataStruct phone = PlayThreeDays(player->data);
    TurnClock(3);
    const int owed = gemsInTheBox(phone);
    ASSERT_GT(owed, gemsInTheBox(tablet));
    for (const auto& [kept, replaced] : {std::pair{tablet, phone}, {phone, tablet}}) {
        gemsInTheBox(replaced);
        GoOnFrom(kept);
        EXPECT_EQ(gemsInTheBox(player->data), owed);
    }
}

TEST_F(KeptPaymentsOfAPlayer, BringNoGemsOfACardForDaysBeforeItWasBought) {
    ASSERT_TRUE(MonthlyCardSystem::BuyMonthlyCard(MonthlyCardType::MonthlyCardNormal));
    const PlayerDataStruct common = player->data;
    PlayerDataStruct tablet = PlayThreeDays(common);
    player->data = PlayThreeDays(common);
    TurnClock(3);
    BuyCard();
    for (PlayerDataStruct* const game : {&tablet, &player->data})  // renewed when a day brought more
        game->monthlyCardNormal._monthlyCardBonusValue.dailyGemCount += 30;
    GoOnFrom(tablet);
    EXPECT_EQ(player->data.cardLetters, tablet.cardLetters);
}

TEST_F(KeptPaymentsOfAPlayer, BringTheLastDayThatALostPhoneWasPaidForOnce) {
    MonthlyCardSystem& cards = MonthlyCardSystem::Instance();
    const PlayerDataStruct without = player->data;
    BuyCard();
    TurnClock(1);
    cards.CheckNotGetMonthlyReward();
    const PlayerDataStruct lost = player->data;
    TurnClock(1);
    cards.CheckNotGetMonthlyReward();
    const PlayerDataStruct found = player->data;  // it has written a letter for that day meanwhile
    TurnClock(0.01);                              // letters of another moment have other names
    for (const bool isTabletOpened : {true, false}) {
        PlayerDataStruct tablet = without;
        for (const PlayerDataStruct& phone : {lost, found}) {
            player->data = phone;
            GoOnFrom(tablet);
            tablet = player->data;
            player->MatchDayData();
            cards.CheckNotGetMonthlyReward();
            EXPECT_EQ(player->data.cardLetters.Size(), 1) << isTabletOpened;
            if (isTabletOpened) tablet = player->data;
        }
    }
}

TEST_F(KeptPaymentsOfAPlayer, LeaveNoCardWithFewerDaysThanEitherGameHad) {
    BuyCard();
    PlayerDataStruct one = player->data;
    BuyCard();
    BuyCard();
    PlayerDataStruct all = player->data;
    std::ranges::rotate(all.monthlyCardSenior.purchases, all.monthlyCardSenior.purchases.begin() + 1);
    for (PlayerDataStruct* const game : {&one, &all}) {  // twenty days later
        game->monthlyCardSenior.daysFromcheckStartDay -= 20;
        if (game->monthlyCardSenior.daysLeft >= 0) game->monthlyCardSenior.daysLeft -= 20;
    }
    player->data = all;
    ASSERT_EQ(CardDays(), 70);
    EXPECT_TRUE(GoOnFrom(one));
    EXPECT_EQ(CardDays(), 70);
}

TEST_F(KeptPaymentsOfAPlayer, KeepCardAndPassWhileTheClockIsWrong) {
    RemoteSettingsClient::serviceAddress =
        LocalServer::Address;  // which counts the seasons from the first day
    const PlayerDataStruct without = player->data;
    BuyCard();
    BattlePassSystem::Instance().UnLockPayPass(PassType::Normal);
    const PlayerDataStruct with = player->data;
    for (const double wrong : {365.0, 7.0, -16.0}) {
        for (const bool isBoughtHere : {true, false}) {
            player->data = isBoughtHere ? with : without;
            TurnClock(wrong);
            const PlayerDataStruct here = player->data;
            player->data = isBoughtHere ? here : with;
            GoOnFrom(isBoughtHere ? without : here);
            player->MatchDayData();
            TurnClock(-wrong);
            EXPECT_GE(CardDays(), 28) << wrong << isBoughtHere;  // the wrong date may pay in both games
            EXPECT_TRUE(player->data.battlePassData.passData[1].isPayPass) << wrong << isBoughtHere;
        }
    }
    RemoteSettingsClient::serviceAddress.clear();
}

TEST_F(KeptPaymentsOfAPlayer, BringThePassBetweenGamesThatKnowDifferentClocks) {
    RemoteSettingsClient::serviceAddress = LocalServer::Address;
    const PlayerDataStruct right = player->data;
    TurnClock(-15);
    const PlayerDataStruct behind = player->data;
    TurnClock(35);
    for (auto [kept, replaced] : {std::pair{right, behind}, {behind, right}}) {
        replaced.battlePassData.passData[1].isPayPass = true;
        player->data = replaced;
        EXPECT_TRUE(GoOnFrom(kept));
        EXPECT_TRUE(player->data.battlePassData.passData[1].isPayPass);
    }
    RemoteSettingsClient::serviceAddress.clear();
}

TEST_F(KeptPaymentsOfAPlayer, BringThePassBetweenGamesThatHaveBegunInDifferentSeasons) {
    RemoteSettingsClient::serviceAddress = LocalServer::Address;
    const BattlePassSystem& pass = BattlePassSystem::Instance();
    const PlayerDataStruct young = player->data;
    PlayerDataStruct old = young;
    old.firstDay -= 60;
    ASSERT_NE(pass.RunningSeasonOf(old), pass.RunningSeasonOf(young));
    for (auto [kept, replaced] : {std::pair{young, old}, {old, young}}) {
        replaced.battlePassData.passData[pass.RunningSeasonOf(replaced)].isPayPass = true;
        player->data = replaced;
        EXPECT_TRUE(GoOnFrom(kept));
        EXPECT_TRUE(player->data.battlePassData.passData[pass.RunningSeasonOf(player->data)].isPayPass);
    }
    RemoteSettingsClient::serviceAddress.clear();
}
