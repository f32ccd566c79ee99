/*
 * Shrinks a unit's full health bite by bite, and pulls its current health down when that exceeds
 * the new limit.
 */
#include "battle/traps/equipment/GhostPossession.h"

#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "engine/time/FrameTime.h"

void GhostPossession::Afflict(Unit& unit, int seconds, float share) {
    GhostPossession& ghost = unit.GetObject().Add<GhostPossession>();
    ghost.duration = seconds;
    ghost.value = share;
    ghost.Show(EffectDefine::EF_GHOSTPOSSESSION);
    ghost.Launch();
}

void GhostPossession::OnFrame() {
    timer += Time().delta;
    if (timer < 1.0f) return;
    timer -= 1.0f;
    Launch();
    // The bite in `Afflict` isn't counted here: 5 seconds make 6 bites.
    if (--duration <= 0) SetEnabled(false);
}

void GhostPossession::Launch() {
    // Shares compound: with 0.1, a full health of 100 falls to 90, then 81.
    unit->unitData.hp *= 1.0f - value;
    if (unit->curHp <= unit->unitData.hp) return;
    unit->curHp = unit->unitData.hp;
    unit->DrawHpBar();
}
