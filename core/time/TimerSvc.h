#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/SingletonComponent.h"
#include "core/time/KvTimer.h"
#include "engine/time/Tasks.h"

/// The game's clock: the device's local date and time. It is read at the start, after each stay in the
/// background and whenever it has fallen behind; in between, real time moves it on. Every whole multiple of a
/// day on it is a local midnight.
class TimerSvc final : public SingletonComponent<TimerSvc> {
public:
    static constexpr double DayMilliseconds = 86'400'000.0;

    void InitSvc();
    Task<> GetTimeSatmpAsync();
    void OnReturnFromBackground();

    /// Returns whether the clock has been read. Until then, nothing happens that depends on the date.
    static bool CheckServerTime() { return serverTime > 100'000.0; }
    static LocalTime GetServerTime();
    /// Returns the current local date as the number of days since 1970-01-01.
    static std::int64_t GetDayNumber();
    /// Returns the start of the current local day, on this clock.
    static std::int64_t GetTodayMillisecond();
    /// Returns the device's UTC time, which can't be compared with this clock.
    static double GetUtcNowTime() { return KvTimer::GetUTCMilliseconds(); }
    static double ConvertToTimeStamp(LocalTime time, bool inMilliseconds) {
        return KvTimer::ConvertToTimeStamp(time, inMilliseconds);
    }
    static KvTimer::RemainTimeData GetRemainTimeMill(double milliseconds) {
        return KvTimer::GetRemainTimeMill(milliseconds);
    }
    static KvTimer::RemainTimeData GetRemainTimeMill_Minute(double milliseconds) {
        return KvTimer::GetRemainTimeMill_Minute(milliseconds);
    }
    static std::string GetTimeStr(int time) { return KvTimer::GetTimeStr(time); }
    /// Returns the time until the next local midnight, as a text.
    static std::string GetNextDayDisTime();

    int AddTimeTask(KvTimer::TaskCallBack callBack, double delay, KvTimeUnit unit, int count = 1);
    int AddGameTimeTask(KvTimer::TaskCallBack callBack, double delay, KvTimeUnit unit, int count = 1);
    void DelTask(int id);
    void DelGameTimeTask(int id);

    void OnFrame() override;

    static inline double serverTime = 0.0;

private:
    static void ReadClock();

    static inline double s_GetTimeRecord = 0.0;
    static inline double readAt = 0.0;  // when, in the frames' real time

    std::unique_ptr<KvTimer> pt;
};
