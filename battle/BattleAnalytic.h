#pragma once

/// What is counted in a battle, for its result, missions and achievements.
struct BattleAnalytic {
    int KillUnitCount = 0;
    int MultiKillLaunchCount = 0;  // chains of 30 kills and more
    int CurMaxMultiKillCount = 0;  // the longest chain, from 10 on
    int UsageRoleSkillCount = 0;
    int UpgradeCountCharacter = 0;  // trap upgrades bought
    int LevelPassCount = 0;         // a battle counts twice when it is won

    /// The battle is won: tells the missions of its mode.
    void ReporterGameModeMission();
    /// The battle is over, won or lost.
    void ReporterMissionProgress();
};
