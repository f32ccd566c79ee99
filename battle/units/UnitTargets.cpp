/*
 * Chooses a unit's target and carries the strike through from the first frame of its animation to
 * the cooldown. Scouting offers candidates to Consider, which stores a suitable one in
 * targetHittable; HasTarget then judges anew at each call whether it still counts.
 * AttackStateEnter starts the animation only with a target in reach, AttackTrigger deals the
 * damage, and AttackAnimationComplete hands over to Cooldown. Being bewitched or in chaos lifts
 * the rule against attacking one's own camp.
 */
#include <algorithm>

#include "battle/BattleContext.h"
#include "battle/IAllure.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "battle/units/UnitStateSystem.h"
#include "battle/units/types/Tricks.h"
#include "core/Tools.h"
#include "core/pools/ActorDefine.h"
#include "core/sound/SoundManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Random.h"
#include "engine/puppet/Puppet.h"

// Whom a unit attacks, and how.

namespace {

constexpr float ShortestReach = 0.3f;
constexpr int GruntPercent = 25;
constexpr StateType Confused = StateType::BeBewitched | StateType::Chaos;

}  // namespace

// ---- Having a target

bool Unit::HasTarget() const {
    const IHittable* target = targetHittable.Get();
    // A target of the same camp counts only while the unit is confused, so it falls away by itself
    // afterwards. The id was noted when the target was set; a different one means that the object
    // no longer stands for the same target.
    return target && (target->GetCampType() != unitData.campType || stateSystem->IsBringState(Confused)) &&
           !target->IsDie() && target->UniqueId() == targetUniqueId;
}

void Unit::SetTargetHittable(IHittable* hittable) {
    targetHittable = hittable;
    if (hittable) targetUniqueId = hittable->UniqueId();
}

bool Unit::DetectDistance(const IHittable& hittable) const {
    const float between = Distance(RealPosition(), hittable.RealPosition());
    // What counts is the gap between the two outlines: 2.0 between the centres less 0.4 and 0.5
    // leaves 1.1, within a range of 1.2. A range below 0.3 is treated as 0.3.
    return between - (BeAttackDisance() + hittable.BeAttackDisance()) <
           std::max(unitData.attackRnage, ShortestReach);
}

void Unit::SetTargetLayer() {
    // Indexed by the value of CampType, so the order of the entries must match the enum.
    constexpr LayerMask ByCamp[] = {~ActorDefine::PLAYER_LAYER, ~ActorDefine::ENEMY_LAYER,
                                    ActorDefine::NEUTRALITY_LAYER};
    targetLayer = ByCamp[static_cast<std::size_t>(unitData.campType)];
}

void Unit::DefectAttackLayer() {
    constexpr LayerMask ByCamp[] = {ActorDefine::PLAYER_LAYER, ActorDefine::ENEMY_LAYER,
                                    ActorDefine::NEUTRALITY_LAYER};
    targetLayer = ByCamp[static_cast<std::size_t>(unitData.campType)];
}

// ---- Looking for one

bool Unit::IsLookingForTarget() const {
    return (curState == UnitState::Idle || curState == UnitState::Move) && !HasTarget();
}

void Unit::Scout() {
    if (!IsLookingForTarget() || !HasAttackAnimation()) return;
    if (unitData.campType == CampType::Enemy && !isUnitATKTarget) {
        ScoutAmongTargets();
    } else {
        ScoutAmongAll();
    }
}

/// Enemies only care for what was built to be attacked. Looking through that short list is quicker, and there
/// are many enemies.
void Unit::ScoutAmongTargets() {
    BattleContext* battle = BattleContext::FindCurrent();
    if (!battle) return;
    const Vec2 place = RealPosition();
    for (const Crowd::Target& target : battle->crowd.Targets()) {
        IHittable* candidate = target.hittable.Get();
        // The candidate's own size extends the sight: a scoutRadius of 3 and a size of 0.5 reach
        // to 3.5.
        if (!candidate ||
            Distance(place, candidate->RealPosition()) > scoutRadius + candidate->BeAttackDisance())
            continue;
        if (Consider(*candidate, target.isBarricade)) return;
    }
}

void Unit::ScoutAmongAll() {
    for (const PhysicsHit& hit : Physics::OverlapCircle(RealPosition(), scoutRadius, targetLayer)) {
        IHittable* candidate = FindHittable(*hit.collider);
        // The unit's own collider can be among the hits, as a bewitched unit searches its own
        // camp's layer.
        if (candidate && candidate->UniqueId() != uniqueId &&
            Consider(*candidate, Tricks::IsBarricade(*candidate)))
            return;
    }
}

/// Takes the candidate as target if the unit may attack it. Returns true when there is no need to look
/// further: so the unit takes the first in reach, else the last one that it sees.
bool Unit::Consider(IHittable& candidate, bool isBarricade) {
    // Comes before the checks of camp, life and reach: a boss takes the first barricade it is
    // offered and stops looking.
    if (isBarricade && IsBoss()) {
        SetTargetHittable(&candidate);
        return true;
    }
    if (candidate.GetCampType() == unitData.campType && !stateSystem->IsBringState(Confused)) return false;
    if ((!isUnitATKTarget && !candidate.IsTargetable()) || candidate.IsDie()) return false;
    SetTargetHittable(&candidate);
    return DetectDistance(candidate);
}

void Unit::BeAllure(IHittable& lure) {
    if (curState == UnitState::Attack || !lure.HasAllureAbility() || !lure.Allure()) return;
    const int value = lure.Allure()->AllureValue();
    // With a resistance of 5 and a present lure of 7, a new 6 is ignored and a new 7 takes over.
    if (value < resistanceAllure) return;
    if (HasTarget() && Target()->HasAllureAbility() && value < Target()->Allure()->AllureValue()) return;
    ChangeAttackState(lure);
}

// ---- Striking it

void Unit::ChangeAttackState(IHittable& hittable) {
    // Without an animation the strike would never end.
    if (curState == UnitState::Attack || !HasAttackAnimation()) return;
    // Set first, because AttackStateEnter falls back to Idle without a target.
    SetTargetHittable(&hittable);
    ChangeState(UnitState::Attack);
}

void Unit::AttackStateEnter() {
    isAttackAnimationDone = false;
    if (!HasTarget()) {
        SetTargetHittable(nullptr);
        return ChangeState(UnitState::Idle);
    }
    if (!IsTargetInReach()) return ChangeState(UnitState::Move);
    pathFinder->AddDynamicObstacle();
    Face(Target()->RootPosition());
    SetSpineAnimation(
        attack, false, [this] { AttackAnimationComplete(); }, true);
}

void Unit::AttackStateHandle() {
    // A target lost during the swing does not break it off; the unit waits for the animation to
    // finish.
    if (!isAttackAnimationDone || HasTarget()) return;
    SetTargetHittable(nullptr);
    ChangeState(UnitState::Idle);
}

void Unit::AttackStateExit() {
    pathFinder->CheckRemoveDynamicObstacle();
}

void Unit::Face(Vec2 place) {
    skeletonAnimation->isMirrored = place.x <= RootPosition().x;
}

void Unit::Grunt() const {
    if (GameRandom().Range(1, 101) <= GruntPercent)
        SoundManager::Instance().PlayRandomSound(RealPosition(), SoundDefine::attackgrunt);
}

void Unit::AttackTrigger() {
    Grunt();
    if (IHittable* target = Target(); target && !target->IsDie()) {
        const bool isCrushing = (IsBoss() || breaksThrough) && Tricks::IsBarricade(*target);
        target->BeAttack(isCrushing
                             ? Tricks::CrushingBlow
                             : CalcUtility::GetDamage(*target, unitData.atk, AttackType::Physic, uniqueId),
                         UnitDeathReason::Damage, this);
    }
    // Starts over even when there was nothing left to hit.
    curCoolDown = 0.0f;
}

void Unit::AttackAnimationComplete() {
    isAttackAnimationDone = true;
    ChangeState(UnitState::Cooldown);
    // A bewitched unit has to pick its victim anew after each strike.
    if (stateSystem->IsBringState(StateType::BeBewitched) && HasTarget()) SetTargetHittable(nullptr);
}

// ---- Confused

void Unit::Stagger(float seconds) {
    if (!stateSystem->IsBringState(Confused)) return;
    chaosTimer += seconds;
    if (chaosTimer < chaosTime) return;
    // Any surplus time is dropped and the next interval drawn afresh, so the turns come
    // irregularly. Clearing the target and going Idle also applies in the middle of a strike.
    chaosTimer = 0.0f;
    chaosTime = Tools::RandomNonzero(0.6f, 0.75f);
    chaosDir.x = Tools::RandomNonzero(-1.0f, 1.0f);
    chaosDir.y = Tools::RandomNonzero(-1.0f, 1.0f);
    SetTargetHittable(nullptr);
    ChangeState(UnitState::Idle);
}
