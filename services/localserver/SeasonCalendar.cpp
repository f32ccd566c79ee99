#include "services/localserver/SeasonCalendar.h"

#include <algorithm>

#include "data/save/PlayerDataStruct.h"
#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "services/platform/DateText.h"

using std::chrono::days;
using std::chrono::local_days;

namespace {

local_days LocalToday() {
    return std::chrono::floor<days>(DeviceLocalTime());
}

days LengthOf(std::string_view length) {
    const Json settings = ParseJson(LoadText("services/remote_settings.json"));
    return days(std::max(settings.at("seasons").at(length).get<int>(), 1));
}

}  // namespace

SeasonCalendar::SeasonCalendar(local_days firstDay, std::string_view length)
    : firstDay(firstDay), length(LengthOf(length)) {}

/// While the clock stands before the first day, the first season runs.
SeasonCalendar::SeasonCalendar(const PlayerDataStruct& game, std::string_view length)
    : SeasonCalendar(std::min(local_days(days(game.firstDay)), LocalToday()), length) {}

int SeasonCalendar::SeasonOf(local_days day) const {
    return static_cast<int>((day - firstDay) / length);
}

int SeasonCalendar::Running() const {
    return SeasonOf(LocalToday());
}

std::int64_t SeasonCalendar::Today() {
    return LocalToday().time_since_epoch().count();
}

std::int64_t SeasonCalendar::FirstStart() {
    constexpr auto key = "LOCAL_SERVER_FIRST_DAY";
    constexpr local_days far(std::chrono::year(2100) / 1 / 1);
    const int known = Preferences::GetInt(key, -1);
    if (known >= 0 && known < far.time_since_epoch().count()) return known;
    Preferences::SetInt(key, static_cast<int>(Today()));
    return Today();
}

/// The pass has a record for each season that the player has seen, so the newest one belongs to the last day
/// of play. If that doesn't follow from this device's first day, the season has only just begun: nobody loses
/// a day of it.
std::int64_t SeasonCalendar::FindFirstDay(const PlayerDataStruct& game) {
    int newest = 1;
    for (const auto& [season, record] : game.battlePassData.passData)
        newest = std::max(newest, season);
    const std::int64_t lastPlayed = game.lastDayTime > 0 ? std::min(game.lastDayTime, Today()) : Today();
    const SeasonCalendar here(local_days(days(FirstStart())), "passDays");
    if (here.SeasonOf(local_days(days(lastPlayed))) == newest - 1) return FirstStart();
    return lastPlayed - (newest - 1) * here.length.count();
}
