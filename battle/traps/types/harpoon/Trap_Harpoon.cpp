#include "battle/traps/types/harpoon/Trap_Harpoon.h"

#include <algorithm>

#include "battle/IHittable.h"
#include "battle/UnitDeathReason.h"
#include "battle/traps/TrapState.h"
#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/harpoon/Projectile_Harpoon.h"
#include "battle/traps/types/lightning/Projectile_Lightning.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/rewards/Deal.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr float BetweenHarpoons = 0.121f;
constexpr float TearSeconds = 0.3f;
constexpr Vec2 LeapBox{3.6f, 3.6f};

}  // namespace

void Trap_Harpoon::Init(const TrapSheet& sheet, Vec2 facing) {
    Trap::Init(sheet, facing);
    pullDuration = CardValue(sheet.param2);
    pullDamageMultiplier = CardValue(sheet.param1);
}

void Trap_Harpoon::Recycle() {
    Recall();
    Trap::Recycle();
}

// ---- A volley

void Trap_Harpoon::AttackStateEnter() {
    volley = {};
    projectile_Harpoons.clear();
    curLightningCount = cc_4_2_LightningCount;
    skeletonAnimation->Play(attack, PlayMode::Once);
}

void Trap_Harpoon::AttackTrigger() {
    PlaySound(SoundDefine::harpoon_fire);
    if (maxProjectileCount < 2) Fire(0.0f);
    for (const float side : {-BetweenHarpoons, BetweenHarpoons}) {
        for (int i = 1; i <= maxProjectileCount / 2; ++i)
            Fire(side * static_cast<float>(i));
    }
    if (volley.fired == 0) ChangeState(TrapState::CoolDown);
}

void Trap_Harpoon::Fire(float aside) {
    auto* harpoon =
        ProjectileManager::Instance().Get<Projectile_Harpoon>(ProjectileDefine::PROJECTILE_HARPOON);
    if (!harpoon) return;
    harpoon->SetSkin(Tier());
    harpoon->Throw(*this, Rotated(trapOrientation, -90.0f) * aside,
                   Rotated(trapOrientation, GameRandom().Range(-2.0f, 2.0f)));
    projectile_Harpoons.emplace_back(harpoon);
    ++volley.fired;
}

void Trap_Harpoon::PullOver() {
    if (++volley.returned < volley.fired || CurState() != TrapState::Attack) return;
    if (!GetTier(1, 2) || volley.killed < volley.fired) return ChangeState(TrapState::CoolDown);
    volley.resetTime = GameManager::Instance().gameTime + cc_1_2_ResetTime;
}

void Trap_Harpoon::AttackStateHandle() {
    if (volley.resetTime && GameManager::Instance().gameTime >= *volley.resetTime)
        ChangeState(TrapState::Reload);
}

void Trap_Harpoon::ReloadStateEnter() {
    ReloadThenIdle();
    PlaySound(SoundDefine::harpoon_reload);
}

void Trap_Harpoon::SilenceStateEnter() {
    Recall();
    Trap::SilenceStateEnter();
}

void Trap_Harpoon::Recall() {
    for (const Ref<Projectile_Harpoon>& harpoon : projectile_Harpoons) {
        if (harpoon) harpoon->Recycle();
    }
}

// ---- What a harpoon does

void Trap_Harpoon::Hit(Projectile&, IHittable& target) {
    const Ref<Unit> unit = target.AsUnit();
    if (!unit) return void(Strike(target, GetATK(), AttackType::Physic, -1));
    const float value = GetATK();
    Strike(target, value + std::min(value * target.MaxHp() * cc_3_2_ExtraHpDamageMultiplier,
                                    value * cc_3_2_ExtraHpDamageMax));
    if (unit && GetTier(4, 2)) OnLightningLaunch(*unit, unit->RootPosition(), false);
    if (!unit || unit->IsDie()) ++volley.killed;
}

void Trap_Harpoon::OnPullUnit(Vec2 way, Unit& unit) {
    if (!skeletonAnimation->IsPlaying("pull")) skeletonAnimation->Play("pull");
    unit.m_rigidbody2D->AddImpulse(way.Normalized() * (Time().delta * 0.15f * GetForce()));
    if (unit.BePullCount() >= 2 || GetTier(3, 1)) Tear(unit);
}

void Trap_Harpoon::Tear(Unit& unit) {
    const float now = GameManager::Instance().gameTime;
    if (now - damageFlagTime < TearSeconds) return;
    damageFlagTime = now;
    const float tear = GetATK() * TearSeconds * pullDamageMultiplier;
    Blow(tear * cc_3_1_TearExtraDamageMultiplier + (unit.BePullCount() >= 2 ? tear : 0.0f))
        .Deal(unit, UnitDeathReason::HookRopeTear);
}

void Trap_Harpoon::OnUnitTriggerOrigin(Unit& unit) {
    if (!GetTier(2, 1)) return;
    EffectManager::Instance().PlayEffect(EffectDefine::EF_SHOCK, unit.RealPosition());
    Strike(unit, trapData.ATK * cc_2_1_OnUnitTriggerOriginDamageMultiplier);
}

// ---- Lightning along the rope

Unit* Trap_Harpoon::FindAttackObject(int currentId, Vec2 position) {
    return hitUnit.FindNext(position, LeapBox, trapData.usableRangeType, currentId).unit;
}

void Trap_Harpoon::OnLightningLaunch(Unit& unit, Vec2 origin, bool isSingle) {
    Projectile_Lightning::Send(
        *this, origin, unit, [this](Unit& struck, bool) { Shock(struck); }, isSingle);
}

void Trap_Harpoon::Shock(Unit& unit) {
    if (Strike(unit, cc_4_2_LightningDamageMultiplier * GetATK(), AttackType::Lightning, damageSource,
               UnitDeathReason::Electric))
        return;
    unit.AddFixedState(StateType::Dizziness, 0.0f, DrawLightningStun().value_or(2.0f), "AUTO");
}

void Trap_Harpoon::EndLightning() {
    curLightningCount = 0;
    ClearRecord();
}

void Trap_Harpoon::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(2, 2):
            UniversalAttackChange(row.attackUp);
            UniversalForceChange(row.forceUP);
            pullDamageMultiplier += row.param1;
            break;
        case Trait(1, 2):
            UniversalAttackChange(row.attackUp);
            cc_1_2_ResetTime = row.param2;
            break;
        case Trait(2, 1):
            cc_2_1_OnUnitTriggerOriginDamageMultiplier = row.param2;
            break;
        case Trait(3, 1):
            cc_3_1_TearExtraDamageMultiplier = row.param2;
            break;
        case Trait(3, 2):
            cc_3_2_ExtraHpDamageMultiplier = row.param1;
            cc_3_2_ExtraHpDamageMax = row.param2;
            break;
        case Trait(4, 1):
            UniversalAttackChange(row.attackUp);
            UniversalForceChange(row.forceUP);
            maxProjectileCount = RoundHalfEven(row.param1);
            break;
        case Trait(4, 2):
            cc_4_2_LightningDamageMultiplier = row.param1;
            cc_4_2_LightningCount = RoundHalfEven(row.param2);
            break;
    }
}
