#include "battle/traps/types/spin/Equipment_Spin.h"

#include "battle/map/MapConstants.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "engine/time/FrameTime.h"

void Equipment_Spin::LoadSecondEntry() {
    Outer().OnKillUnit += {this, &Equipment_Spin::OnKillUnit};
}

void Equipment_Spin::LoadThirdEntry() {
    Outer().OnLaunch.Listen(*this, [this] { OnLaunch(); });
}

void Equipment_Spin::OnKillUnit(Unit& unit) {
    EquipmentBlows::ExplosionCue(unit.RealPosition());
    EquipmentBlows::Blast(trap->AttackOrigin(), MapConstants::TileSize, trap->GetATK() * eSheet->arg2);
}

void Equipment_Spin::OnLaunch() {
    constexpr float Side = 3.0f * MapConstants::TileSize;
    const float force = eSheet->arg3 * TrapLevel() * Time().delta * 60.0f;
    if (force <= 0.0f) return;
    Trap::HitUnitWithRectangle<Unit>(trap->AttackOrigin(), {Side, Side}, ActorDefine::TRAP_ATK_LAYER,
                                     [&](Unit& unit) {
                                         if (trap->IsEnemy(unit)) SwirlPull(unit, force, PushMode::Impulse);
                                     });
}
