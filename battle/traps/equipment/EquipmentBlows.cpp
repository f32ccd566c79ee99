#include "battle/traps/equipment/EquipmentBlows.h"

#include "battle/units/Unit.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "data/formulas/CalcUtility.h"
#include "engine/base/Random.h"

bool EquipmentBlows::Chance(float probability) {
    return GameRandom().Value() <= probability;
}

void EquipmentBlows::Stun(Unit& unit, float seconds) {
    unit.AddFixedState(StateType::Dizziness, 0.0f, seconds, "AUTO");
}

void EquipmentBlows::StunOnLanding(Unit& unit, float seconds) {
    unit.OnBlowUpEndOnce += [seconds](Unit& landed) { Stun(landed, seconds); };
}

void EquipmentBlows::ExplosionCue(Vec2 point, std::string_view effect) {
    SoundManager::Instance().PlaySound(point, SoundDefine::explosion);
    EffectManager::Instance().PlayEffect(effect, point);
}

bool EquipmentBlows::Hurt(IHittable& target, float value, AttackType type, UnitDeathReason reason) {
    constexpr int NoTrap = -1;
    if (target.IsDie() || !CalcUtility::CalculateCamp(CampType::Player, target.GetCampType())) return false;
    const HittableRef life(&target);
    target.BeAttack(CalcUtility::GetDamage(target, value, type, NoTrap), reason);
    return !life || life->IsDie();
}

void EquipmentBlows::Blast(Vec2 center, float radius, float value, LayerMask layers) {
    Trap::HitUnitWithCirle<IHittable>(
        center, radius, layers, [value](IHittable& target) { Hurt(target, value, AttackType::Explode); });
}
