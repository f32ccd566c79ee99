#include "battle/traps/equipment/EquipmentBlows.h"

#include "battle/units/Unit.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "data/formulas/CalcUtility.h"
#include "engine/base/Random.h"

namespace {

/// Works the damage out, and leaves the target as tough as it was: a hit makes enemies tougher against the
/// next ones, however weak it was, so an item that strikes all the time would cost more than it brings.
float DamageOfItem(IHittable& target, float value, AttackType type) {
    constexpr int NoTrap = -1;
    UnitDefence* const unit = target.FindDefence();
    if (!unit) return CalcUtility::GetDamage(target, value, type, NoTrap);
    const float toughness = unit->damageResistanceMultiplier;
    const float timeLeft = unit->resistanceTimer;
    const float damage = CalcUtility::GetDamage(target, value, type, NoTrap);
    unit->damageResistanceMultiplier = toughness;
    unit->resistanceTimer = timeLeft;
    return damage;
}

}  // namespace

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
    if (target.IsDie() || !CalcUtility::CalculateCamp(CampType::Player, target.GetCampType())) return false;
    const HittableRef life(&target);
    target.BeAttack(DamageOfItem(target, value, type), reason);
    return !life || life->IsDie();
}

void EquipmentBlows::Blast(Vec2 center, float radius, float value, LayerMask layers) {
    Trap::HitUnitWithCirle<IHittable>(
        center, radius, layers, [value](IHittable& target) { Hurt(target, value, AttackType::Explode); });
}
