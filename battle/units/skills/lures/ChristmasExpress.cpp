/*
 * Hurts each victim of the blast, then pushes those units that survive and gives them a random
 * state, with Freeze as the fallback for an empty pool.
 */
#include "battle/units/skills/lures/ChristmasExpress.h"

#include "data/formulas/RandomUtility.h"
#include "engine/base/Numbers.h"

int ChristmasExpress::AllureValue() const {
    return Truncate(skillSheet->param4);
}

void ChristmasExpress::OnHit(IHittable& target) {
    Hit(target, Damage(), AttackType::Physic);
    Unit* const unit = target.AsUnit();
    if (!unit || unit->IsDie()) return;
    Push(*unit, unit->RealPosition() - Place(), PushSource::Skill_ChristmasExpress);
    const StateType trouble = statePool.empty() ? StateType::Freeze : RandomUtility::AnyOf(statePool);
    unit->AddFixedState(trouble, ValueOf(trouble), skillSheet->param1, "AUTO");
}

float ChristmasExpress::ValueOf(StateType state) const {
    // Growth starts at the second level: a base of 5 with a growth of 2 gives 5 at level 1 and 9
    // at level 3. States outside both groups get 0.
    if ((state & (StateType::Burn | StateType::Bleed)) != StateType::None)
        return skillSheet->param3 + Growth().param2 * static_cast<float>(level - 1);
    return (state & StateType::Frozen) != StateType::None ? Grown(skillSheet->param2) : 0.0f;
}
