#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/time/DeviceClock.h"
#include "core/time/KvTimer.h"
#include "core/time/TimerSvc.h"
#include "engine/time/FrameTime.h"
#include "tests/TestGame.h"

using testing::ElementsAre;

TEST(KvTimer, RunsTasksAsOftenAsAsked) {
    TestGame game;
    KvTimer timer;
    std::vector<std::string> runs;
    const auto note = [&](const char* name) { return [&runs, name](int) { runs.emplace_back(name); }; };
    timer.AddFrameTask(note("once"), 1, 1, [&] { runs.emplace_back("done"); });
    const int forever = timer.AddFrameTask(note("forever"), 2, 0);
    for (int i = 0; i < 4; ++i)
        timer.Update();
    EXPECT_THAT(runs, ElementsAre("once", "done", "forever", "forever"));

    timer.DeleteFrameTask(forever);
    timer.Update();
    EXPECT_FALSE(timer.ReplaceFrameTask(forever, note("gone"), 1));
    EXPECT_EQ(runs.size(), 4u);
}

TEST(KvTimer, GameTasksWaitWhileTheGameIsPaused) {
    TestGame game;
    KvTimer timer;
    int gameTime = 0, plainTime = 0;
    timer.AddGameTimeTask([&](int) { ++gameTime; }, 1.0, KvTimeUnit::Second, 0);
    timer.AddGameScaleTimeTask([&](int) { ++plainTime; }, 1.0, KvTimeUnit::Second, 0);
    const auto run = [&](float scale, int frames) {
        Time().SetScale(scale);
        for (int i = 0; i < frames; ++i) {
            Time().Advance(1.0 / 60.0);
            timer.Update();
        }
    };
    run(0.0f, 120);
    EXPECT_EQ(gameTime + plainTime, 0);
    run(2.0f, 126);
    EXPECT_EQ(gameTime, 4);
    EXPECT_EQ(plainTime, 2);
}

TEST(KvTimer, SplitsDurations) {
    const std::int64_t oneOfEach = 86400 + 3600 + 60 + 1;
    EXPECT_EQ(KvTimer::GetRemainTimeSeconds(oneOfEach), (KvTimer::RemainTimeData{1, 1, 1, 1, 0}));
    EXPECT_EQ(KvTimer::GetRemainTimeMill(oneOfEach * 1000.0 + 1.0), (KvTimer::RemainTimeData{1, 1, 1, 1, 1}));
    EXPECT_EQ(KvTimer::GetRemainTimeMill_Minute(62 * 60'000.0 + 5000.0),
              (KvTimer::RemainTimeData{0, 0, 62, 5, 0}));
    EXPECT_EQ(KvTimer::ConvertSecToDHMS(oneOfEach), "1天：1时：1分：1秒");
}

TEST(TimerSvc, ReadsTheClockAgainAfterTheBackgroundAlsoWhilePaused) {
    TestGame game;
    EXPECT_FALSE(TimerSvc::CheckServerTime());
    game.BeginPlaying();
    EXPECT_EQ(TimerSvc::GetTodayMillisecond() % static_cast<std::int64_t>(TestGame::Day), 0);
    Time().SetScale(0.0f);
    const std::int64_t today = TimerSvc::GetTodayMillisecond();
    game.PassTime(TestGame::Day);
    EXPECT_EQ(TimerSvc::GetTodayMillisecond(), today + static_cast<std::int64_t>(TestGame::Day));
}

TEST(TimerSvc, CatchesUpAfterTheComputerSlept) {
    TestGame game;
    game.BeginPlaying();
    const std::int64_t tomorrow = TimerSvc::GetTodayMillisecond() + static_cast<std::int64_t>(TestGame::Day);
    DeviceClock::Turn(TestGame::Day);
    game.RunFrames(1);
    EXPECT_EQ(TimerSvc::GetTodayMillisecond(), tomorrow);
    DeviceClock::Turn(-TestGame::Day);
    game.RunFrames(1);
    EXPECT_EQ(TimerSvc::GetTodayMillisecond(), tomorrow) << "the same day doesn't begin twice";
}
