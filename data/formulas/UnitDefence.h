#pragma once

#include <array>
#include <vector>

#include "data/GameTypes.h"
#include "engine/base/Recycled.h"

/// How a unit takes hits: what it resists, who has hit it lately, and how much tougher the hits have made it.
class UnitDefence {
public:
    CampType campType = CampType::Enemy;
    UnitType unitType = UnitType::Count;
    std::array<float, 5> resistance = {};  // by AttackType; 1 keeps off all damage
    float damageMultiplier = 1.0f;
    float damageResistanceMultiplier = 0.0f;  // grows with every hit
    float resistanceTimer = 0.0f;             // game seconds until it falls back to 0

    /// Notes who hit the unit. A source of 0 or below keeps a combo alive but doesn't count for it.
    void AddDamageSource(int source);
    int GetDamageSourceCount();
    /// Is called once a frame with the game seconds since the last one.
    void Update(float seconds);

private:
    void ForgetOldSources();

    RecycledVector<int> damageSources;
    double lastHit = 0.0;
};

/// Anything that can be hit, as the damage formula sees it. Barricades, tiles and decoys have no defence:
/// they take every hit in full.
class DamageTarget {
public:
    virtual ~DamageTarget() = default;
    virtual UnitDefence* FindDefence() { return nullptr; }
    virtual bool IsDie() const = 0;
    /// Shows the eagle eye's effect, because the hit found a weak spot.
    virtual void ShowEagleEye() {}
};
