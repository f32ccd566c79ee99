#pragma once

struct RoleAbilityValues {
    int m_RoleHpAbility = 0;
    int m_RoleBloodStone = 0;
    int m_UnitDieExtraBonus = 0;
    int m_OnLevelStartShield = 0;
    float m_TrapBuildPunishReduceMultiplier = 0.0f;
    float m_TrapUpgradeCCEconomize = 0.0f;
    float m_HunterEagleEyeAbility = 0.0f;
    float m_RandomUnitExtraDamageMultiplier = 0.0f;
    int m_HaverstOfSoulLaunchValue = 0;
    int m_HaverstOfSoulRecoverValue = 0;
    int m_BarricadeFreeBuildCount = 0;
    float m_BarricadeBuildMultiplier = 0.0f;
    float m_HamsterBaseAtkMultiplier = 0.0f;
};

/// What the current hero and its passive skills add during a battle. Only AllAbility reads them.
class RoleAbility {
public:
    static inline RoleAbilityValues values;

    static void Load();
    static void ResetValue() { values = {}; }
};
