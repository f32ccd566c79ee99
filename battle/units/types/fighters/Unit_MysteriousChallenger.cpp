/*
 * Goes for barricades and strikes everything hostile in a circle around itself. Init and
 * GetAnimation take the pace and the clip of the attack from the skill, Scout picks the barricade,
 * and the skill event calls SkillTrigger, which deals the damage.
 */
#include "battle/units/types/fighters/Unit_MysteriousChallenger.h"

#include "battle/map/MapConstants.h"
#include "battle/traps/Trap.h"
#include "battle/units/types/Tricks.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/UnitSheets.h"
#include "engine/puppet/Puppet.h"

void Unit_MysteriousChallenger::Init(const UnitSheet& sheet) {
    Unit::Init(sheet);
    PaceBlowsBySkill();
}

void Unit_MysteriousChallenger::GetAnimation() {
    Unit::GetAnimation();
    attack = skeletonAnimation->FindClip(ActorDefine::ANIMATION_NAME_UNIT_SKILL);
}

void Unit_MysteriousChallenger::Scout() {
    if (IsLookingForTarget()) SetTargetHittable(Tricks::FindBarricade(RealPosition(), scoutRadius));
}

void Unit_MysteriousChallenger::HandleEvent(std::string_view event) {
    // Unit's handler is not called, so other events do nothing here.
    if (event == ActorDefine::ANIMATION_EVENT_UNIT_SKILL) SkillTrigger();
}

void Unit_MysteriousChallenger::SkillTrigger() {
    // One and a quarter tiles: from the middle of a tile it reaches past the middle of the next
    // one.
    constexpr float Radius = 2.5f * MapConstants::TileHalfSize;
    EffectManager::Instance().PlayEffect(EffectDefine::EF_UNIT_2030_SKILL, RootPosition());
    curCoolDown = 0.0f;
    Trap::HitUnitWithCirle<IHittable>(RealPosition(), Radius, targetLayer, [this](IHittable& target) {
        if (target.GetCampType() == GetCampType() || target.IsDie()) return;
        // A barricade gets a fixed blow that bypasses the damage formula; others get the full
        // attack through it.
        target.BeAttack(Tricks::IsBarricade(target)
                            ? Tricks::CrushingBlow
                            : CalcUtility::GetDamage(target, unitData.atk, AttackType::Physic, -1),
                        UnitDeathReason::none, this);
    });
}
