#pragma once

// Tells those who count of what happens in a battle: analytics, missions, achievements and events.

#include <string>
#include <string_view>

#include "battle/UnitDeathReason.h"

class Unit;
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

/// Reports an enemy that was killed or won over, for the daily missions.
void ReportBeatenEnemy(const Unit& unit, UnitDeathReason reason);
/// Reports that the ground has killed an enemy.
void ReportTerrainKill();
/// Reports how many kills have followed each other quickly. Called after each of them.
void ReportKillChain(int length);
/// Reports that a chain of kills has become a long one.
void ReportLongKillChain();
/// Reports the death of a unit of either side, also one that has reached the portal. Units that were only won
/// over are not reported here.
void ReportUnitDeath(const Unit& unit);
