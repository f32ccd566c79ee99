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

bool Unit_Pastor::WantsToRelease() {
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
