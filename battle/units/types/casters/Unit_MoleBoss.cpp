/*
 * Entering the skill state plays a looping clip and starts a routine that summons the pairs. The
 * routine itself leaves the state when it is through.
 */
#include "battle/units/types/casters/Unit_MoleBoss.h"

#include "battle/units/types/Tricks.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"

void Unit_MoleBoss::SkillReleaseStateEnter() {
    Unit::SkillReleaseStateEnter();
    skillCoolDown = 0.0f;
    SetSpineAnimation(await, true);
    GenMoleRoutine();
}

Routine Unit_MoleBoss::GenMoleRoutine() {
    constexpr float SecondsBetweenPairs = 0.5f;
    // Ten pairs take about five seconds; a death in between stops the rest.
    for (int left = genUnitCount; left > 0 && !IsDie(); --left) {
        Tricks::Summon(UnitType::Grubber, RootPosition());
        Tricks::Summon(UnitType::MoleMiner, RootPosition());
        EffectManager::Instance().PlayEffect(EffectDefine::EF_DIGGING, RootPosition());
        co_await GameSeconds(SecondsBetweenPairs);
    }
    SkillExit();
}
