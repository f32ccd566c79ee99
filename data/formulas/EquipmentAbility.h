#pragma once

struct EquipmentAbilityValues {
    int m_BarricadeFreeBuildCount = 0;
    float m_TrapAtkMultiplier = 0.0f;
    float m_TrapReloadMultiplier = 0.0f;
};

/// What the worn equipment adds to all traps during a battle. Only AllAbility reads them.
class EquipmentAbility {
public:
    static inline EquipmentAbilityValues values;

    static void Load();
    static void RestValue() { values = {}; }
};
