/*
 * Throws out the units inside when the ram ends, and decides after each attack whether to strike
 * on or roll on. Die notes whether it was a fall, and LastDeed reads that note before it calls
 * OnRamDie.
 */
#include "battle/units/types/changers/Unit_Ram.h"

#include <utility>

#include "battle/IAllure.h"
#include "battle/units/UnitMove.h"
#include "battle/units/types/Tricks.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"
#include "data/tables/UnitSheets.h"

/// Every end of the ram counts as a kill, at the portal too: the units inside are those that take the hearts.
void Unit_Ram::Die(UnitDeathReason reason) {
    // Noted here because Unit gets Count for every end and the true reason is lost after this
    // line.
    hasFallen = reason == UnitDeathReason::Fall;
    Unit::Die(UnitDeathReason::Count);
}

void Unit_Ram::LastDeed() {
    // A fall takes the units inside along, and none come out once the game is no longer in play.
    if (!hasFallen && GameManager::Instance().GameState() == GameStateStruct::Gaming) OnRamDie();
}

void Unit_Ram::OnRamDie() {
    constexpr float Spread = 0.4f, PushByMass = 60.0f;
    EffectManager::Instance().PlayEffect(EffectDefine::EF_BROKEN, RealPosition());
    for (int i = 0; i < SkillRow().MaximumNumberOfSummonedMonsters; ++i) {
        const Vec2 place = Tricks::Scatter(RealPosition(), Spread);
        Unit* const young =
            Tricks::SummonGuarded(Tricks::TypeOfRow(SkillRow().summonMonsterID), place, place);
        if (!young) continue;
        // Points away from the middle of the ram and grows with the mass: a unit of mass 2 gets
        // 120, one of mass 1 gets 60.
        young->Knock((place - RootPosition()).Normalized() * (young->unitData.mass * PushByMass),
                     PushSource::Unit_Ram, {}, false, PushMode::Impulse);
    }
}

void Unit_Ram::AttackTrigger() {
    hasStruck = true;
    Unit::AttackTrigger();
}

void Unit_Ram::AttackAnimationComplete() {
    Unit::AttackAnimationComplete();
    // A blow that an event has already dealt is not dealt again. Unit's method is called directly,
    // so `hasStruck` stays false for the next attack.
    if (!std::exchange(hasStruck, false)) Unit::AttackTrigger();  // its clip has no event for the blow
    const bool hasWay = pathFinder->GetTargetPoint(false).has_value();
    // The ram lets go of a target only if it has a way to go and the target's allure is below its
    // resistance; an equal value holds it.
    if (!hasWay || !HasTarget() || !Target()->HasAllureAbility() ||
        Target()->Allure()->AllureValue() >= resistanceAllure)
        return;
    SetTargetHittable(nullptr);
    ChangeState(UnitState::Idle);
}
