/*
 * Throws a bomb that lets BezierCalculate move it while its own timer waits for the same flight
 * time; it then pushes foes away from where it is and recycles itself.
 */
#include "battle/traps/types/joker/Projectile_5026_JokerBomb.h"

#include "battle/traps/Trap.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/joker/BezierCalculate.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "engine/time/FrameTime.h"

/// Throws it along a curve whose middle is raised by half the difference in height.
void Projectile_5026_JokerBomb::Launch(Vec2 start, Vec2 end, const Throw& newThrow) {
    thrown = newThrow;
    flyTimer = 0.0f;
    // From (0, 0) to (4, 2) the middle is (2, 1) raised by 1, so (2, 2); between equal heights the
    // path is straight.
    const Vec2 over = Lerp(start, end, 0.5f) + Vec2{0.0f, 0.5f * std::abs(end.y - start.y)};
    BezierCalculate::Instance().AddItem(*this, thrown.flyTime, {start, over, end});
}

void Projectile_5026_JokerBomb::OnFrame() {
    flyTimer += Time().delta;
    if (flyTimer < thrown.flyTime) return;
    // Burst comes first, because it reads the place and the blow that this bomb still holds.
    Burst();
    Recycle();
}

void Projectile_5026_JokerBomb::Burst() const {
    const Vec2 place = GetObject().Position();
    EquipmentBlows::ExplosionCue(place, EffectDefine::EF_TRAP_6208_1);
    Trap::HitUnitWithCirle<Unit>(place, thrown.radius, ActorDefine::TRAP_ATK_LAYER, [&](Unit& unit) {
        if (!IsFoe(unit, thrown.reach)) return;
        const Vec2 away = (unit.RealPosition() - place).Normalized();
        unit.Knock(away * thrown.force, PushSource::Trap_Joker, blow.record, false, PushMode::Impulse);
    });
}
