#include "services/analytics/CloudLog.h"

#include <chrono>
#include <exception>
#include <random>
#include <thread>

#include "core/delog.h"
#include "core/remote/ServiceAddresses.h"
#include "core/remote/Version.h"
#include "core/time/DeviceClock.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/system/Preferences.h"
#include "services/facade/SocialManager.h"
#include "services/platform/DateText.h"
#include "services/platform/Params.h"
#include "services/platform/Platform.h"

namespace {

constexpr auto FirstLoginKey = "FIRST_LOGIN_DATE";
constexpr auto DaysKey = "DAYS_FROM_FIRST_LOGIN";

/// Makes an id from the time, in units of 100 nanoseconds since 1601, and a small random number.
std::string NewFingerprint() {
    constexpr std::int64_t millisecondsUntil1970 = 11'644'473'600'000;
    const std::int64_t now = (Truncate64(DeviceClock::UtcMilliseconds()) + millisecondsUntil1970) * 10'000;
    return std::to_string(now + std::random_device{}() % 1'000'000);
}

int DayOfTheYear() {
    using namespace std::chrono;
    const local_days today = floor<days>(DeviceLocalTime());
    return static_cast<int>((today - local_days(year_month_day(today).year() / January / 1)).count()) + 1;
}

/// Gives the parameters with which every report begins. The first call notes the day of the first report.
Http::Fields QueryHead(const std::string& fingerprint) {
    if (Preferences::GetInt(FirstLoginKey) == 0) Preferences::SetInt(FirstLoginKey, DayOfTheYear());
    const int firstDay = Preferences::GetInt(FirstLoginKey);
    if (Preferences::GetInt(DaysKey) == 0) Preferences::SetInt(DaysKey, DayOfTheYear() - firstDay + 1);
    return {{"version", "1.4.0"},
            {"APIVersion", "0.6.0"},
            {"fingerprintId", fingerprint},
            {"createdAt", std::to_string(firstDay)}};
}

std::string TrackingUrl(const std::string& address, Http::Fields query, const Http::Fields& more,
                        std::string (*encode)(std::string_view)) {
    query.insert(query.end(), more.begin(), more.end());
    std::string url = address + "/logstores/log/track";
    char separator = '?';
    for (const auto& [key, value] : query)
        url += std::exchange(separator, '&') + encode(key) + "=" + encode(value);
    return url;
}

}  // namespace

CloudLog::CloudLog() : address(ServiceAddresses::Game().cloudLog) {}

void CloudLog::init(std::string newAppId) {
    appId = std::move(newAppId);
    sid = NewFingerprint();
    loginDays = std::to_string(SocialManager::Instance().GetLoginDay());
    isInit = true;
}

void CloudLog::EnQueue(std::string_view key, std::string_view value) {
    if (address.empty()) return;
    if (queue.size() >= MostWaiting) queue.pop_front();
    queue.push_back({std::string(key), std::string(value)});
    if (isInit && !std::exchange(queueStatus, true)) static_cast<void>(Pump());
}

Task<> CloudLog::Pump() {
    constexpr int mostTries = 20;
    constexpr float pauseSeconds = 0.5f, restSeconds = 60.0f;
    while (!Instance().queue.empty()) {
        const Event event = std::move(Instance().queue.front());
        Instance().queue.pop_front();
        for (int errCount = 1;; ++errCount) {
            co_await Until([] { return Platform::Instance().device->IsReachable(); });
            co_await GameSeconds(pauseSeconds);
            const std::string url = Instance().UrlOf(event);
            const HttpReply reply = co_await Http::Get(url);
            if (reply.IsOk()) break;
            Log("WebClient异步GET发生错误！error=" + reply.error);
            if (errCount % mostTries != 0) continue;
            co_await RealSeconds(restSeconds);
            if (reply.status != 0) break;  // the server was reached and refuses this event
        }
    }
    Instance().queueStatus = false;
}

std::string CloudLog::UrlOf(const Event& event) {
    if (std::string openId = Preferences::GetText(Params::playerPrefs_open_id); !openId.empty())
        pid = std::move(openId);
    return TrackingUrl(address, QueryHead(sid),
                       {{"loginDays", loginDays},
                        {"appVersion", std::string(GameVersion)},
                        {"country", Platform::Instance().device->Region()},
                        {"channel", "google"},
                        {"appid", appId},
                        {"engine", "u_3d"},
                        {"platform", "android"},
                        {"cversion", "1.0.0"},
                        {"playerId", pid},
                        {"event", event.key},
                        {"data", event.value}},
                       encodeURI);
}

std::string CloudLog::encodeURI(std::string_view text) {
    constexpr std::string_view digits = "0123456789abcdef";
    std::string encoded;
    for (const unsigned char byte : text)
        encoded.append({'%', digits[byte / 16], digits[byte % 16]});
    return encoded;
}

void ErrorReporter::Init(const std::string& address) {
    if (address.empty()) return;
    const std::string appId = "TestQuillbraeException001", fingerprint = NewFingerprint();
    if (Preferences::GetText("PID_KEY").empty()) Preferences::SetText("PID_KEY", appId + fingerprint);
    Http::Fields query = QueryHead(fingerprint);
    query.insert(query.end(), {{"loginDays", std::to_string(Preferences::GetInt(DaysKey))},
                               {"channel", "channel"},
                               {"appid", appId},
                               {"engine", "engine"},
                               {"platform", "platform"},
                               {"cversion", "cversion"},
                               {"playerId", Preferences::GetText("PID_KEY")}});
    const std::string device = "设备:" + Platform::Instance().device->Name();
    SetLogListener([address, query, device, gameThread = std::this_thread::get_id()](LogLevel level,
                                                                                     std::string_view line) {
        if (level != LogLevel::Error || std::this_thread::get_id() != gameThread) return;
        const bool isException = std::current_exception() != nullptr;  // a caught exception is being logged
        const std::string data =
            (isException ? "Exception:" : "Error:") + std::string(line) + "stacktrace:" + delog::StackTrace();
        const Http::Fields report{{"event", device + (isException ? "异常:" : "异常捕捉报错:")},
                                  {"data", data}};
        static_cast<void>(Http::Get(TrackingUrl(address, query, report, Http::EncodeForUrl)));
    });
}
