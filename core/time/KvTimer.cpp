#include "core/time/KvTimer.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/time/DeviceClock.h"
#include "engine/base/Numbers.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr double SecondMill = 1000.0;
constexpr double MinuteMill = 60.0 * SecondMill;
constexpr double HourMill = 60.0 * MinuteMill;
constexpr double DayMill = 24.0 * HourMill;

LocalTime LocalTimeOf(double localMilliseconds) {
    return LocalTime(std::chrono::milliseconds(Truncate64(localMilliseconds)));
}

std::chrono::year_month_day DeviceDate() {
    return std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(KvTimer::GetUtcLocalDateTime()));
}

}  // namespace

// ---- Tasks

KvTimer::KvTimer(int intervalMilliseconds) {
    if (intervalMilliseconds > 0) srvTimer = Tick(static_cast<float>(intervalMilliseconds / SecondMill));
}

Task<> KvTimer::Tick(float realSeconds) {
    while (true) {
        co_await RealSeconds(realSeconds);
        Update();
    }
}

void KvTimer::StopTicking() {
    if (srvTimer && srvTimer->IsRunning()) srvTimer->Cancel();
    srvTimer.reset();
}

int KvTimer::TakeId() {
    do {
        lastId = lastId + 1 == std::numeric_limits<int>::max() ? 0 : lastId + 1;
    } while (std::find(usedIds.begin(), usedIds.end(), lastId) != usedIds.end());
    usedIds.push_back(lastId);
    return lastId;
}

double KvTimer::ToMilliseconds(double delay, KvTimeUnit unit, const char* operation) const {
    switch (unit) {
        case KvTimeUnit::Millisecond:
            return delay;
        case KvTimeUnit::Second:
            return delay * SecondMill;
        case KvTimeUnit::Minute:
            return delay * MinuteMill;
        case KvTimeUnit::Hour:
            return delay * HourMill;
        case KvTimeUnit::Day:
            return delay * DayMill;
    }
    Report(std::string(operation) + " Task TimeUnit Type Error...");
    return delay;
}

int KvTimer::Add(FamilyIndex index, TaskCallBack callBack, double delay, int count,
                 std::function<void()> done) {
    Family& family = families[index];
    if (index == RealTime) family.now = GetUTCMilliseconds();
    const int id = TakeId();
    family.pending.push_back({id, std::move(callBack), family.now + delay, delay, count, std::move(done)});
    return id;
}

bool KvTimer::Replace(FamilyIndex index, int id, TaskCallBack callBack, double delay, int count,
                      std::function<void()> done) {
    Family& family = families[index];
    if (index == RealTime) family.now = GetUTCMilliseconds();
    for (std::vector<TimerTask>* list : {&family.live, &family.pending}) {
        const auto found =
            std::find_if(list->begin(), list->end(), [id](const TimerTask& task) { return task.id == id; });
        if (found == list->end()) continue;
        *found = {id, std::move(callBack), family.now + delay, delay, count, std::move(done)};
        return true;
    }
    return false;
}

int KvTimer::AddTimeTask(TaskCallBack callBack, double delay, KvTimeUnit unit, int count,
                         std::function<void()> done) {
    return Add(RealTime, std::move(callBack), ToMilliseconds(delay, unit, "Add"), count, std::move(done));
}
int KvTimer::AddFrameTask(TaskCallBack callBack, int frames, int count, std::function<void()> done) {
    return Add(Frames, std::move(callBack), frames, count, std::move(done));
}
int KvTimer::AddGameTimeTask(TaskCallBack callBack, double delay, KvTimeUnit unit, int count,
                             std::function<void()> done) {
    return Add(GameTime, std::move(callBack), ToMilliseconds(delay, unit, "Add"), count, std::move(done));
}
int KvTimer::AddGameScaleTimeTask(TaskCallBack callBack, double delay, KvTimeUnit unit, int count,
                                  std::function<void()> done) {
    return Add(GameScaleTime, std::move(callBack), ToMilliseconds(delay, unit, "Add"), count,
               std::move(done));
}

bool KvTimer::ReplaceTimeTask(int id, TaskCallBack callBack, float delay, KvTimeUnit unit, int count,
                              std::function<void()> done) {
    return Replace(RealTime, id, std::move(callBack), ToMilliseconds(delay, unit, "Replace"), count,
                   std::move(done));
}
bool KvTimer::ReplaceFrameTask(int id, TaskCallBack callBack, int frames, int count,
                               std::function<void()> done) {
    return Replace(Frames, id, std::move(callBack), frames, count, std::move(done));
}
bool KvTimer::ReplaceGameTimeTask(int id, TaskCallBack callBack, double milliseconds, int count,
                                  std::function<void()> done) {
    return Replace(GameTime, id, std::move(callBack), milliseconds, count, std::move(done));
}
bool KvTimer::ReplaceGameScaleTimeTask(int id, TaskCallBack callBack, double milliseconds, int count,
                                       std::function<void()> done) {
    return Replace(GameScaleTime, id, std::move(callBack), milliseconds, count, std::move(done));
}

void KvTimer::Report(const std::string& text) const {
    if (taskLog) taskLog(text);
}

void KvTimer::Update() {
    const FrameTime& time = Time();
    families[RealTime].now = GetUTCMilliseconds();
    Check(families[RealTime], false);
    families[Frames].now += 1.0;
    Check(families[Frames], false);
    families[GameTime].now += static_cast<double>(time.delta) * SecondMill;
    Check(families[GameTime], true);
    // This clock ignores the battle's speed, but stands still while the game is paused.
    if (time.Scale() > 0.0f)
        families[GameScaleTime].now += static_cast<double>(time.delta / time.Scale()) * SecondMill;
    Check(families[GameScaleTime], true);

    for (Family& family : families)
        Delete(family);
    for (const int id : idsToRelease)
        std::erase(usedIds, id);
    idsToRelease.clear();
}

void KvTimer::Check(Family& family, bool reportsId) {
    std::move(family.pending.begin(), family.pending.end(), std::back_inserter(family.live));
    family.pending.clear();
    for (std::size_t i = 0; i < family.live.size();) {
        if (family.now < family.live[i].due) {
            ++i;
            continue;
        }
        const TimerTask due = family.live[i];  // a copy: the call may replace the task
        const auto guarded = [&](const auto& call) {
            try {
                call();
            } catch (const std::exception& problem) {
                Report(reportsId ? "任务id:" + std::to_string(due.id) + ",错误信息:" + problem.what()
                                 : problem.what());
            }
        };
        if (taskHandle) {
            guarded([&] { taskHandle(due.callBack, due.id); });
        } else if (due.callBack) {
            guarded([&] { due.callBack(due.id); });
        }
        if (due.count == 1 && due.done) guarded(due.done);
        if (i >= family.live.size()) return;  // the call has reset the timer
        TimerTask& task = family.live[i];
        if (task.count == 1) {
            idsToRelease.push_back(task.id);
            family.live.erase(family.live.begin() + static_cast<std::ptrdiff_t>(i));
            continue;
        }
        if (task.count != 0) --task.count;
        task.due += task.delay;
        ++i;
    }
}

void KvTimer::Delete(Family& family) {
    for (const int id : family.toDelete) {
        const auto isIt = [id](const TimerTask& task) { return task.id == id; };
        if (std::erase_if(family.live, isIt) + std::erase_if(family.pending, isIt) > 0)
            idsToRelease.push_back(id);
    }
    family.toDelete.clear();
}

void KvTimer::Reset() {
    for (Family& family : families) {
        family.pending.clear();
        family.live.clear();
        family.toDelete.clear();
    }
    usedIds.clear();
    idsToRelease.clear();
    lastId = 0;
    taskLog = nullptr;
    StopTicking();
}

// ---- Durations and stamps

double KvTimer::GetUTCMilliseconds() {
    return DeviceClock::UtcMilliseconds();
}

double KvTimer::ConvertToTimeStamp(LocalTime time, bool inMilliseconds) {
    const double local = static_cast<double>(time.time_since_epoch().count());
    const double utc = local - DeviceClock::LocalOffsetMilliseconds(local);
    return std::trunc(inMilliseconds ? utc : utc / SecondMill);
}

LocalTime KvTimer::StampToDatetime(double stamp, bool inMilliseconds) {
    const double utc = inMilliseconds ? stamp : stamp * SecondMill;
    return LocalTimeOf(utc + DeviceClock::LocalOffsetMilliseconds(utc));
}

double KvTimer::GetNextDayZeroTimeStamp() {
    const double midnight = (std::floor(DeviceClock::LocalMilliseconds() / DayMill) + 1.0) * DayMill;
    return ConvertToTimeStamp(LocalTimeOf(midnight), true);
}

double KvTimer::GetNowLocalTime() {
    return std::trunc(GetUTCMilliseconds());
}

KvTimer::RemainTimeData KvTimer::GetRemainTimeSeconds(std::int64_t seconds) {
    return {static_cast<int>(seconds / 86400), static_cast<int>(seconds % 86400 / 3600),
            static_cast<int>(seconds % 3600 / 60), static_cast<int>(seconds % 60), 0};
}

KvTimer::RemainTimeData KvTimer::GetRemainTimeMill(double milliseconds) {
    return {Truncate(milliseconds / DayMill), Truncate(std::fmod(milliseconds, DayMill) / HourMill),
            Truncate(std::fmod(milliseconds, HourMill) / MinuteMill),
            Truncate(std::fmod(milliseconds, MinuteMill) / SecondMill),
            Truncate(std::fmod(milliseconds, SecondMill))};
}

KvTimer::RemainTimeData KvTimer::GetRemainTimeMill_Minute(double milliseconds) {
    return {0, 0, Truncate(milliseconds / MinuteMill),
            Truncate(std::fmod(milliseconds, MinuteMill) / SecondMill),
            Truncate(std::fmod(milliseconds, SecondMill))};
}

std::string KvTimer::ConvertSecToDHMS(std::int64_t seconds) {
    const RemainTimeData time = GetRemainTimeSeconds(seconds);
    return std::to_string(time.day) + "天：" + std::to_string(time.hour) + "时：" +
           std::to_string(time.minute) + "分：" + std::to_string(time.second) + "秒";
}

std::string KvTimer::GetTimeStr(int time) {
    return (time > 9 ? "" : "0") + std::to_string(time);
}

int KvTimer::GetYear() {
    return static_cast<int>(DeviceDate().year());
}

int KvTimer::GetMonth() {
    return static_cast<int>(static_cast<unsigned>(DeviceDate().month()));
}

int KvTimer::GetDay() {
    return static_cast<int>(static_cast<unsigned>(DeviceDate().day()));
}

int KvTimer::GetWeek() {
    return static_cast<int>(std::chrono::weekday(std::chrono::local_days(DeviceDate())).c_encoding());
}

std::string KvTimer::GetUtcLocalTimeStr() {
    const RemainTimeData time = GetRemainTimeMill(DeviceClock::LocalMilliseconds());
    return GetTimeStr(time.hour) + ":" + GetTimeStr(time.minute) + ":" + GetTimeStr(time.second);
}
