#include "battle/traps/types/spin/Trap_5019_Spin.h"

#include <algorithm>
#include <optional>

#include "battle/IHittable.h"
#include "battle/UnitDeathReason.h"
#include "battle/traps/TrapState.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/shared/FoldingTrap.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/spin/Projectile_5019_Spin.h"
#include "battle/units/Unit.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

constexpr float PlainInterval = 0.3f;
constexpr float FullSpeed = 1.4f;
constexpr float StallSpeed = 0.45f;
constexpr float SpeedLostAHit = 0.5f;

}  // namespace

void Trap_5019_Spin::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    atkTime = 3.0f * (1.0f + LevelBonus(&TrapUpgradeSheet::param1));
}

void Trap_5019_Spin::IdleStateHandle() {
    SightHandle();
    if (!growingDamage.IsFull() && GameManager::Instance().GameState() == GameStateStruct::Gaming)
        growingDamage.Grow(Time().delta);
}

// ---- Rising

void Trap_5019_Spin::AttackReadyStateEnter() {
    FoldingTrap::AttackReadyStateEnter();
    knokTimer = 0.0f;
}

void Trap_5019_Spin::AttackReadyStateHandle() {
    constexpr float BetweenPushes = 0.2f;
    knokTimer += Time().delta;
    if (knokTimer < BetweenPushes) return;
    knokTimer = 0.0f;
    HitEnemiesInRange([this](Unit& unit) { PushAway(unit, cc_1_2_activeForceMultiple); });
}

void Trap_5019_Spin::PushAway(Unit& unit, float factor) const {
    Push(unit, (unit.RealPosition() - AttackOrigin()).Normalized() * (GetForce() * factor),
         PushMode::Impulse);
}

// ---- Whirling

void Trap_5019_Spin::AttackStateEnter() {
    curCoolDown = atk_timer = atk_Interval_timer = 0.0f;
    skeletonAnimation->Play(attack);
    whirl->SetActive(true);
    Fire();
}

void Trap_5019_Spin::AttackStateHandle() {
    FoldingTrap::AttackStateHandle();
    const float seconds = Time().delta;
    curRotate = std::fmod(curRotate + 1080.0f * seconds, 360.0f);
    OnLaunch();
    atk_timer += seconds;
    atk_Interval_timer += seconds;
    atkSpeed = std::min(atkSpeed + seconds / atkRealInterval, FullSpeed);
    if (atk_Interval_timer >= atkRealInterval) Pulse();
    ShowWhirl();
    if (atk_timer >= atkTime) ChangeState(TrapState::CoolDown);
}

void Trap_5019_Spin::Pulse() {
    atk_Interval_timer = 0.0f;
    Fire();
    if (GetTier(4, 2)) FireBullet();
    if (atkSpeed <= StallSpeed) atkSpeed = skeletonAnimation->timeScale = 0.0f;
}

/// Turns the whirl, which picks up speed again after a stall. Its light passes each place less than three
/// times a second, also in a fast battle: a lane full of quicker ones could cause seizures.
void Trap_5019_Spin::ShowWhirl() {
    float& pace = skeletonAnimation->timeScale;
    if (pace < 1.0f) pace = Clamp01(atkSpeed);
    const float seconds = std::min(Time().delta, Time().realDelta);
    whirl->SetLocalRotation(whirl->LocalRotation() - 900.0f * pace * seconds);
}

void Trap_5019_Spin::AttackStateExit() {
    growingDamage.Reset();
    atkSpeed = FullSpeed;
    whirl->SetActive(false);
    FoldingTrap::AttackStateExit();
}

void Trap_5019_Spin::Fire() {
    PlaySound(SoundDefine::trap_5019_spin);
    HitEnemiesInRange([this](Unit& unit) {
        if (atkSpeed < StallSpeed) return;
        atkSpeed -= SpeedLostAHit;
        AchievementSystem::ReportTrapEffect(TrapLogicEffect::blowup, entityID, attackTime, unit);
        if (Cut(unit)) return OnKillUnit(unit);
        TossUp(unit);
    });
}

bool Trap_5019_Spin::Cut(Unit& unit) {
    const Ref<Unit> life = unit;
    if (bleed)
        unit.AddFixedState(StateType::Bleed, bleed->stateHealthAttack * unit.MaxHp() / bleed->stateTime,
                           bleed->stateTime, "AUTO");
    if (!life) return true;
    const std::optional<float> stun = GetTier(2, 1) ? DrawLightningStun() : std::nullopt;
    if (stun) unit.AddFixedState(StateType::Dizziness, 0.0f, *stun, "AUTO");
    const bool isDead =
        stun ? Strike(unit, CutValue(), AttackType::Lightning, damageSource, UnitDeathReason::Electric)
             : Strike(unit, CutValue());
    if (life) PushAway(unit, 1.0f);
    return isDead;
}

// ---- Flying blades

void Trap_5019_Spin::FireBullet() {
    for (int i = 0; i < 8; ++i) {
        auto* blade =
            ProjectileManager::Instance().Get<Projectile_5019_Spin>(ProjectileDefine::Projectile_5019_Spin);
        if (!blade) return;
        blade->SetSource(*this, CutValue());
        blade->Launch(GetObject().Position(),
                      Rotated({0.0f, 1.0f}, 45.0f * static_cast<float>(i) - curRotate),
                      1 + Projectile::DrawPiercing());
    }
}

void Trap_5019_Spin::Hit(Projectile&, IHittable& target) {
    target.AsUnit() ? Cut(*target.AsUnit()) : Strike(target, CutValue());
}

void Trap_5019_Spin::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(3, 2):
            UniversalAttackChange(row.attackUp);
            break;
        case Trait(1, 2):
            cc_1_2_activeForceMultiple = 4.0f * row.forceUP;
            break;
        case Trait(2, 2):
            growingDamage.Learn(row);
            break;
        case Trait(3, 1):
            atkRealInterval -= row.param1 * PlainInterval;
            UniversalForceChange(row.forceUP);
            break;
        case Trait(4, 1):
            atkRealInterval -= row.param1 * PlainInterval;
            bleed = &StateRow(row.withBuff);
            break;
    }
}
