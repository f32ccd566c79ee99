#include "meta/events/pass/pages/SeasonClock.h"

#include "core/time/TimerSvc.h"
#include "engine/system/Languages.h"
#include "engine/time/FrameTime.h"
#include "meta/events/pass/BattlePassSystem.h"

void SeasonClock::OnEnable() {
    Print();
}

void SeasonClock::OnFrame() {
    checkRemainTimer += Time().realDelta;
    if (checkRemainTimer >= 1.0f) Print();
}

void SeasonClock::Print() {
    checkRemainTimer = 0.0f;
    const std::chrono::milliseconds remain = BattlePassSystem::Instance().GetCurrentSeason().remain;
    const KvTimer::RemainTimeData left = TimerSvc::GetRemainTimeMill(static_cast<double>(remain.count()));
    TextParameters parts;
    parts["Day"] = TimerSvc::GetTimeStr(left.day);
    parts["Hour"] = TimerSvc::GetTimeStr(left.hour);
    parts["Minute"] = TimerSvc::GetTimeStr(left.minute);
    parts["Second"] = TimerSvc::GetTimeStr(left.second);
    txt_time->SetText(Languages::Translate(left.day >= 1 ? "BattlePass_Days" : "BattlePass_Hours", parts));
}
