#pragma once

/// Counts what happens in a battle, for its result, the missions and the achievements.
struct BattleAnalytic {
    int KillUnitCount = 0;
    int MultiKillLaunchCount = 0;  // chains of 30 kills and more
    int CurMaxMultiKillCount = 0;  // the longest chain, from 10 on
    int UsageRoleSkillCount = 0;
    int UpgradeCountCharacter = 0;  // trap upgrades bought
    int LevelPassCount = 0;         // a battle counts twice when it is won

    /// Must be called when the battle is won: reports to the missions about the game mode.
    void ReporterGameModeMission();
    /// Must be called when the battle is over, won or lost.
    void ReporterMissionProgress();
};
