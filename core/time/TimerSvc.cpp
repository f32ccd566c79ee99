#include "core/time/TimerSvc.h"

#include "core/delog.h"
#include "core/time/DeviceClock.h"
#include "engine/base/Numbers.h"

void TimerSvc::InitSvc() {
    if (pt) return delog::Log("Init TimerSvc(初始化计时服务已初始化过)...");
    pt = std::make_unique<KvTimer>();
    pt->SetLog([](const std::string& text) { delog::Log(text); });
    delog::Log("Init TimerSvc(初始化计时服务)...");
}

Task<> TimerSvc::GetTimeSatmpAsync() {
    co_await NextFrame();  // counts real time, as the clock must be read in a paused battle, too
    ReadClock();
}

void TimerSvc::ReadClock() {
    serverTime = s_GetTimeRecord = DeviceClock::LocalMilliseconds();
    readAt = Time().realNow;
}

void TimerSvc::OnReturnFromBackground() {
    if (pt) (void)GetTimeSatmpAsync();
}

void TimerSvc::OnFrame() {
    if (pt) pt->Update();
    if (!CheckServerTime()) return;
    serverTime = s_GetTimeRecord + (Time().realNow - readAt) * 1000.0;
    // The clock falls behind when a frame was very long, or when the computer slept, which isn't reported.
    constexpr double tolerated = 1000.0;
    if (DeviceClock::LocalMilliseconds() - serverTime > tolerated) ReadClock();
}

LocalTime TimerSvc::GetServerTime() {
    return LocalTime(std::chrono::milliseconds(Truncate64(serverTime)));
}

std::int64_t TimerSvc::GetDayNumber() {
    return Truncate64(serverTime / DayMilliseconds);
}

std::int64_t TimerSvc::GetTodayMillisecond() {
    return GetDayNumber() * static_cast<std::int64_t>(DayMilliseconds);
}

std::string TimerSvc::GetNextDayDisTime() {
    return KvTimer::ConvertSecToDHMS(
        Truncate64((KvTimer::GetNextDayZeroTimeStamp() - KvTimer::GetNowLocalTime()) / 1000.0));
}

int TimerSvc::AddTimeTask(KvTimer::TaskCallBack callBack, double delay, KvTimeUnit unit, int count) {
    if (!pt) InitSvc();
    return pt->AddTimeTask(std::move(callBack), delay, unit, count);
}

int TimerSvc::AddGameTimeTask(KvTimer::TaskCallBack callBack, double delay, KvTimeUnit unit, int count) {
    if (!pt) InitSvc();
    return pt->AddGameTimeTask(std::move(callBack), delay, unit, count);
}

void TimerSvc::DelTask(int id) {
    if (pt) pt->DeleteTimeTask(id);
}

void TimerSvc::DelGameTimeTask(int id) {
    if (pt) pt->DeleteGameTimeTask(id);
}
