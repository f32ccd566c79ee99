#pragma once

/// What the blessings add now. `GameManager::MatchVideoBuff` keeps them in line with the save.
class VideoBuff {
public:
    /// 1 gold of a result, 2 build price, 3 skill cool-down, 4 trap attack, 5 hearts; others are ignored.
    static void AddBuff(int buffType, float value);
    /// A blessing of one account must not reach another one.
    static void Reset();

    static inline float _videoBuff_ResultGoldMultiplier = 0.0f;
    static inline float _videoBuff_TrapBuildCostMultiplier = 0.0f;
    static inline float _videoBuff_RoleSkillCdMultiplier = 0.0f;
    static inline float _videoBuff_TrapATKMultiplier = 0.0f;
    static inline float _videoBuff_InitalRoleHpAdd = 0.0f;
};
