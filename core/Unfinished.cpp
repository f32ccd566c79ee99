// Stands in for what has been declared and isn't written yet, so that everything else links. The real ones
// take its place as they come; then this file goes.

#include <chrono>

#include "core/DeviceClock.h"
#include "core/GameManager.h"
#include "core/TimerSvc.h"
#include "core/Tools.h"
#include "core/delog.h"
#include "ui/GUIManager.h"
#include "ui/RedDotSystem.h"

#define UNFINISHED __attribute__((weak))

UNFINISHED double DeviceClock::UtcMilliseconds() {
    return std::chrono::duration<double, std::milli>(std::chrono::system_clock::now().time_since_epoch())
        .count();
}
UNFINISHED double DeviceClock::LocalOffsetMilliseconds(double) {
    return 0.0;
}
UNFINISHED void delog::Log(std::string_view) {}
UNFINISHED LocalTime TimerSvc::GetServerTime() {
    return LocalTime(std::chrono::milliseconds(static_cast<std::int64_t>(serverTime)));
}
UNFINISHED std::int64_t TimerSvc::GetTodayMillisecond() {
    return static_cast<std::int64_t>(serverTime / DayMilliseconds) *
           static_cast<std::int64_t>(DayMilliseconds);
}
UNFINISHED double KvTimer::ConvertToTimeStamp(LocalTime time, bool) {
    return static_cast<double>(time.time_since_epoch().count());
}
UNFINISHED std::int64_t Tools::GetTimestamp() {
    return static_cast<std::int64_t>(DeviceClock::UtcMilliseconds());
}
UNFINISHED bool Tools::IsUnlockFunction(int) {
    return false;
}
UNFINISHED std::string Tools::LanguageColumn(std::string_view key) {
    return std::string(key);
}
UNFINISHED bool GameManager::IsInLevel() const {
    return false;
}
UNFINISHED int GameManager::GetTrapBuildCount(TrapType) const {
    return 0;
}
UNFINISHED int GameManager::GetTrapUpgradeUltimateCCValue(TrapType) const {
    return 0;
}
UNFINISHED void GameManager::PushCardBag(TrapType, int) {}
UNFINISHED void GUIManager::ShowUI(UIName, PageOpenedCallback) {}
UNFINISHED void GUIManager::CloseUI(UIName) {}
UNFINISHED void GUIManager::ShowTipViewByI2(std::string_view) {}
UNFINISHED void RedDotSystem::UpdateRedDotState(std::string_view) {}
