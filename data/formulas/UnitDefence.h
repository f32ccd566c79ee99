#pragma once

#include <array>
#include <vector>

#include "data/GameTypes.h"
#include "engine/base/Recycled.h"

/// How a unit takes hits: what it resists, who hit it lately, and how much it has hardened under fire.
class UnitDefence {
public:
    CampType campType = CampType::Enemy;
    UnitType unitType = UnitType::Count;
    std::array<float, 5> resistance = {};  // by AttackType; 1 resists all
    float damageMultiplier = 1.0f;
    float damageResistanceMultiplier = 0.0f;  // built up under fire
    float resistanceTimer = 0.0f;             // game seconds until that falls away

    /// Sources up to 0 are nobody: they keep a combo alive but never count.
    void AddDamageSource(int source);
    int GetDamageSourceCount();
    /// Once a frame, with the game seconds since the last.
    void Update(float seconds);

private:
    void ForgetOldSources();

    RecycledVector<int> damageSources;
    double lastHit = 0.0;
};

/// Whatever can be hit, as the damage formula sees it. Barricades, tiles and decoys have no defence: they
/// take hits as they come.
class DamageTarget {
public:
    virtual ~DamageTarget() = default;
    virtual UnitDefence* FindDefence() { return nullptr; }
    virtual bool IsDie() const = 0;
    /// The hit found a weak spot: time for the eagle eye's effect.
    virtual void ShowEagleEye() {}
};
