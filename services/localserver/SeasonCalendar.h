#pragma once

#include <chrono>
#include <cstdint>
#include <string_view>

struct PlayerDataStruct;

/// One kind of season of a game that has no server to name them. They follow each other without a gap from
/// the player's first day on, so they are the same on every device of the account.
class SeasonCalendar {
public:
    /// `length`: which of the "seasons" in services/remote_settings.json says how many days each one has.
    SeasonCalendar(const PlayerDataStruct& game, std::string_view length);

    /// Returns the season of today; the first one is 0.
    int Running() const;
    std::chrono::local_days StartOf(int season) const { return firstDay + season * length; }

    // Days as `PlayerDataStruct::firstDay` has them.
    static std::int64_t Today();
    /// Returns the day on which the game was first started on this device.
    static std::int64_t FirstStart();
    /// Finds out the first day of a game that an older version has written, perhaps on another device.
    static std::int64_t FindFirstDay(const PlayerDataStruct& game);

private:
    SeasonCalendar(std::chrono::local_days firstDay, std::string_view length);
    int SeasonOf(std::chrono::local_days day) const;

    std::chrono::local_days firstDay;
    std::chrono::days length;
};
