#include "core/time/DeviceClock.h"

#include <chrono>
#include <ctime>
#include <optional>

namespace {

struct StoppedClock {
    double utc;
    double localOffset;
};
std::optional<StoppedClock> stopped;
double turned = 0.0;

}  // namespace

double DeviceClock::UtcMilliseconds() {
    if (stopped) return stopped->utc + turned;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration<double, std::milli>(now).count() + turned;
}

double DeviceClock::LocalOffsetMilliseconds(double utcMilliseconds) {
    if (stopped) return stopped->localOffset;
    const auto seconds = static_cast<std::time_t>(utcMilliseconds / 1000.0);
    std::tm local{};
    localtime_r(&seconds, &local);
    return static_cast<double>(local.tm_gmtoff) * 1000.0;
}

double DeviceClock::LocalMilliseconds() {
    const double utc = UtcMilliseconds();
    return utc + LocalOffsetMilliseconds(utc);
}

void DeviceClock::Turn(double milliseconds) {
    turned += milliseconds;
}

void DeviceClock::Stop(double utcMilliseconds, double localOffsetMilliseconds) {
    stopped = {utcMilliseconds, localOffsetMilliseconds};
    turned = 0.0;
}

void DeviceClock::Resume() {
    stopped.reset();
    turned = 0.0;
}
