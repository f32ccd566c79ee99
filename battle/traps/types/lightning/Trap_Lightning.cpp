#include "battle/traps/types/lightning/Trap_Lightning.h"

#include <algorithm>

#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/types/lightning/Projectile_Lightning.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/puppet/Puppet.h"

namespace {

constexpr int Nobody = -1;

}  // namespace

// ---- Its life

void Trap_Lightning::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    maxLaunchCount = launchCount = RoundHalfEven(CardValue(sheet.param3));
    dizzinessEffectDuration = CardValue(sheet.param2);
}

void Trap_Lightning::Recycle() {
    lastLaunchCount = 1;
    loneFactor = 1.0f;
    pulseSeconds = pulseShare = 0.0f;
    pulseTime = -1.0f;
    hitUnit.clear();
    HideStaticElectric();
    Trap::Recycle();
}

void Trap_Lightning::OnFrame() {
    Trap::OnFrame();
    if (GetTier(4, 1)) PulseStaticElectric();
}

// ---- Its attack

bool Trap_Lightning::SightDetect() {
    if (!GameManager::Instance().GameRunning()) return false;
    const Unit* const unit = GetSingleUnit(AttackOrigin(), {width, length});
    return unit != nullptr;
}

void Trap_Lightning::AttackTrigger() {
    launchCount = maxLaunchCount;
    hitUnit.clear();
    if (Unit* unit = FindAttackObject(Nobody, AttackOrigin()))
        OnLightningLaunch(*unit, skeletonAnimation->BonePosition("arm"), isSingle);
}

Unit* Trap_Lightning::FindAttackObject(int currentId, Vec2 position) {
    Unit* nearest = nullptr;
    float nearestDistance = 0.0f;
    int candidates = 0;
    for (const PhysicsHit& hit :
         Physics::OverlapBox(position, {width, length}, 0.0f, ActorDefine::TRAP_ATK_LAYER)) {
        Unit* const unit = EnemyBehind(hit, {&currentId, 1});
        if (!unit || (!GetTier(3, 1) && WasStruck(*unit))) continue;
        ++candidates;
        const float distance = Distance(position, unit->stateSystem->Position());
        if (nearest && distance > nearestDistance) continue;
        nearest = unit;
        nearestDistance = distance;
    }
    isSingle = candidates == 1 && launchCount == maxLaunchCount;
    if (nearest && !WasStruck(*nearest)) hitUnit.push_back(nearest->uniqueId);
    return nearest;
}

bool Trap_Lightning::WasStruck(const Unit& unit) const {
    return std::ranges::find(hitUnit, unit.uniqueId) != hitUnit.end();
}

void Trap_Lightning::OnLightningLaunch(Unit& unit, Vec2 origin, bool isAlone) {
    auto* bolt =
        ProjectileManager::Instance().Get<Projectile_Lightning>(ProjectileDefine::PROJECTILE_LIGHTNING);
    if (!bolt) return;
    bolt->Launch(*this, origin, unit);
    OnHitUnit(unit, isAlone);
}

void Trap_Lightning::OnHitUnit(Unit& unit, bool isAlone) {
    const Ref<Unit> life = unit;
    OnHit(unit);
    if (!life) return;
    const float factor = isAlone && GetTier(3, 2) ? loneFactor : 1.0f;
    const bool isDead = Strike(unit, factor * GetATK(), AttackType::Lightning, -1, UnitDeathReason::Electric);
    if (!isDead) unit.AddFixedState(StateType::Dizziness, 0.0f, StunSeconds(), "AUTO");
}

float Trap_Lightning::StunSeconds() const {
    const float chance = AllAbility::LightningDizznessProbability();
    const bool isLong = chance > 0.0f && GameRandom().Value() <= chance;
    return isLong ? AllAbility::LightningDizznessDuration() : dizzinessEffectDuration;
}

void Trap_Lightning::EndLightning() {
    launchCount = 0;
    hitUnit.clear();
}

// ---- Charging

void Trap_Lightning::CoolDownStateEnter() {
    Trap::CoolDownStateEnter();
    coolDownSoundIndex = PlaySound(SoundDefine::lightning_charge, true);
}

void Trap_Lightning::CoolDownStateExit() {
    if (coolDownSoundIndex >= 0)
        SoundManager::Instance().StopSound(coolDownSoundIndex, SoundDefine::lightning_charge);
    coolDownSoundIndex = -1;
}

// ---- The static field

void Trap_Lightning::ShowStaticElectric() {
    staticElectric =
        EffectManager::Instance().GetAndPlayEffect(EffectDefine::EF_STATIC_ELECTRIC, TrapCenter(), false);
}

void Trap_Lightning::HideStaticElectric() {
    if (staticElectric) staticElectric->Recycle();
    staticElectric = nullptr;
}

void Trap_Lightning::PulseStaticElectric() {
    if (staticElectric) staticElectric->GetObject().SetPosition(TrapCenter());
    const float now = GameManager::Instance().gameTime;
    if (now - pulseTime < pulseSeconds) return;
    pulseTime = now;
    HitUnitWithRectangle<Unit>(AttackOrigin(), {width, length}, ActorDefine::TRAP_ATK_LAYER,
                               [this](Unit& unit) {
                                   if (!unit.IsDie() && IsEnemy(unit) && Reaches(unit))
                                       Strike(unit, GetATK() * pulseShare);
                               });
}

void Trap_Lightning::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(2, 2):
            UniversalAttackChange(row.attackUp);
            maxLaunchCount += RoundHalfEven(row.param1);
            break;
        case Trait(1, 2):
        case Trait(2, 1):
            dizzinessEffectDuration += row.param1;
            break;
        case Trait(3, 2):
            loneFactor = row.param1;
            break;
        case Trait(4, 1):
            pulseSeconds = row.param1;
            pulseShare = row.param2;
            ShowStaticElectric();
            break;
        case Trait(4, 2):
            lastLaunchCount = RoundHalfEven(row.param1);
            break;
    }
}
