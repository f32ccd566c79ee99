#include "meta/shop/KeptPayments.h"

#include <random>

#include "core/remote/RemoteSettings.h"
#include "core/time/DeviceClock.h"
#include "meta/blessings/Blessings.h"
#include "meta/events/fund/GrowthFundSystem.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/heroes/roster/Heroes.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "online/mail/MailActions.h"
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

TEST_F(KeptPaymentsOfAPlayer, GiveEachPurseAllDaysOfAllCardsOnceHoweverTheGamesAreMixed) {
    MonthlyCardSystem& cards = MonthlyCardSystem::Instance();
    const PlayerDataStruct begin = player->data;
    constexpr int days = 28;  // a letter would be too old after thirty
    constexpr std::array wrongClocks{-40, -8, 8, 365};
    for (unsigned life = 0; life < 100; ++life) {
        std::mt19937 chance(life);
        int bought = 0;  // in gems
        const auto act = [&] {
            const MonthlyCardType type = MonthlyCardSystem::Types.at(chance() % 2);
            const MonthlyCardRow& row = MonthlyCardSystem::RowOf(type);
            switch (chance() % 20) {
                case 0:
                    MonthlyCardSystem::BuyMonthlyCard(type);
                    player->data.gem -= row.buyTimeGemCount;
                    bought += MonthlyCardSystem::monthlyCardDays * row.dailyGemCount;
                    break;
                case 1:
                    MonthlyCardSystem::SendCardDayReward(type);
                    break;
                case 2:
                    MailActions::ClaimAll();
                    break;
                case 3:
                    for (const int turn : {-8, 8}) {  // in a battle, where no day begins
                        DeviceClock::Turn(turn * TestGame::Day);
                        player.SetClock(DeviceClock::LocalMilliseconds());
                        player->FollowClock();
                    }
                    break;
            }
        };
        const auto play = [&](PlayerDataStruct& game, int wrong) {
            player->data = game;
            TurnClock(wrong);
            cards.CheckNotGetMonthlyReward();
            act();
            act();
            game = player->data;
            TurnClock(-wrong);
        };
        const auto keep = [&](PlayerDataStruct& kept, const PlayerDataStruct& replaced) {
            player->data = replaced;
            GoOnFrom(kept);
            cards.CheckTodayMonthlyCard();
            kept = player->data;
        };
        std::array<PlayerDataStruct, 3> games;
        for (PlayerDataStruct& game : games) {
            game = begin;
            game.history.BeginLine(0);
        }
        for (int day = 0; day < days; ++day) {
            TurnClock(1);
            for (PlayerDataStruct& game : games)
                play(game, day < days - 1 && chance() % 5 == 0 ? wrongClocks.at(chance() % 4) : 0);
            std::ranges::shuffle(games, chance);
            if (chance() % 4 == 0) keep(games[0], games[1]);
        }
        for (PlayerDataStruct& game : games) {
            for (const PlayerDataStruct& other : games)
                keep(game, other);
            TurnClock(0.001);  // letters of another moment have other names
            player->data = game;
            cards.CheckNotGetMonthlyReward();
            MailActions::ClaimAll();
            std::int64_t gems = player->data.gem - begin.gem;
            for (const MonthlyCardType type : MonthlyCardSystem::Types) {
                const int left =
                    MonthlyCardSystem::GetRemainDays(type) + MonthlyCardSystem::IsClaimable(type);
                gems += std::max(left, 0) * MonthlyCardSystem::RowOf(type).dailyGemCount;
            }
            EXPECT_EQ(gems, bought) << life;
        }
        TurnClock(-days - 0.003);
    }
}

TEST_F(KeptPaymentsOfAPlayer, LoseOnlyTheDaysOfACardOnWhichNeitherGameWasOpened) {
    const PlayerDataStruct without = player->data;
    BuyCard();
    const PlayerDataStruct tablet = player->data;
    TurnClock(2);
    MonthlyCardSystem::Instance().CheckNotGetMonthlyReward();
    const PlayerDataStruct phone = player->data;
    player->data = without;
    TurnClock(1);
    const PlayerDataStruct other = player->data;
    TurnClock(1);
    GoOnFrom(without);
    const PlayerDataStruct third = player->data;  // knows when the other one was opened
    player->data = without;
    TurnClock(-40);
    TurnClock(40);
    const PlayerDataStruct turned = player->data;  // doesn't know when it was opened
    struct Case {
        const PlayerDataStruct &kept, &replaced;
        int days;  // that come by letter
    };
    for (const Case& games :
         {Case{tablet, phone, 1}, Case{phone, tablet, 1}, Case{tablet, without, 0}, Case{tablet, third, 1},
          Case{tablet, turned, 3}, Case{without, phone, 2}, Case{other, phone, 3}, Case{phone, other, 2}}) {
        player->data = games.replaced;
        GoOnFrom(games.kept);
        player->MatchDayData();
        MonthlyCardSystem::Instance().CheckNotGetMonthlyReward();
        int gems = 0;
        for (const auto& [mail, letter] : player->data.cardLetters)
            gems += letter.rewards.front().rdValue;
        EXPECT_EQ(gems, games.days * MonthlyCardSystem::RowOf(Card).dailyGemCount);
        EXPECT_TRUE(MonthlyCardSystem::IsClaimable(Card));
        EXPECT_EQ(CardDays(), 26);
    }
}

TEST_F(KeptPaymentsOfAPlayer, LoseNoDayOfACardToAClockThatIsAheadForAMoment) {
    const PlayerDataStruct without = player->data;
    BuyCard();
    const PlayerDataStruct with = player->data;
    struct Case {
        const PlayerDataStruct& kept;
        bool buysAnother;
    };
    for (const Case& game : {Case{with, false}, Case{without, false}, Case{with, true}}) {
        player->data = with;
        DeviceClock::Turn(40 * TestGame::Day);
        player.SetClock(DeviceClock::LocalMilliseconds());  // no day begins in a battle
        GoOnFrom(game.kept);
        EXPECT_FALSE(MonthlyCardSystem::IsClaimable(Card)) << "it has been claimed, or comes by letter";
        if (game.buysAnother) BuyCard();
        TurnClock(-39);
        EXPECT_TRUE(MonthlyCardSystem::IsClaimable(Card));
        EXPECT_EQ(CardDays(), game.buysAnother ? 59 : 29);
        TurnClock(-1);
    }
}

TEST_F(KeptPaymentsOfAPlayer, LoseNoDayOfTheirCardsToAClockThatIsBehind) {
    PlayerDataStruct other = player->data;
    BuyCard();
    std::swap(player->data, other);
    player->data.history.BeginLine(0);
    BuyCard();
    TurnClock(-40);
    GoOnFrom(other);
    TurnClock(41);
    EXPECT_EQ(CardDays(), 58) << "today included; the first day and the wrong date have paid";
}

TEST_F(KeptPaymentsOfAPlayer, BringAMonthOfACardAtMostAndNoMoreThanWasBought) {
    const PlayerDataStruct without = player->data;
    const auto playCard = [&](int firstDay, int months) {
        PlayerDataStruct game = without;
        for (int month = 0; month < months; ++month)
            game.monthlyCardSenior.purchases.push_back(std::to_string(month));
        game.monthlyCardSenior._monthlyCardBonusValue.dailyGemCount = 1;
        for (int day = 0; day < months * MonthlyCard::DaysOfAPurchase; ++day)
            game.monthlyCardSenior.days[static_cast<int>(without.lastDayTime) + firstDay + day] = true;
        return game;
    };
    player->data = playCard(-400, 12);
    EXPECT_TRUE(GoOnFrom(without));
    ASSERT_EQ(player->data.monthlyGemNotGet.Size(), 1);
    EXPECT_EQ(player->data.monthlyGemNotGet.begin()->second.front().rdValue, 30);
    player->data = playCard(-90, 1);
    EXPECT_FALSE(GoOnFrom(playCard(-60, 1))) << "two copies of one card have paid on different days";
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
