/*
 * Burns the units on one tile in pulses a second apart until its time is up, then returns to the
 * pool. `Init` must run on each launch, since it resets both clocks.
 */
#include "battle/traps/equipment/FlameBlock.h"

#include "battle/map/MapConstants.h"
#include "battle/traps/Trap.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/time/FrameTime.h"

void FlameBlock::Init(float burnValue, float seconds) {
    atkValue = burnValue;
    duration = seconds;
    // A full second is on the clock already, so the first frame pulses. With 3 seconds to go it
    // pulses at about 0, 1 and 2; at 3 it is recycled before a fourth.
    timer = 1.0f;
}

void FlameBlock::OnFrame() {
    constexpr int BurnStateRow = 7001;
    duration -= Time().delta;
    if (duration <= 0.0f) return Recycle();
    timer += Time().delta;
    if (timer < 1.0f) return;
    // Subtracting keeps the surplus of a long frame, so the pulses don't drift.
    timer -= 1.0f;
    const auto* burn = DataManager::Instance().GetData<StateSheet>(BurnStateRow);
    if (!burn) return;
    Trap::HitUnitWithRectangle<Unit>(GetObject().Position(), {MapConstants::TileSize, MapConstants::TileSize},
                                     ActorDefine::TRAP_ATK_LAYER, [&](Unit& unit) {
                                         if (IsFoe(unit, TrapUsableRange::All))
                                             Ignite(unit, atkValue, burn->stateTime);
                                     });
}
