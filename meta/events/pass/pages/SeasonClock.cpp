#include "meta/events/pass/pages/SeasonClock.h"

#include "core/time/TimeLeft.h"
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
    txt_time->SetText(TimeLeft::Text(remain.count() / 1000));
}
