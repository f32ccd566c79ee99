/*
 * Ties an affliction and its effect to the unit's object.
 */
#include "battle/traps/equipment/UnitAffliction.h"

#include "battle/units/Unit.h"
#include "core/pools/EffectManager.h"

void UnitAffliction::OnCreate() {
    unit = GetObject().Find<Unit>();
}

// Switching the component off is its end: it removes itself from the object, so a subclass
// finishes with `SetEnabled(false)`.
void UnitAffliction::OnDisable() {
    if (effect) effect->Recycle();
    GetObject().Remove(*this);
}

void UnitAffliction::Show(std::string_view effectName) {
    effect = EffectManager::Instance().GetEffect(effectName);
    if (effect) effect->SetFollowUnit(unit);
    if (effect) effect->Play(false);  // it has gone again when the unit is dead
}
