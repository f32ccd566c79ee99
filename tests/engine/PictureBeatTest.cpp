#include "engine/system/PictureBeat.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <random>

namespace {

enum class Driver { Counts, CountsToOne, NeverWaits };

/// A display on which the game shows pictures, each of which takes it two to four milliseconds.
struct Display {
    double rate;
    int toldRate;
    Driver driver;

    /// Returns for how many refreshes most of the pictures stay, and their share, after `seconds` on it.
    std::pair<int, double> Watch(double seconds) const {
        using Clock = PictureBeat::Clock;
        const auto at = [](double time) {
            return Clock::time_point() +
                   std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(time + 1000.0));
        };
        PictureBeat beat(toldRate);
        const int wait = driver == Driver::Counts ? beat.Refreshes() : 1;
        beat.SetCountedByDriver(driver != Driver::CountsToOne || beat.Refreshes() == 1);
        std::mt19937 random(7);
        std::uniform_real_distribution<double> work(0.002, 0.004), oversleeping(0.0, 0.0005);
        double now = 0.3 / rate, shown = -1.0;  // a picture becomes visible with the refresh of this number
        std::map<int, int> stays;
        while (now < seconds) {
            now += work(random);
            const double due = std::chrono::duration<double>(beat.NextPicture() - at(0.0)).count();
            if (due > now) now = due + oversleeping(random);
            const double begin = now;
            if (driver != Driver::NeverWaits) now = std::max(now, (shown + wait - 1) / rate);
            beat.OnPictureShown(at(begin), at(now + 0.0002));
            const double next = std::floor(now * rate + 1e-6) + 1.0;
            if (now > seconds / 2) ++stays[static_cast<int>(next - shown)];
            shown = next;
        }
        int all = 0;
        for (const auto& [stay, count] : stays)
            all += count;
        const auto usual = std::ranges::max_element(stays, {}, [](const auto& stay) { return stay.second; });
        return {usual->first, static_cast<double>(usual->second) / all};
    }
};

}  // namespace

TEST(PictureBeat, KeepsEachPictureForTheSameNumberOfRefreshes) {
    struct Case {
        double rate;
        int toldRate;
        int refreshes;
    };
    for (const auto& [rate, told, refreshes] :
         {Case{59.94, 59, 1}, Case{75.0, 75, 1}, Case{100.0, 100, 1}, Case{119.88, 119, 2},
          Case{143.98, 143, 2}, Case{143.98, 144, 2}, Case{165.0, 165, 2}, Case{239.76, 239, 4}}) {
        for (const Driver driver : {Driver::Counts, Driver::CountsToOne}) {
            const auto [usual, share] = Display{rate, told, driver}.Watch(60.0);
            EXPECT_EQ(usual, refreshes) << rate;
            EXPECT_GT(share, 0.97) << rate;
        }
    }
}

TEST(PictureBeat, IsKeptByTheClockWhereTheDriverNeverWaits) {
    const auto [usual, share] = Display{60.0, 60, Driver::NeverWaits}.Watch(60.0);
    EXPECT_EQ(usual, 1);
    EXPECT_GT(share, 0.9);
}
