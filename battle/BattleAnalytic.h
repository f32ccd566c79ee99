#pragma once

/// What is counted in a battle, for its result, missions and achievements.
struct BattleAnalytic {
    int KillUnitCount = 0;
    int MultiKillLaunchCount = 0;  // chains of 30 kills and more
    int CurMaxMultiKillCount = 0;  // the longest chain, from 10 on
    int UsageRoleSkillCount = 0;
    int UpgradeCountCharacter = 0;  // trap upgrades bought
};
