#include "data/formulas/UnitDefence.h"

#include <algorithm>

#include "data/formulas/Globality.h"
#include "engine/time/FrameTime.h"

void UnitDefence::AddDamageSource(int source) {
    ForgetOldSources();
    lastHit = Time().now;
    if (source <= 0 || std::ranges::find(damageSources, source) != damageSources.end()) return;
    damageSources.push_back(source);
}

int UnitDefence::GetDamageSourceCount() {
    ForgetOldSources();
    return static_cast<int>(damageSources.size());
}

void UnitDefence::ForgetOldSources() {
    if (Time().now - lastHit > Globality::comboDamageDuration) damageSources.clear();
}

void UnitDefence::Update(float seconds) {
    if (resistanceTimer <= 0.0f) return;
    resistanceTimer -= seconds;
    if (resistanceTimer <= 0.0f) damageResistanceMultiplier = 0.0f;
}
