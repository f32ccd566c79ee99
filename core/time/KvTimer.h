#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/time/Tasks.h"

/// A calendar date and time of day in the player's time zone.
using LocalTime = std::chrono::local_time<std::chrono::milliseconds>;

enum class KvTimeUnit { Millisecond, Second, Minute, Hour, Day };

/// Scheduled tasks in four families, each with its own clock; `Update` runs those that are due. The game
/// itself hardly uses them, as tasks (engine/time/Tasks.h) read better. The class also has helpers that split
/// and write durations.
class KvTimer {
public:
    using TaskCallBack = std::function<void(int)>;

    /// A duration, split into its parts.
    struct RemainTimeData {
        int day = 0;
        int hour = 0;
        int minute = 0;
        int second = 0;
        int millisecond = 0;

        bool operator==(const RemainTimeData&) const = default;
    };

    /// With an interval, the timer updates itself that often. With 0, its owner must call `Update`.
    explicit KvTimer(int intervalMilliseconds = 0);
    KvTimer(const KvTimer&) = delete;
    ~KvTimer() { StopTicking(); }

    /// Runs the tasks that are due. Call it once a frame.
    void Update();

    // These add a task and return its id. With `count` 0 it repeats for ever; `done` is called after the last
    // time.
    int AddTimeTask(TaskCallBack callBack, double delay, KvTimeUnit unit, int count = 1,
                    std::function<void()> done = {});
    int AddFrameTask(TaskCallBack callBack, int frames, int count = 1, std::function<void()> done = {});
    int AddGameTimeTask(TaskCallBack callBack, double delay, KvTimeUnit unit, int count = 1,
                        std::function<void()> done = {});
    int AddGameScaleTimeTask(TaskCallBack callBack, double delay, KvTimeUnit unit, int count = 1,
                             std::function<void()> done = {});
    // These remove a task at the end of the next update.
    void DeleteTimeTask(int id) { families[RealTime].toDelete.push_back(id); }
    void DeleteFrameTask(int id) { families[Frames].toDelete.push_back(id); }
    void DeleteGameTimeTask(int id) { families[GameTime].toDelete.push_back(id); }
    void DeleteGameScaleTimeTask(int id) { families[GameScaleTime].toDelete.push_back(id); }
    // These return false when there is no such task.
    bool ReplaceTimeTask(int id, TaskCallBack callBack, float delay, KvTimeUnit unit, int count = 1,
                         std::function<void()> done = {});
    bool ReplaceFrameTask(int id, TaskCallBack callBack, int frames, int count = 1,
                          std::function<void()> done = {});
    bool ReplaceGameTimeTask(int id, TaskCallBack callBack, double milliseconds, int count = 1,
                             std::function<void()> done = {});
    bool ReplaceGameScaleTimeTask(int id, TaskCallBack callBack, double milliseconds, int count = 1,
                                  std::function<void()> done = {});

    void SetLog(std::function<void(std::string)> log) { taskLog = std::move(log); }
    /// Sets a function that gets the tasks that are due, instead of calling them.
    void SetHandle(std::function<void(TaskCallBack, int)> handle) { taskHandle = std::move(handle); }
    void Reset();

    // Durations and time stamps
    static double GetUTCMilliseconds();
    static double ConvertToTimeStamp(LocalTime time, bool inMilliseconds);
    static LocalTime StampToDatetime(double stamp, bool inMilliseconds);
    static double GetNextDayZeroTimeStamp();
    static double GetNowLocalTime();
    static RemainTimeData GetRemainTimeSeconds(std::int64_t seconds);
    static RemainTimeData GetRemainTimeMill(double milliseconds);
    static RemainTimeData GetRemainTimeMill_Minute(double milliseconds);
    static std::string ConvertSecToDHMS(std::int64_t seconds);
    static std::string GetTimeStr(int time);

    // The device's calendar
    static LocalTime GetUtcLocalDateTime() { return StampToDatetime(GetUTCMilliseconds(), true); }
    static int GetYear();
    static int GetMonth();
    static int GetDay();
    static int GetWeek();  // Sunday is 0
    /// Returns the time of day: "09:05:00".
    static std::string GetUtcLocalTimeStr();

private:
    enum FamilyIndex { RealTime, Frames, GameTime, GameScaleTime, FamilyCount };
    struct TimerTask {
        int id;
        TaskCallBack callBack;
        double due;
        double delay;
        int count;
        std::function<void()> done;
    };
    struct Family {
        std::vector<TimerTask> pending;  // added since the last update
        std::vector<TimerTask> live;
        std::vector<int> toDelete;
        double now = 0.0;
    };

    Task<> Tick(float realSeconds);
    void StopTicking();
    int TakeId();
    double ToMilliseconds(double delay, KvTimeUnit unit, const char* operation) const;
    int Add(FamilyIndex family, TaskCallBack callBack, double delay, int count, std::function<void()> done);
    bool Replace(FamilyIndex family, int id, TaskCallBack callBack, double delay, int count,
                 std::function<void()> done);
    void Check(Family& family, bool reportsId);
    void Delete(Family& family);
    void Report(const std::string& text) const;

    std::optional<Task<>> srvTimer;
    Family families[FamilyCount];
    std::vector<int> usedIds;
    std::vector<int> idsToRelease;
    int lastId = 0;
    std::function<void(std::string)> taskLog;
    std::function<void(TaskCallBack, int)> taskHandle;
};
