#pragma once

// What analytics learn of a battle from its pages.

#include <string>
#include <string_view>

struct Levels;

/// How analytics name a level.
std::string ReportNameOf(const Levels& level);

/// The level was begun once more.
void CountPlay(int level);
/// Which traps and which hero were taken along.
void ReportLoadout();
/// Keeps level and name of the traps taken along, for the reports of this battle, and tells of its start.
void ReportLevelStart();
/// How often each of them was built and upgraded.
void ReportTrapUse();
/// The player has paid for the level, on its map or right at its last result.
void ReportLevelBegin(const Levels& level);
/// The level was won or lost, and how long that took.
void ReportLevelEnd(bool isWin, int stars);
/// The player has left it before its end: "Exit" or "ReStart".
void ReportLevelLeft(std::string_view how);
