#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

/// Prints what the simulated player has at the end of each day, read from the running game's save, and judges
/// whether the economy gives what it promises.
class Diary {
public:
    static constexpr int DaysToOwnAll = 35;

    struct Battles {
        int wins = 0;           // of the campaign's battles
        std::vector<int> lost;  // the levels of the others
        std::string challenge;  // how the battle of the endless challenge ended
    };

    /// Prints the next day's line of the table.
    void Write(const Battles& battles);
    /// Prints the day on which the player got each trap and hero, and what is left unspent.
    void PrintBelongings() const;
    /// Prints a line for each promise. A promise whose day hasn't come isn't broken yet.
    bool Judge() const;

private:
    struct Day {
        int wins = 0;
        int progress = 0;  // the last level of the campaign that was won
        int stars = 0;
        std::int64_t power = 0;
        int task = 0;  // of the main line
    };

    void NoteBelongings();
    /// Gives the day on which the level was won, counted from 1; 0 for none.
    int DayOfWinning(int level) const;
    int FirstDayWithoutGain() const;
    int FirstDayStuck() const;
    int FirstDayWithoutNewTask() const;
    bool JudgeDeadline(const std::string& what, int day, int lastDay) const;
    /// Also prints every level that has beaten the player more than once.
    bool JudgeLosses() const;

    std::vector<Day> days;
    // Day on which each trap and hero was gained that can be had without money; 0 while the player lacks it.
    std::map<std::string, int> dayOfGain;
    std::map<int, int> losses;  // by level
};
