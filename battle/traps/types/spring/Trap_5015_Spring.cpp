#include "battle/traps/types/spring/Trap_5015_Spring.h"

#include <utility>

#include "battle/traps/projectiles/ProjectileDefine.h"
#include "battle/traps/projectiles/ProjectileManager.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/traps/types/spring/Projectile_5015_Spring.h"
#include "battle/units/Unit.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Random.h"
#include "engine/time/FrameTime.h"
#include "meta/events/achievements/AchievementSystem.h"

void Trap_5015_Spring::OnFrame() {
    Trap::OnFrame();
    if (!GetTier(4, 1)) return;
    // The state lasts two frames: after one it might end just before it is renewed, and flicker.
    HitEnemiesInRange([this](Unit& unit) {
        unit.AddFixedState(StateType::Slow, cc_4_1_SpeedDownRatio, 2.0f * Time().delta, "AUTO");
    });
}

void Trap_5015_Spring::IdleStateHandle() {
    SightHandle();
    if (GetTier(3, 2) && GameManager::Instance().GameState() == GameStateStruct::Gaming) WindUp();
}

void Trap_5015_Spring::WindUp() {
    if (cc_3_2_CurForceGain >= cc_3_2_ForceMaxGain) return;
    cc_3_2_ForceGainTimer += Time().delta;
    if (cc_3_2_ForceGainTimer < cc_3_2_ForceGainInterval) return;
    cc_3_2_ForceGainTimer = 0.0f;
    cc_3_2_CurForceGain += cc_3_2_ForceGainRatio;
}

void Trap_5015_Spring::AttackStateEnter() {
    PlayAttack();
    PlaySound(SoundDefine::spring_attack);
}

void Trap_5015_Spring::AttackTrigger() {
    const float force = GetForce() + trapData.force * std::exchange(cc_3_2_CurForceGain, 0.0f);
    HitEntities<Unit>(Sight(GetKnockLayer()), [&](Unit& unit) {
        if (!unit.IsDie() && Reaches(unit)) Catapult(unit, force);
    });
    if (GetTier(4, 2)) FlingBombs(force);
}

void Trap_5015_Spring::Catapult(Unit& unit, float force) {
    TossUp(unit);
    OnCatapultUnit(unit);
    AchievementSystem::ReportTrapEffect(TrapLogicEffect::blowup, entityID, attackTime, unit);
    Push(unit, trapOrientation * force, PushMode::Impulse);
    if (GetTier(1, 2))
        unit.AddSuperpoState(StateType::SuperPositionSlow, cc_1_2_SpeedDown, cc_1_2_SpeedDownTime, false);
    if (GetTier(2, 2))
        unit.AddSuperpoState(StateType::SpringGold, static_cast<float>(cc_2_2_AddGoin), cc_2_2_AddGoinTime,
                             false);
}

/// Flings bombs. One of them flies as far as the units do; the others a little more or less.
void Trap_5015_Spring::FlingBombs(float force) {
    constexpr int Bombs = 4;
    const Object& points = GetObject().GetChild("point");
    const auto exact = static_cast<std::size_t>(GameRandom().Range(0, Bombs));
    for (std::size_t bomb = 0; bomb < Bombs; ++bomb) {
        const std::size_t point = bomb % points.ChildCount();
        const float factor = point == exact ? 1.0f : GameRandom().Range(0.8f, 1.2f);
        GenerateProjectile(points.Child(point).Position(), 0.05f * force * factor);
    }
}

void Trap_5015_Spring::GenerateProjectile(Vec2 position, float force) {
    auto* bomb =
        ProjectileManager::Instance().Get<Projectile_5015_Spring>(ProjectileDefine::PROJECTILE_5015_SPRING);
    if (!bomb) return;
    bomb->GetObject().SetPosition(position);
    bomb->dir = Rotated(trapOrientation, GameRandom().Range(-4.5f, 4.5f));
    bomb->drag = 5.0f;
    bomb->bombTime = 1.5f;
    bomb->charge = {.blow = Blow(GainByLevel(*this, cc_4_2_AtkGainLevelRatio)),
                    .reach = trapData.usableRangeType,
                    .radius = cc_4_2_bombRange,
                    .push = 0.1f * GetForce(),
                    .pushSource = PushSource::Trap_Spring};
    bomb->Init(force);
}

void Trap_5015_Spring::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(3, 1):
            UniversalCoolDownChange(row.reloadUP);
            break;
        case Trait(1, 2):
            cc_1_2_SpeedDown = row.param1;
            cc_1_2_SpeedDownTime = row.param2;
            break;
        case Trait(2, 1):
            UniversalForceChange(row.forceUP);
            break;
        case Trait(2, 2):
            cc_2_2_AddGoin = row.goldBonus;
            cc_2_2_AddGoinTime = row.param1;
            break;
        case Trait(3, 2):
            cc_3_2_ForceGainInterval = row.param1;
            cc_3_2_ForceGainRatio = row.forceUP;
            cc_3_2_ForceMaxGain = row.param2;
            break;
        case Trait(4, 1):
            cc_4_1_SpeedDownRatio = StateRow(row.withBuff).slowEffect;
            break;
        case Trait(4, 2):
            cc_4_2_bombRange = row.param1;
            cc_4_2_AtkGainLevelRatio = row.param2;
            break;
    }
}
