#include "services/localserver/LocalSettings.h"

#include <algorithm>

#include "data/formulas/Globality.h"
#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "services/platform/DateText.h"

namespace {

using std::chrono::days;
using std::chrono::local_days;

local_days LocalToday() {
    return std::chrono::floor<days>(DeviceLocalTime());
}

local_days FirstDay() {
    constexpr auto key = "LOCAL_SERVER_FIRST_DAY";
    constexpr local_days far(std::chrono::year(2100) / 1 / 1);
    const int known = Preferences::GetInt(key, -1);
    if (known >= 0 && known < far.time_since_epoch().count()) return local_days(days(known));
    Preferences::SetInt(key, Saturate32(LocalToday().time_since_epoch().count()));
    return LocalToday();
}

/// Counts the seasons from 0; the number is negative when the clock has been set back.
int RunningSeason(int seasonDays) {
    return Truncate(std::floor(static_cast<double>((LocalToday() - FirstDay()).count()) / seasonDays));
}

Json SeasonTimes(int number, int seasonDays) {
    const auto start = [&](int season) {
        return DateText(FirstDay() + days(season * seasonDays)).substr(0, 10) + "-00";
    };
    return {{"startTime", start(number)}, {"endTime", start(number + 1)}};
}

/// Gives the running season and the next, so that a game that is left open can go on into it. The rows of the
/// seasons repeat, but their numbers never do, because the save has a record for each number. Days before the
/// first one belong to the first season.
Json PassSeasons(const std::vector<int>& rows, int seasonDays) {
    Json seasons = Json::object();
    const int running = RunningSeason(seasonDays), count = static_cast<int>(rows.size());
    for (int key = 1; key <= 2 && count > 0; ++key) {
        const int number = running + key - 1;
        Json& season = seasons[std::to_string(key)] = SeasonTimes(number, seasonDays);
        const int passed = std::max(number, 0);
        season["season"] = passed + 1;
        season["row"] = rows[static_cast<std::size_t>(passed % count)];
    }
    return {{"currentSeason", 1}, {"seasonDic", seasons}};
}

Json GameSettings() {
    Json settings = ParseJson(LoadText("services/remote_settings.json"));
    const Json seasons = settings.at("seasons");
    const int boardDays = std::max(seasons.at("boardDays").get<int>(), 1);
    settings["battlePassData"] =
        PassSeasons(seasons.at("passRows"), std::max(seasons.at("passDays").get<int>(), 1));
    settings["monopoly"] = SeasonTimes(RunningSeason(boardDays), boardDays);
    return settings;
}

/// Makes the list of mails. A mail's id is also the time at which it was written.
Json Mails() {
    Json list = ParseJson(LoadText("services/mails.json"));
    std::int64_t written = std::chrono::milliseconds(FirstDay().time_since_epoch()).count();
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
