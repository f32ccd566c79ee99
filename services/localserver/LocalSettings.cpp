#include "services/localserver/LocalSettings.h"

#include <chrono>

#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "services/localserver/SeasonCalendar.h"
#include "services/platform/DateText.h"

namespace {

Json SeasonTimes(const SeasonCalendar& calendar, int season) {
    const auto start = [&](int number) { return DateText(calendar.StartOf(number)).substr(0, 10) + "-00"; };
    return {{"startTime", start(season)}, {"endTime", start(season + 1)}};
}

/// Gives the running season and the next, so that a game that is left open can go on into it. The rows of the
/// seasons repeat, but their numbers never do, because the save has a record for each number.
Json PassSeasons(const SeasonCalendar& calendar, const std::vector<int>& rows) {
    Json seasons = Json::object();
    const int running = calendar.Running(), count = static_cast<int>(rows.size());
    for (int key = 1; key <= 2 && count > 0; ++key) {
        const int number = running + key - 1;
        Json& season = seasons[std::to_string(key)] = SeasonTimes(calendar, number);
        season["season"] = number + 1;
        season["row"] = rows[static_cast<std::size_t>(number % count)];
    }
    return {{"currentSeason", 1}, {"seasonDic", seasons}};
}

Json GameSettings() {
    const PlayerDataStruct& player = PlayerData::Instance().data;
    Json settings = ParseJson(LoadText("services/remote_settings.json"));
    settings["battlePassData"] =
        PassSeasons(SeasonCalendar(player, "passDays"), settings.at("seasons").at("passRows"));
    const SeasonCalendar board(player, "boardDays");
    settings["monopoly"] = SeasonTimes(board, board.Running());
    return settings;
}

/// Makes the list of mails. A mail's id is also the time at which it was written: the device's first day, not
/// the player's, since a letter with another id would come again.
Json Mails() {
    Json list = ParseJson(LoadText("services/mails.json"));
    std::int64_t written = std::chrono::milliseconds(std::chrono::days(SeasonCalendar::FirstStart())).count();
    for (Json& mail : list.at("mails"))
        mail["id"] = std::to_string(written++);
    return list;
}

}  // namespace

std::optional<Json> LocalSettings::Find(std::string_view appId) {
    if (appId == Globality::RemoteSettingAppId) return GameSettings();
    if (appId == Globality::RemoteMailSettingAppId) return Mails();
    return std::nullopt;
}
