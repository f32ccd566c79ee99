#pragma once

/// The bonuses of the active blessings. `GameManager::MatchVideoBuff` updates them from the save.
class VideoBuff {
public:
    /// Adds to a bonus: 1 gold of a result, 2 build price, 3 skill cool-down, 4 trap attack, 5 hearts. Other
    /// numbers are ignored.
    static void AddBuff(int buffType, float value);
    /// Removes all bonuses, so that the blessings of one account don't reach another.
    static void Reset();

    static inline float _videoBuff_ResultGoldMultiplier = 0.0f;
    static inline float _videoBuff_TrapBuildCostMultiplier = 0.0f;
    static inline float _videoBuff_RoleSkillCdMultiplier = 0.0f;
    static inline float _videoBuff_TrapATKMultiplier = 0.0f;
    static inline float _videoBuff_InitalRoleHpAdd = 0.0f;
};
