/*
 * Keeps a unit reeling through repeated stuns: `Afflict` deals the first, `OnFrame` the later
 * ones.
 */
#include "battle/traps/equipment/DrunkUnit.h"

#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/units/Unit.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr float StaggerSeconds = 2.0f;

}  // namespace

void DrunkUnit::Afflict(Unit& unit, float soberSeconds) {
    DrunkUnit* drunk = unit.GetObject().Find<DrunkUnit>();
    if (!drunk) drunk = &unit.GetObject().Add<DrunkUnit>();
    // Counted from the start of one stun to the next, so 3 sober seconds give an interval of 5.
    drunk->interval = soberSeconds + StaggerSeconds;
    EquipmentBlows::Stun(unit, StaggerSeconds);
}

void DrunkUnit::OnFrame() {
    timer += Time().delta;
    if (timer < interval) return;
    timer = 0.0f;
    EquipmentBlows::Stun(*unit, StaggerSeconds);
}
