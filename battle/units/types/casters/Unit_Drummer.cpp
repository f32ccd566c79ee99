/*
 * WantsToRelease gathers the allies in range, and the list stays in skillArray until the clip's
 * event, when the first of them get the buff. The state's handler keeps moving the unit along its
 * path, so it doesn't stop to drum.
 */
#include "battle/units/types/casters/Unit_Drummer.h"

#include <algorithm>

#include "battle/units/UnitMove.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "data/tables/NeededRow.h"
#include "data/tables/UnitSheets.h"

bool Unit_Drummer::WantsToRelease() {
    skillArray = Tricks::FindAllies(*this, SkillRow().skillReleaseRange);
    return std::ranges::any_of(skillArray, [](const Ref<Unit>& ally) { return static_cast<bool>(ally); });
}

void Unit_Drummer::SkillReleaseStateEnter() {
    SkillCaster::SkillReleaseStateEnter();
    SetTargetHittable(nullptr);
}

void Unit_Drummer::SkillReleaseStateHandle() {
    pathFinder->Update_Move(true);
}

void Unit_Drummer::SkillTrigger() {
    skillCoolDown = 0.0f;
    EffectManager::Instance().PlayEffect(EffectDefine::EF_DRUMMER_BUFF, RealPosition());
    const StateSheet& buff = NeededRow<StateSheet>(BuffRow);
    // The fixed count needs a list with at least five places; those without an ally are skipped.
    for (const Ref<Unit>& ally : std::span(skillArray).first<MAX_BUFFHOLDER_COUNT>()) {
        if (ally) ally->AddFixedState(StateType::Excitement, buff.slowEffect, buff.stateTime, "AUTO");
    }
}
