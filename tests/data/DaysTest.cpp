#include <gtest/gtest.h>

#include <chrono>
#include <numeric>

#include "core/time/DailyTimer.h"
#include "meta/events/signin/SignInCalendar.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "meta/shop/window/ShopRules.h"
#include "tests/TestPlayer.h"

namespace {

constexpr auto NormalCard = MonthlyCardType::MonthlyCardNormal;

using Dates = std::vector<int>;

Dates Range(int first, int last) {
    Dates dates(static_cast<std::size_t>(last - first + 1));
    std::iota(dates.begin(), dates.end(), first);
    return dates;
}

/// The game is started with the clock on that date, counted from the first start.
void StartOn(int date, TestPlayer& player) {
    player.SetClock(TestGame::Start + date * TestGame::Day);
    player->MatchDayData();
}

/// Uses up the dungeon tickets on each date, and gives those dates that brought new ones.
Dates DatesWithTickets(TestPlayer& player, const Dates& dates) {
    Dates paid;
    for (const int date : dates) {
        StartOn(date, player);
        if (std::exchange(player->data.goldModeTicket, 0) > 0) paid.push_back(date);
    }
    return paid;
}

}  // namespace

TEST(Days, ADateBeginsOnceWhicheverWayTheClockIsTurned) {
    struct Case {
        const char* what;
        Dates dates, paid;
    };
    for (const auto& [what, dates, paid] :
         {Case{"days away", {0, 1, 5, 5}, {0, 1, 5}},
          Case{"a journey to the west", {0, 1, 0, 1, 2}, {0, 1, 2}},
          Case{"a year ahead once", {0, 365, 1, 1, 2, 3, 365, 366}, {0, 365, 2, 3, 366}},
          Case{"to and fro", {0, 3, 0, 3, 0, 1, 2, 3, 4}, {0, 3, 1, 2, 4}}}) {
        TestPlayer player;
        EXPECT_EQ(DatesWithTickets(player, dates), paid) << what;
        EXPECT_EQ(player->data.loginDayCount, std::ssize(paid)) << what;
    }
}

TEST(Days, AMonthlyCardPaysEachDateOnceAndNoMoreDaysThanWereBought) {
    struct Case {
        const char* what;
        Dates before;
        std::vector<Dates> after;
        int paid;  // beside the day on which it was bought
    };
    for (const auto& [what, before, after, paid] :
         {Case{"an honest clock", {0}, {Range(1, 60)}, 29},
          Case{"a year ahead once", {0}, {{1, 2, 365}, Range(3, 60)}, 29},
          Case{"some days ahead near its end", {0}, {Range(1, 27), {30}, Range(28, 60)}, 29},
          Case{"some days ahead before it was bought", {0, 3, 0}, {Range(1, 60)}, 30},
          Case{"years behind once", {0}, {{1, 2, -2000}, Range(3, 60)}, 29},
          Case{"bought a year ahead", {0, 365}, {Range(1, 60)}, 29},
          Case{"bought while the clock was behind", {0, -10}, {Range(1, 60)}, 30},
          Case{"bought on a day that counts as claimed", {365, 0}, {Range(1, 60)}, 30},
          Case{"lived through again", {0}, {Range(1, 20), Range(1, 10), Range(-50, -1), Range(1, 60)}, 29},
          Case{"lived through again when it is long over", {0}, {Range(1, 99), Range(1, 30)}, 29}}) {
        TestPlayer player;
        for (const int date : before)
            StartOn(date, player);
        MonthlyCardSystem::BuyMonthlyCard(NormalCard);
        int claimed = 0;
        for (const Dates& dates : after) {
            for (const int date : dates) {
                StartOn(date, player);
                claimed += MonthlyCardSystem::SendCardDayReward(NormalCard).isDone;
            }
        }
        EXPECT_EQ(claimed, paid) << what;
        EXPECT_FALSE(MonthlyCardSystem::IsUnlock(NormalCard)) << what;
    }
}

TEST(Days, AMonthlyCardOfAnOlderSaveKeepsItsDays) {
    struct Case {
        std::string lastDay, purchases;
    };
    for (const Case& save : {Case{"20256", "[]"}, Case{"20256", R"(["a","b"])"}, Case{"null", "[]"}}) {
        TestPlayer player(R"({"level":2,"loginDayCount":9,"lastDayTime":)" + save.lastDay +
                          R"(,"monthlyCardNormal":{"daysFromcheckStartDay":20290,
                          "_monthlyCardBonusValue":{"dailyGemCount":50},"purchases":)" +
                          save.purchases + "}}");
        StartOn(0, player);
        player.Restart();
        EXPECT_EQ(MonthlyCardSystem::GetRemainDays(NormalCard), 33);
        StartOn(30, player);
        EXPECT_EQ(MonthlyCardSystem::GetRemainDays(NormalCard), 3);
        StartOn(34, player);
        player.Restart();
        EXPECT_FALSE(MonthlyCardSystem::IsUnlock(NormalCard));
    }
}

TEST(Days, AMonthlyCardOfAnOlderSaveGoesOnWhenItWasSavedWithAWrongClock) {
    struct Case {
        std::string days;
        int left;
    };
    for (const Case& save : {Case{R"("lastDayTime":20620,"settledDays":[20254,20255,20620])", 29},
                             Case{R"("lastDayTime":20217,"settledDays":[20217,20256,20257])", 28}}) {
        TestPlayer player(R"({"level":2,)" + save.days +
                          R"(,"monthlyCardNormal":{"daysFromcheckStartDay":20284,"purchases":["a"]}})");
        StartOn(0, player);
        EXPECT_EQ(MonthlyCardSystem::GetRemainDays(NormalCard), save.left) << save.days;
    }
}

TEST(Days, WhatCountsFromADateAheadCountsFromTheRightOneAgain) {
    TestPlayer player;
    const auto signIn = [] { return SignInCalendar::Claim(SignInCalendar::SignInDay()).isDone; };
    for (const int wrong : {365, -2000}) {
        StartOn(10, player);
        EXPECT_TRUE(signIn());
        player->ClearDailyMission();
        player->data.dailyMission.weekScore = 50;
        StartOn(wrong, player);
        EXPECT_EQ(signIn(), wrong > 0);
        ShopRules::Renew();
        StartOn(10, player);
        EXPECT_FALSE(signIn()) << "each date pays once";
        EXPECT_EQ(player->data.dailyMission.weekScore, 50);
        EXPECT_LE(ShopRules::TimeToRenewal(), std::chrono::hours(24));
        StartOn(11, player);
        EXPECT_TRUE(signIn());
        EXPECT_TRUE(ShopRules::Renew());
        player->data = {};
    }
}

TEST(Days, EachWeekGoesOnWithItsOwnMissionsWhicheverWayTheClockIsTurned) {
    constexpr int monday = 5;
    for (const Dates& dates :
         {Dates{0, 7, 1, monday, 6}, Dates{0, monday, 1, monday, 6}, Dates{3, 7, 4, 8}}) {
        TestPlayer player;
        CurrentScene().Create("daily cycles").Add<DailyTimer>();
        std::map<bool, int> scores;
        for (const int date : dates) {
            StartOn(date, player);
            DailyTimer::FindInstance()->ForceReset();
            EXPECT_EQ(player->data.dailyMission.weekScore, scores[date >= monday]) << date;
            scores[date >= monday] = ++player->data.dailyMission.weekScore;
        }
    }
}
