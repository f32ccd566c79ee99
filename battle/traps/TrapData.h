#pragma once

#include <string>

#include "data/GameTypes.h"

struct TrapSheet;

/// The strength of a trap in this life: its row at the player's card, and what has changed since.
struct TrapData {
    void Init(const TrapSheet& sheet);
    /// Makes the trap reload faster by that share; a negative one takes it back.
    void AddReloadBonus(float share) { SetReloadBonus(reloadBonus + static_cast<double>(share)); }

    std::string name;
    AttackType attackType = AttackType::Physic;
    TrapType trapType = TrapType::Dart;
    TrapUsableRange usableRangeType = TrapUsableRange::All;
    BuildType buildType = BuildType::Floor;
    int goldPrice = 0;  // blood stones spent on it; a sale gives back a part
    float ATK = 0.0f;
    float force = 0.0f;
    float coolDown = 0.0f;     // seconds
    float attackDelay = 0.0f;  // seconds from seeing an enemy to the attack
    int trapLv = 1;
    bool isPrebuilt = false;  // built by the map, not by the player
    int prebuiltLv = 1;       // the least level of a prebuilt trap

private:
    void SetReloadBonus(double bonus);

    float baseCoolDown = 0.0f;
    double reloadBonus = 0.0;  // a double, so that bonuses which come and go leave nothing behind
};
