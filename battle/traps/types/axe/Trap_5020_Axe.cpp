#include "battle/traps/types/axe/Trap_5020_Axe.h"

#include <algorithm>

#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr float AimSeconds = 0.3f;
constexpr float ChopSeconds = 0.075f;  // of each phase but the whirl
constexpr float TurnSeconds = 0.2f;
constexpr float DegreesPerSecond = 360.0f / TurnSeconds;
constexpr float StartAngleOffset = -34.0f;
constexpr float TrailRadius = 1.35f;
constexpr Vec2 Upwards{0.0f, 1.0f};

}  // namespace

void Trap_5020_Axe::BuildingByDir(Direction dir) {
    FoldingTrap::BuildingByDir(dir);
    skeletonAnimation->isMirrored = dir == Direction::Left;
}

void Trap_5020_Axe::Init(const TrapSheet& sheet, Vec2 facing) {
    atkRoot = GetObject().FindChild("atkRoot");
    trail = atkRoot->FindInChildren<LineRenderer>();
    for (float behind = 0.0f; behind <= 180.0f; behind += 10.0f)
        trail->points.push_back(Rotated(Upwards * TrailRadius, -behind));
    FoldingTrap::Init(sheet, facing);
    TrapRange around = Range();
    around.endsAtWalls = false;
    SetRange(around);
    CalculateAttackRangeTrapCenter();
}

void Trap_5020_Axe::OnFrame() {
    FoldingTrap::OnFrame();
    if (GetTier(2, 2) && GameManager::Instance().GameState() == GameStateStruct::Gaming)
        growingDamage.Grow(Time().delta);
}

// ---- Taking aim

void Trap_5020_Axe::IdleStateHandle() {
    IHittable* const seen = SightDetect_ihittable();
    if (!seen || !seen->AsUnit()) return;
    detectUnitPosition = seen->RealPosition();
    ChangeState(TrapState::AttackReady);
}

void Trap_5020_Axe::AttackReadyStateEnter() {
    aimSeconds = 0.0f;
}

/// Leans away from the enemy that it has seen, and then rises.
void Trap_5020_Axe::AttackReadyStateHandle() {
    constexpr float LeanDegrees = 35.0f;
    if (aimSeconds >= AimSeconds) return;
    aimSeconds += Time().delta;
    const bool isAhead = (detectUnitPosition.x < AttackOrigin().x) == skeletonAnimation->isMirrored;
    skeletonAnimation->AimBone("arm",
                               (isAhead ? LeanDegrees : -LeanDegrees) * Clamp01(aimSeconds / AimSeconds));
    if (aimSeconds >= AimSeconds) FoldingTrap::AttackReadyStateEnter();
}

void Trap_5020_Axe::AttackReadyStateExit() {
    skeletonAnimation->FreeBone("arm");
}

// ---- The whirl

void Trap_5020_Axe::AttackStateEnter() {
    skeletonAnimation->Play(attack);
    PlaySound(SoundDefine::trap_5020_axe);
    const Vec2 behind = AttackOrigin() - detectUnitPosition;
    swing = {.angle = Sense() * (AngleOf({behind.y, -behind.x}) + StartAngleOffset)};
    curRatateUnits.clear();
    atkRoot->SetActive(true);
    ShowAxe(0.0f);
}

/// Runs the phases of the whirl. One that ends hands over to the next in the same frame.
void Trap_5020_Axe::AttackStateHandle() {
    if (swing.phase == Phase::WindUp && (swing.seconds += Time().delta) >= ChopSeconds)
        BeginPhase(Phase::Whirl);
    if (swing.phase == Phase::Whirl) Whirl();
    if (swing.phase == Phase::SlowDown) {
        swing.seconds += Time().delta;
        swing.angle += Sense() * Time().delta * DegreesPerSecond / 5.0f;
        ShowAxe(1.0f - swing.seconds / ChopSeconds);
        if (swing.seconds >= ChopSeconds) BeginPhase(Phase::Rest);
    }
    if (swing.phase == Phase::Rest && (swing.seconds += Time().delta) >= ChopSeconds)
        ChangeState(TrapState::CoolDown);
}

void Trap_5020_Axe::BeginPhase(Phase phase) {
    swing.phase = phase;
    swing.seconds = 0.0f;
}

/// Moves the axe on and strikes. No step goes beyond the end of its turn, so that each turn is a whole circle
/// at any frame rate.
void Trap_5020_Axe::Whirl() {
    const float seconds = std::min(Time().delta, TurnSeconds - swing.seconds);
    if (seconds <= 0.0f) return;
    const float step = Sense() * DegreesPerSecond * seconds;
    const Vec2 middle = Rotated(Upwards, swing.angle + step / 4.0f);
    const float leastCosine = std::cos(std::min(0.75f * std::abs(step), 180.0f) * DegreesToRadians);
    HitUnitWithCirle<Unit>(AttackOrigin(), atkRadius, ActorDefine::TRAP_ATK_LAYER, [&](Unit& unit) {
        const Vec2 away = (unit.RealPosition() - AttackOrigin()).Normalized();
        if (unit.IsDie() || !Reaches(unit) || Dot(middle, away) < leastCosine) return;
        if (std::ranges::count(curRatateUnits, unit.uniqueId) == 0) Chop(unit, away);
    });
    swing.angle += step;
    swing.seconds += seconds;
    ShowAxe(swing.atkCount > 0 ? 1.0f : swing.seconds / ChopSeconds);
    if (swing.seconds >= TurnSeconds - 1e-4f) EndTurn();
}

void Trap_5020_Axe::EndTurn() {
    PlaySound(SoundDefine::trap_5020_axe);
    const bool hasHadEnough = GetTier(4, 2) && (curRatateUnits.empty() || swing.isKillUnit);
    curRatateUnits.clear();
    BeginPhase(++swing.atkCount >= turns || hasHadEnough ? Phase::SlowDown : Phase::Whirl);
}

void Trap_5020_Axe::Chop(Unit& unit, Vec2 away) {
    curRatateUnits.push_back(unit.uniqueId);
    const float value = GetATK() * growingDamage.Factor();
    if (!Strike(unit, value)) {
        Push(unit, Rotated(away, Sense() * GameRandom().Range(70.0f, 90.0f)) * GetForce(), PushMode::Impulse);
        if (GetTier(3, 1)) Ignite(unit, value * buffEffect, buffDuration);
        if (GetTier(3, 2))
            unit.AddFixedState(isFreeze ? StateType::Freeze : StateType::Frozen, buffEffect, buffDuration,
                               "AUTO");
    }
    swing.isKillUnit |= unit.IsDie();
}

void Trap_5020_Axe::ShowAxe(float trailShare) {
    constexpr Vec2 AboveTheWall{0.0f, 0.3f};
    constexpr float DrawnRadius = 1.8f, TrailWidth = 0.85f;
    const float scale = atkRadius / DrawnRadius;
    atkRoot->SetPosition(AttackOrigin() + AboveTheWall);
    atkRoot->SetRotation(swing.angle);
    atkRoot->SetLocalScale({Sense() * scale, scale});
    trail->width = TrailWidth * Clamp01(trailShare);
}

void Trap_5020_Axe::AttackStateExit() {
    atkRoot->SetActive(false);
    if (GetTier(4, 2)) {
        trapData.AddReloadBonus(0.0f);  // the plain cool-down first: a silence may have skipped the reload
        trapData.coolDown *= std::min(cc_4_2_max_addTimeMaxRatio,
                                      static_cast<float>(swing.atkCount) * cc_4_2_once_addTimeRatio);
    }
    FoldingTrap::AttackStateExit();
}

void Trap_5020_Axe::ReloadStateEnter() {
    trapData.AddReloadBonus(0.0f);  // the plain cool-down again
    FoldingTrap::ReloadStateEnter();
}

// ---- Traits

void Trap_5020_Axe::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
            UniversalAttackChange(row.attackUp);
            break;
        case Trait(1, 2):
            UniversalForceChange(row.forceUP);
            break;
        case Trait(2, 1):
            UniversalAttackChange(row.attackUp);
            atkRadius *= 1.0f + row.param1;
            break;
        case Trait(2, 2):
            growingDamage.Learn(row);
            break;
        case Trait(3, 1):
            buffEffect = row.param1;
            buffDuration = StateRow(row.withBuff).stateTime;
            trail->color = axe_gradient_3_1;
            break;
        case Trait(3, 2):
            buffEffect = StateRow(row.withBuff).slowEffect;
            buffDuration = StateRow(row.withBuff).stateTime;
            trail->color = axe_gradient_3_2;
            break;
        case Trait(4, 1):
            AddAttackCount(Truncate(row.param1));
            break;
        case Trait(4, 2):
            turns = std::max(Ceiling(row.param2), 1);
            cc_4_2_once_addTimeRatio = row.param1;
            cc_4_2_max_addTimeMaxRatio = row.param2 * row.param1;
            break;
    }
    MatchLook();
}

/// Shows its traits in its look: "3", then "4_1" with fire or "4_2" with ice, then "5_1_2" and the like by
/// the last branch.
void Trap_5020_Axe::MatchLook() {
    std::string look = std::to_string(Tier() + 1);
    for (int ofTier = 3; ofTier <= Tier(); ++ofTier)
        look += GetTier(ofTier, 1) ? "_1" : "_2";
    skeletonAnimation->SetSkin("lv" + look);
    atkRoot->Get<SpriteRenderer>("weapon").sprite = FindSprite("objects/projectiles/axe_" + look);
}
