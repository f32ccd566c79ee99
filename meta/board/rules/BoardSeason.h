#pragma once

#include <chrono>
#include <optional>

/// When the board event runs: from the start to the end that the remote settings name, both included. Cheap
/// enough to be asked in every frame.
namespace BoardSeason {

struct Times {
    std::chrono::milliseconds passed;
    std::chrono::milliseconds left;
};
/// None outside of the season, and while the settings or the clock are missing.
std::optional<Times> FindTimes();
/// The season runs, and the player has come far enough to take part.
bool IsOpen();
/// Settings and clock say that no season runs: the event's windows close.
bool IsOutOfSeason();

/// As the home window is built. Dice don't outlast their season; all else on the board does.
void DropDiceAfterEnd();
/// For the button of the hero who is won there: opens the board, or says why not.
void OpenForHero();

}  // namespace BoardSeason
