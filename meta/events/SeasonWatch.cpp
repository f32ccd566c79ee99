#include "meta/events/SeasonWatch.h"

#include "core/boot/GameLoader.h"
#include "core/remote/RemoteSettings.h"
#include "core/time/TimerSvc.h"
#include "meta/board/rules/BoardSeason.h"
#include "meta/events/pass/BattlePassSystem.h"

namespace {

bool AreNamedSeasonsRunning() {
    if (!RemoteConfig() || !TimerSvc::CheckServerTime()) return true;
    const bool hasPass = !RemoteConfig()->battlePassData.seasonDic.IsEmpty();
    return (!BoardSeason::IsNamed() || BoardSeason::FindTimes()) &&
           (!hasPass || BattlePassSystem::Instance().GetCurrentSeason().isCurrentSeason);
}

}  // namespace

void SeasonWatch::Watch() {
    constexpr double pause = 300'000.0;
    if (AreNamedSeasonsRunning()) return askedAt.reset();
    const double now = TimerSvc::serverTime;
    if (askedAt && (!asking->IsDone() || (now >= *askedAt && now < *askedAt + pause))) return;
    askedAt = now;
    asking = GameLoader::Instance().RenewRemoteSettings();
}
