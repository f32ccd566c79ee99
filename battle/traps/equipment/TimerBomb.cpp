/*
 * Runs two triggers into one explosion: the countdown in `OnFrame` and the carrier's `OnDie`.
 * `Explode` switches the bomb off before it hurts anyone, so the second trigger finds it spent.
 */
#include "battle/traps/equipment/TimerBomb.h"

#include "battle/map/MapConstants.h"
#include "battle/traps/equipment/EquipmentBlows.h"
#include "battle/units/Unit.h"
#include "engine/time/FrameTime.h"

void TimerBomb::Afflict(Unit& unit, float damage, float healthShare) {
    TimerBomb& bomb = unit.GetObject().Add<TimerBomb>();
    bomb.damage = damage;
    bomb.healthShare = healthShare;
    bomb.Show(EffectDefine::EF_TIMERBOMB);
    unit.OnDie += {&bomb, &TimerBomb::Explode};
}

void TimerBomb::OnFrame() {
    timer -= Time().delta;
    if (timer <= 0.0f) Explode(*unit);
}

void TimerBomb::Explode(Unit& carrier) {
    SetEnabled(false);  // first, since the blast may kill the carrier
    const Vec2 place = carrier.RealPosition();
    EquipmentBlows::ExplosionCue(place);
    Trap::HitUnitWithCirle<IHittable>(
        place, MapConstants::TileSize, ActorDefine::TRAP_ATK_LAYER, [this](IHittable& target) {
            // The share is taken from each target's own full health: 50 damage and a share of 0.1
            // cost a target with 200 health 70.
            EquipmentBlows::Hurt(target, damage + healthShare * target.MaxHp(), AttackType::Explode);
        });
}
