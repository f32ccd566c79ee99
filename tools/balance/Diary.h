#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

/// What the simulated player has at the end of each day, and whether that is what the economy owes him. All
/// of it is read from the running game's save, and printed.
class Diary {
public:
    static constexpr int DaysToOwnAll = 35;

    struct Battles {
        int wins = 0;  // in the campaign, as the losses
        int losses = 0;
        std::string challenge;  // how the endless run has ended
    };

    /// The next day's line of the table.
    void Write(const Battles& battles);
    /// The day on which each trap and hero came, and what he holds unspent.
    void PrintBelongings() const;
    /// A line for each promise. One whose day hasn't come is not broken yet.
    bool Judge() const;

private:
    struct Day {
        int wins = 0;
        int progress = 0;  // the last level of the campaign that is won
        int stars = 0;
        std::int64_t power = 0;
    };

    void NoteBelongings();
    /// The days count from 1; 0 for none.
    int DayOfWinning(int level) const;
    int FirstDayWithoutGain() const;
    int FirstDayStuck() const;
    bool JudgeDeadline(const std::string& what, int day, int lastDay) const;

    std::vector<Day> days;
    int dayOfLastTask = 0;  // of the main line, where one that he can't do holds up all that follow
    std::map<std::string, int>
        dayOfGain;  // by the name of what can be had without money; 0 while he lacks it
};
