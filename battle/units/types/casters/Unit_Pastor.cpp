#include "battle/units/types/casters/Unit_Pastor.h"

#include <algorithm>

#include "battle/units/UnitStateSystem.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "data/tables/UnitSheets.h"

bool Unit_Pastor::CanBeHealed(const Ref<Unit>& ally) {
    return ally && !ally->IsDie() && ally->curHp < ally->MaxHp() &&
           !ally->stateSystem->IsBringState(StateType::BanRecover);
}

/// Looks around now and then only: while nobody is hurt, all priests of a crowd look, and each sees the whole
/// crowd.
bool Unit_Pastor::WantsToRelease() {
    constexpr int FramesBetweenLooks = 10;
    if (--framesToLook > 0) return false;
    framesToLook = FramesBetweenLooks;
    skillArray = Tricks::FindAllies(*this, SkillRow().skillReleaseRange);
    return std::ranges::any_of(skillArray, CanBeHealed);
}

void Unit_Pastor::SkillTrigger() {
    skillCoolDown = 0.0f;
    for (const Ref<Unit>& ally : skillArray) {
        if (!CanBeHealed(ally)) continue;
        EffectManager::Instance().PlayEffect(EffectDefine::EF_UP_BLOOD, ally->RootPosition());
        ally->curHp = std::min(ally->curHp + ally->MaxHp() * SkillRow().recoveryHpPercentage, ally->MaxHp());
        ally->DrawHpBar();
    }
}
