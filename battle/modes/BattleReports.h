#pragma once

// What analytics learn of a battle from its pages.

/// The level was begun once more.
void CountPlay(int level);
/// Which traps and which hero were taken along.
void ReportLoadout();
/// Keeps level and name of the traps taken along, for the reports of this battle.
void NoteTrapsOfBattle();
/// How often each of them was built and upgraded.
void ReportTrapUse();
/// The level is played again, right from its result.
void ReportLevelAgain();
/// The level was won or lost, and how long that took.
void ReportLevelEnd(bool isWin);
