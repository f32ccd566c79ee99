#include "meta/board/rules/BoardSeason.h"

#include "core/Tools.h"
#include "core/remote/RemoteSettings.h"
#include "core/remote/RemoteSettingsData.h"
#include "core/remote/SeasonTime.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "engine/base/Log.h"
#include "meta/board/RedDot_MenuMonopolyEvnet_Root.h"
#include "meta/events/SeasonWatch.h"
#include "ui/pages/GUIManager.h"

namespace {

struct SeasonDates {
    LocalTime start;
    LocalTime end;
};

bool CanTellSeason() {
    return RemoteConfig() && TimerSvc::CheckServerTime();
}

std::optional<SeasonDates> FindDates() {
    if (!CanTellSeason()) return std::nullopt;
    const std::optional<LocalTime> start = GetSeasonTimeData(RemoteConfig()->monopoly.startTime);
    const std::optional<LocalTime> end = GetSeasonTimeData(RemoteConfig()->monopoly.endTime);
    if (!start || !end) return std::nullopt;
    return SeasonDates{*start, *end};
}

}  // namespace

std::optional<BoardSeason::Times> BoardSeason::FindTimes() {
    const std::optional<SeasonDates> season = FindDates();
    const LocalTime now = TimerSvc::GetServerTime();
    if (!season || now < season->start || now > season->end) return std::nullopt;
    return Times{now - season->start, season->end - now};
}

bool BoardSeason::IsOpen() {
    return FindTimes() && Tools::IsUnlockFunction(Feature::Board);
}

bool BoardSeason::IsOutOfSeason() {
    return CanTellSeason() && !FindTimes() && SeasonWatch::Instance().HasAsked();
}

bool BoardSeason::IsNamed() {
    return RemoteConfig() && RemoteConfig()->monopoly.endTime != Remote_MonopolyDefine{}.endTime;
}

void BoardSeason::DropDiceAfterEnd() {
    if (!CanTellSeason()) return;
    const std::optional<SeasonDates> season = FindDates();
    if (!season) return LogError("remote settings: the times of the board's season can't be read");
    const std::optional<LocalTime> answeredAt = RemoteConfigTime();
    if (!IsNamed() || TimerSvc::GetServerTime() <= season->end) return;
    if (!answeredAt || *answeredAt <= season->end) return;  // the next season may run already
    MonopolyPlayerData& token = PlayerData::Instance().data.monopolyDataV2.monopolyPlayerData;
    if (token.diceTime > season->end.time_since_epoch().count())
        return;  // paid for before, and only just come
    token.diceCount = token.controlDiceCount = 0;
    RedDot_MenuMonopolyEvnet_Root::UpdateMonopolyRedDot();
}

void BoardSeason::OpenForHero() {
    if (!FindDates()) return;
    GUIManager& pages = GUIManager::Instance();
    if (!FindTimes()) return pages.ShowTipViewByI2("Common_EventPassed");
    if (!IsOpen()) return pages.ShowTipViewByI2("Common_EventNotUnlock");
    pages.ShowUI(UIName::MonopolyEvent);
}
