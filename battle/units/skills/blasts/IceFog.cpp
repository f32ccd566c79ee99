#include "battle/units/skills/blasts/IceFog.h"

#include "battle/IHittable.h"
#include "battle/units/Unit.h"
#include "core/sound/SoundDefine.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Random.h"

void IceFog::Launch() {
    constexpr StateType Troubles[] = {StateType::Freeze, StateType::Dizziness, StateType::Chaos};
    const StateType trouble = Troubles[GameRandom().Range(0, static_cast<int>(std::size(Troubles)))];
    PlaySound(SoundDefine::RoleSkill1242);
    PlayEffect("GameRoleSkills_1242");
    HitUnitWithSkillRange([&](IHittable& target) {
        if (Unit* unit = target.AsUnit()) unit->AddFixedState(trouble, 0.0f, skillSheet->param1, "AUTO");
    });
    Recycle();
}
