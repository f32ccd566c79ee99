#pragma once

// What analytics learn of a battle from its pages.

#include <string>
#include <string_view>

struct Levels;

/// Returns the name of a level for analytics.
std::string ReportNameOf(const Levels& level);

/// Counts that the level was begun once more.
void CountPlay(int level);
/// Reports which traps and which hero the player has taken along.
void ReportLoadout();
/// Keeps level and name of the traps taken along, for the reports of this battle, and reports its start.
void ReportLevelStart();
/// Reports how often each of these traps was built and upgraded.
void ReportTrapUse();
/// Reports that the player has paid for the level, on its map or right at its last result.
void ReportLevelBegin(const Levels& level);
/// Reports that the level was won or lost, and how long that took.
void ReportLevelEnd(bool isWin, int stars);
/// Reports that the player has left the battle before its end. `how`: "Exit" or "ReStart".
void ReportLevelLeft(std::string_view how);
