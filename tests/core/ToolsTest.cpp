#include "core/Tools.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"

using namespace std::chrono_literals;
using testing::SizeIs;
using testing::UnorderedElementsAre;

TEST(FormatNum, CutsInsteadOfRounding) {
    struct Case {
        std::int64_t number;
        int digits;
        const char* text;
    };
    for (const Case& c : {Case{0, 3, "0"}, Case{999, 3, "999"}, Case{1000, 3, "1.0k"}, Case{1999, 3, "1.9k"},
                          Case{12345, 3, "12.3k"}, Case{999999, 3, "999.9k"}, Case{1000000, 3, "1.0m"},
                          Case{2147483647, 3, "2.1b"}, Case{-12345, 3, "-12.3k"}, Case{-999, 3, "-999"},
                          Case{1234, 4, "1234"}, Case{12345, 4, "12.3k"}, Case{99999999, 4, "99.9m"}}) {
        EXPECT_EQ(Tools::FormatNum(c.number, c.digits), c.text);
    }
}

TEST(FormatTime, ShowsMinutesAndSeconds) {
    for (const auto& [milliseconds, text] :
         {std::pair{59'999, "00:59"}, std::pair{60'000, "01:00"}, std::pair{3'661'000, "01:01"}}) {
        EXPECT_EQ(Tools::FormatTime(milliseconds), text);
    }
}

TEST(GetNextWeekByDay, CountsToTheNextSuchMidnight) {
    TestGame game;
    game.BeginPlaying();  // a Wednesday, 10:00
    for (const auto& [day, left] :
         {std::pair{std::chrono::Thursday, 14h}, std::pair{std::chrono::Monday, 4 * 24h + 14h},
          std::pair{std::chrono::Wednesday, 6 * 24h + 14h}}) {
        EXPECT_EQ(std::chrono::round<std::chrono::hours>(Tools::GetNextWeekByDay(day)), left);
    }
}

TEST(GetDifferentListFromRandomRange, EndsWhenNothingNewCanCome) {
    EXPECT_THAT(Tools::GetDifferentListFromRandomRange(4, 7, 2), SizeIs(2));
    ExpectedErrors::Expect("Count Bigger Than MaxCount");
    EXPECT_THAT(Tools::GetDifferentListFromRandomRange(4, 7, 5), UnorderedElementsAre(4, 5, 6));
}

TEST(Features, OpenWithTheirLevel) {
    TestGame game;
    game.BeginPlaying();
    EXPECT_FALSE(Tools::IsUnlockFunction(Feature::Offers));
    EXPECT_FALSE(Tools::IsUnlockFunction(Feature::None));
    PlayerData::Instance().data.missionProgress = 1'000'000;
    EXPECT_TRUE(Tools::IsUnlockFunction(Feature::Offers));
}
