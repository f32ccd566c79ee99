#include <gtest/gtest.h>
#include <chrono>

#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "data/rewards/ShowRewardData.h"
#include "data/save/PlayerData.h"
#include "data/save/PlayerDataStruct.h"
#include "data/tables/DataManager.h"
#include "data/tables/GuideSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/PackSheets.h"
#include "data/tables/ShopSheets.h"
#include "meta/shop/gifts/TimedGoods.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "meta/shop/offers/PushedOffers.h"
#include "meta/shop/piggy/PiggyBank.h"
#include "meta/shop/window/ShopRules.h"
#include "online/mail/MailActions.h"
#include "online/mail/MailManager.h"
#include "tests/TestGame.h"
#include "tests/TestServices.h"
#include "ui/badges/RedDotRoot.h"

using namespace std::chrono_literals;

namespace {

class ShopDeals : public testing::Test {
protected:
    ShopDeals() {
        game.BeginPlaying();
        PlayerData::Instance().MatchDayData();
        save.missionProgress = 11110;
        RedDotRoot::Instance().Init();
        CurrentScene().Create("DailyTimer").Add<DailyTimer>();
        ShopRules::Renew();
    }

    TestGame game;
    TestServices services;
    PlayerDataStruct& save = PlayerData::Instance().data;
};

TEST_F(ShopDeals, AnOfferIsSoldOnceADayAndOnlyAsItWasShown) {
    const int rowId = ShopRules::FreeOfferRow + 1;
    const ShowRewardData shown = save.shopData.dailyOffersItems.at(1);
    save.gold = 10'000;
    EXPECT_FALSE(ShopRules::TakeOffer(rowId, {shown.rewardType, shown.rdKey, shown.rdValue + 1}));
    EXPECT_TRUE(ShopRules::TakeOffer(rowId, shown));
    EXPECT_FALSE(ShopRules::TakeOffer(rowId, shown));
    EXPECT_EQ(save.gold, 9'200);

    game.PassTime(13.9 * TestGame::Hour);
    EXPECT_FALSE(ShopRules::Renew());
    game.PassTime(0.2 * TestGame::Hour);
    EXPECT_TRUE(ShopRules::Renew());
    EXPECT_FALSE(ShopRules::IsOfferTaken(rowId));
    EXPECT_EQ(save.shopData.dailyOffersItems.size(), 6U);
}

TEST_F(ShopDeals, AFreeCrateComesBackADayAfterItsUse) {
    constexpr int crate = ShopRules::WoodenCrateRow;
    ASSERT_TRUE(ShopRules::OpenCrate(crate, false));
    game.PassTime(60'000.0);
    EXPECT_EQ(std::chrono::round<std::chrono::minutes>(ShopRules::TimeToFreeCrate(crate)), 23h + 59min);
    game.PassTime(23.0 * TestGame::Hour);
    ShopRules::Renew();
    EXPECT_FALSE(ShopRules::OpenCrate(crate, false));
    game.PassTime(TestGame::Hour);
    ShopRules::Renew();
    EXPECT_TRUE(ShopRules::OpenCrate(crate, false));
}

TEST_F(ShopDeals, ClaimingOneMonthlyCardKeepsTheOthersRewardOnRecord) {
    const auto [normal, senior] = MonthlyCardSystem::Types;
    MonthlyCardSystem::BuyMonthlyCard(normal);
    EXPECT_EQ(MonthlyCardSystem::GetRemainDays(normal), 29);
    MonthlyCardSystem::BuyMonthlyCard(normal);
    EXPECT_EQ(MonthlyCardSystem::GetRemainDays(normal), 59);
    MonthlyCardSystem::BuyMonthlyCard(senior);

    game.PassTime(TestGame::Day);
    PlayerData::Instance().MatchDayData();
    MonthlyCardSystem::Instance().CheckTodayMonthlyCard();
    EXPECT_TRUE(MonthlyCardSystem::SendCardDayReward(normal));
    EXPECT_FALSE(MonthlyCardSystem::SendCardDayReward(normal));
    ASSERT_EQ(save.monthlyGemNotGet.Size(), 1U);
    for (const auto& [day, rewards] : save.monthlyGemNotGet)
        EXPECT_EQ(rewards.at(0).rdValue, MonthlyCardSystem::RowOf(senior).dailyGemCount);
    EXPECT_TRUE(MonthlyCardSystem::SendCardDayReward(senior));
    EXPECT_TRUE(save.monthlyGemNotGet.IsEmpty());
}

TEST_F(ShopDeals, AMonthlyCardsLettersGoWithTheGameAndPayOnceInIt) {
    MonthlyCardSystem& cards = MonthlyCardSystem::Instance();
    const PlayerDataStruct somebodyElse = save;
    MonthlyCardSystem::BuyMonthlyCard(MonthlyCardType::MonthlyCardNormal);
    for (int day = 0; day < 2; ++day) {
        game.PassTime(TestGame::Day);
        PlayerData::Instance().MatchDayData();
        cards.CheckNotGetMonthlyReward();
        cards.CheckTodayMonthlyCard();
    }
    const PlayerDataStruct copy = save;
    const auto claimIn = [&](const PlayerDataStruct& taken) {
        save = taken;
        cards.CheckNotGetMonthlyReward();
        return MailActions::ClaimAll().isDone;
    };
    EXPECT_TRUE(claimIn(copy));
    const PlayerDataStruct claimed = save;
    EXPECT_FALSE(claimIn(claimed));
    EXPECT_FALSE(claimIn(somebodyElse));
    MailManager::Instance().data = {};  // a new phone
    EXPECT_FALSE(claimIn(claimed));
    EXPECT_TRUE(claimIn(copy)) << "the gems of the first claim are gone with their purse";
}

TEST_F(ShopDeals, AMonthlyCardsLetterTakesNoOtherOnesPlace) {
    constexpr int ahead = 30'000;  // the clock was turned to that date twice
    for (const std::size_t letters : {1, 2}) {
        save.monthlyGemNotGet[ahead] = MonthlyCardSystem::GemsAndTickets(50, 0);
        MonthlyCardSystem::Instance().CheckNotGetMonthlyReward();
        EXPECT_EQ(save.cardLetters.Size(), letters);
    }
}

TEST_F(ShopDeals, AMonthlyCardsLetterIsPaidBesidesOtherMailsOfItsMoment) {
    constexpr int ahead = 30'000;  // the clock was turned to that date, whose midnight then names the letter
    MailManager& box = MailManager::Instance();
    MailConfig video, gift;
    video.id = std::to_string(Tools::GetTimestamp());
    video.isVideo = true;
    gift.id = std::to_string(ahead * std::int64_t{86'400'000});
    gift.items = MonthlyCardSystem::GemsAndTickets(5, 0);
    box.SendMail(video);
    box.SendMail(gift);
    save.monthlyGemNotGet[0] = MonthlyCardSystem::GemsAndTickets(50, 0);
    save.monthlyGemNotGet[ahead] = MonthlyCardSystem::GemsAndTickets(500, 0);
    MonthlyCardSystem::Instance().CheckNotGetMonthlyReward();
    game.PassTime(TestGame::Hour);
    box.MatchMailDataTime();  // the video has run out
    EXPECT_EQ(MailActions::ClaimAll().rewards, MonthlyCardSystem::GemsAndTickets(555, 0));
}

TEST_F(ShopDeals, AMonthlyCardsLettersWaitForAMonthWhicheverWayTheClockIsTurned) {
    MailManager& box = MailManager::Instance();
    const auto play = [&](int days) {
        game.PassTime(days * TestGame::Day);
        PlayerData::Instance().MatchDayData();
        box.MatchMailDataTime();
        MonthlyCardSystem::Instance().CheckNotGetMonthlyReward();
        return std::ranges::count_if(box.data.mailDatas, &MailConfig::IsListed);
    };
    for (const int wrong : {365, -365}) {
        for (int month = 0; month < 3; ++month)
            MonthlyCardSystem::BuyMonthlyCard(MonthlyCardType::MonthlyCardNormal);
        play(1);
        const auto waiting = play(wrong);
        EXPECT_GT(waiting, 0);
        EXPECT_GE(play(1 - wrong), waiting);
        for (int day = 0; day < 60; ++day)
            play(1);
        EXPECT_LT(play(1), 45);
        save.cardLetters.Clear();
    }
}

TEST_F(ShopDeals, ANewcomerPackGivesOneDayAtATime) {
    EXPECT_FALSE(NewbiePacks::Claim(5, 1));
    NewbiePackOrder::Grant(NewbiePackOrder::Of(7));
    for (const int day : {1, 2, 3}) {
        EXPECT_TRUE(NewbiePacks::Claim(5, day));
        EXPECT_FALSE(NewbiePacks::Claim(5, day + 1));
        game.PassTime(TestGame::Day);
    }
    EXPECT_FALSE(NewbiePacks::Claim(5, 4));
    EXPECT_FALSE(NewbiePacks::IsBought(0));
}

TEST_F(ShopDeals, AWholeTierOfNewcomerPacksIsOfferedWhileItSavesMoney) {
    for (int tier = 0; tier < 3; ++tier) {
        const int first = tier * NewbiePacks::RowsPerTier;
        EXPECT_TRUE(NewbiePacks::IsTierCheaper(tier)) << tier;
        for (const int pack : {first, first + 1})
            NewbiePackOrder::Grant(NewbiePackOrder::Of(pack));
        EXPECT_FALSE(NewbiePacks::IsTierCheaper(tier)) << tier;
    }
}

TEST_F(ShopDeals, WhoHasAHeroIsntOfferedThePackThatBringsThem) {
    const int agents = NewbiePacks::FindPackWith(RoleType::MenInBlack).value();
    const int tier = agents / NewbiePacks::RowsPerTier;
    EXPECT_TRUE(NewbiePacks::IsForSale(agents));
    PlayerData::Instance().UnlockRole(RoleType::MenInBlack);
    EXPECT_FALSE(NewbiePacks::IsForSale(agents) || NewbiePacks::IsTierCheaper(tier));
    const int first = tier * NewbiePacks::RowsPerTier;
    for (const int pack : {first, first + 1})
        NewbiePackOrder::Grant(NewbiePackOrder::Of(pack));
    for (const int day : {1, 2, 3}) {
        EXPECT_FALSE(NewbiePacks::IsFinished(tier));
        EXPECT_TRUE(NewbiePacks::Claim(first, day) && NewbiePacks::Claim(first + 1, day));
        game.PassTime(TestGame::Day);
    }
    EXPECT_TRUE(NewbiePacks::IsFinished(tier)) << "nothing of it is left to buy or to claim";
}

TEST_F(ShopDeals, ALostBattleFillsThePiggyBankAndRemindsOfARunningOffer) {
    const auto& queue = DailyTimer::FindInstance()->PushItems();
    save.piggyBankCount = 550;
    PiggyBank::AddPiggyCout(false);
    EXPECT_EQ(save.piggyBankCount, 600);
    EXPECT_EQ(queue.size(), 1U);
    JudgeGeneratePack(11110, false, false, 0);
    EXPECT_EQ(queue.size(), 1U) << "a defeat is no occasion for a new one";
    PlayerData::Instance().AddTLPack(14002);
    JudgeGeneratePack(11110, false, false, 0);
    EXPECT_EQ(queue.size(), 2U);
}

/// Plays the campaign as a player does who tries every lent trap, and loses each level once.
TEST_F(ShopDeals, ABattleBringsOneNewOfferAtMost) {
    const DataManager& tables = DataManager::Instance();
    DailyTimer& offers = *DailyTimer::FindInstance();
    save.piggyBankCount = 0;
    save.missionProgress = -1;
    const auto countNew = [&](const Levels& level, bool isWin) {
        save.timeLimitPack = {};
        save.cardAssistPacks = {};
        offers.ClearPushItems();
        std::size_t pages = 0;
        if (isWin) {
            PiggyBank::AddPiggyCout(true);
            save.missionProgress = level.id;
            pages = offers.PushItems().size();
            for (const Feature tier : NewbiePacks::TierFeatures)
                pages += tables.GetData<Function>(static_cast<int>(tier))->need == level.id;
        }
        JudgeGeneratePack(level.id, isWin, isWin, isWin ? 2 : 0);
        return pages + save.timeLimitPack.Size() + save.cardAssistPacks.Size();
    };
    std::size_t all = 0;
    for (const Levels& level : tables.GetRowDataList<Levels>()) {
        if (level.LevelDifficulty != 1) break;
        auto& tried = GameManager::Instance().tryTrapDatas = {};
        for (const int trap : level.trialTrap)
            tried.push_back({tables.GetTrapTypeById(trap), 1, 0});
        EXPECT_LE(countNew(level, false), 1U) << level.id;
        const std::size_t afterWin = countNew(level, true);
        EXPECT_LE(afterWin, 1U) << level.id;
        all += afterWin;
    }
    EXPECT_GT(all, 5U);
}

TEST_F(ShopDeals, APaymentWhoseOrderIsLostStillBringsItsGems) {
    std::vector<std::pair<std::string, int>> products = {{"diamond_60", 240},        {"diamond_60", 120},
                                                         {"diamond_7000", 28'800},   {"goldenpig_prime", 800},
                                                         {"monthlycard_prime", 920}, {"role_scientist", 350},
                                                         {"mainpushpack", 150}};
    for (const TimeShop& row : DataManager::Instance().GetRowDataList<TimeShop>()) {
        const ShowRewardData last = TimedGoods::RewardsOf(row).back();
        if (!row.paymentID.empty() && last.rewardType == ShowRewardType::Gem)
            products.emplace_back(row.paymentID, last.rdValue);
    }
    for (const auto& [product, gems] : products) {
        const std::optional<PaidOrder> order = FindOrderByProduct(product);
        ASSERT_TRUE(order) << product;
        save.gem = 0;
        FindOrderKind(order->kind)->Grant(*order);
        EXPECT_EQ(save.gem, gems) << product;
    }
    for (const std::string_view kind : {"NewbiePackOrder", "HeroOrder"}) {  // one product pays for both
        const PaidOrder order = FindOrderByProduct("maninblack").value();
        EXPECT_EQ(order.kind, kind);
        FindOrderKind(order.kind)->Grant(order);
        EXPECT_TRUE(NewbiePacks::IsBought(2));
    }
}

}  // namespace
