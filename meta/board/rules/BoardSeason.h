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
/// Empty outside of the season, and while the settings or the server's time are missing.
std::optional<Times> FindTimes();
/// Whether the season runs and the player has come far enough to take part.
bool IsOpen();
/// Whether it is certain that no season runs. The event's windows close then.
bool IsOutOfSeason();
/// Whether the settings name a season at all.
bool IsNamed();

/// Called when the home window is built. Dice are lost when their season has ended and the settings, asked
/// for since then, name no other; everything else on the board stays.
void DropDiceAfterEnd();
/// Called by the button of the hero who is won on the board. Opens the board, or says why it is closed.
void OpenForHero();

}  // namespace BoardSeason
