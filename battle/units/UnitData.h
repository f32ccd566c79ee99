#pragma once

#include <cstdint>

#include "data/formulas/UnitDefence.h"

struct UnitSheet;

/// The strength of a unit in this life: its row at the battle's difficulty, and what has changed since. Camp,
/// kind and resistances are in the base class, which the damage formula reads.
class UnitData final : public UnitDefence {
public:
    void Init(const UnitSheet& sheet);
    /// Sets the share of every hit that the unit takes when nothing weakens it for a time.
    void SetDamageMultiplier(float base);
    float DamageMultiplier() const { return damageMultiplier; }
    /// Sets how much more it takes for now, in place of what was set before.
    void SetDamageBonus(float more);

    MoveType moveType = MoveType::Land;
    float hp = 0.0f;  // full health
    float atk = 0.0f;
    float originMoveSpeed = 0.0f;  // world units a second, as born
    float moveSpeed = 0.0f;
    float mass = 1.0f;
    float linerDrag = 0.0f;
    int killGoldBonus = 0;  // blood stones for the kill
    int gold = 0;
    std::int64_t EXP = 0;
    float attackCoolDown = 0.0f;  // seconds
    float attackRnage = 0.0f;     // world units beyond the two colliders
    float compressionMultiplier = 1.0f;

private:
    float damageMultiplierBase = 1.0f;
    float damageBonus = 0.0f;
};
