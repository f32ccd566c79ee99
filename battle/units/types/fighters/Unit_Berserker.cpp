/*
 * Replaces the single blow with a whirl that lasts as long as the skill's row says. Entering the
 * attack notes the start, each handling step moves the unit and deals hits when they are due, and
 * leaving it hides the whirl again. LastDeed hides it too, for a unit that dies while whirling.
 */
#include "battle/units/types/fighters/Unit_Berserker.h"

#include "battle/traps/Trap.h"
#include "battle/units/UnitMove.h"
#include "battle/units/types/Tricks.h"
#include "core/pools/ActorDefine.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"

void Unit_Berserker::Init(const UnitSheet& sheet) {
    Unit::Init(sheet);
    PaceBlowsBySkill();
}

void Unit_Berserker::AttackStateEnter() {
    // The hits go by distance and need no target.
    SetTargetHittable(nullptr);
    SetSpineAnimation(skeletonAnimation->FindClip(ActorDefine::ANIMATION_NAME_UNIT_SKILL), true);
    // Zero lies far enough back for the first hit to fall at once, as soon as the game is more
    // than 0.3 seconds old.
    damageFlagTime = 0.0f;
    flagSkillStartTime = GameManager::Instance().gameTime;
    ShowWhirl(true);
}

void Unit_Berserker::AttackStateHandle() {
    // It keeps walking during the whirl and stands still only while its target is a barricade.
    if (!HasTarget() || !Tricks::IsBarricade(*Target())) pathFinder->Update_Move(true);
    SkillTrigger();
    if (GameManager::Instance().gameTime - flagSkillStartTime < static_cast<float>(SkillRow().skillDuration))
        return;
    // Set when the whirl ends, so its own length doesn't count towards the pause.
    curCoolDown = 0.0f;
    ChangeState(UnitState::Idle);
}

void Unit_Berserker::AttackStateExit() {
    Unit::AttackStateExit();
    ShowWhirl(false);
}

void Unit_Berserker::SkillTrigger() {
    constexpr float SecondsBetweenHits = 0.3f, Radius = 0.9f, ShareOfAttack = 0.3f;
    const float now = GameManager::Instance().gameTime;
    if (now - damageFlagTime <= SecondsBetweenHits) return;
    damageFlagTime = now;
    Trap::HitUnitWithCirle<IHittable>(RealPosition(), Radius, targetLayer, [this](IHittable& target) {
        if (target.GetCampType() == GetCampType() || target.IsDie()) return;
        // Each round brings a share of the attack into the formula: 30 for a unit with 100.
        target.BeAttack(
            CalcUtility::GetDamage(target, unitData.atk * ShareOfAttack, AttackType::Physic, uniqueId),
            UnitDeathReason::none, this);
    });
}

void Unit_Berserker::ShowWhirl(bool isShown) {
    GetObject().GetChild("whirl").SetActive(isShown);
}
