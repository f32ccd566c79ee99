/*
 * The skill clip loops, and at its event a GenUnit routine starts that summons one round of units
 * with pauses between them. The rounds share curWaveGenCount, and the routine that brings it to
 * the table's maximum ends the skill, since a looping clip has no end to do it.
 */
#include "battle/units/types/casters/Unit_MasterWizard.h"

#include "battle/units/types/Tricks.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/physics/CircleCollider.h"

void Unit_MasterWizard::SkillReleaseStateEnter() {
    Unit::SkillReleaseStateEnter();
    skillCoolDown = 0.0f;
    // The count must start anew with the spell, or the next troop would end after its first unit.
    curWaveGenCount = 0;
    SetSpineAnimation(skill, true, {}, true);
}

void Unit_MasterWizard::HandleEvent(std::string_view event) {
    SkillCaster::HandleEvent(event);
    if (event == ActorDefine::ANIMATION_EVENT_UNIT_RUN)
        SoundManager::Instance().PlaySound(RealPosition(), SoundDefine::master_wizard_run);
}

void Unit_MasterWizard::SkillTrigger() {
    SoundManager::Instance().PlaySound(RealPosition(), SoundDefine::master_wizard_gen);
    GenUnit();
}

Routine Unit_MasterWizard::GenUnit() {
    const UnitType genUnit = Tricks::TypeOfRow(SkillRow().summonMonsterID);
    // The routine outlives the frame that started it, so death is checked before each unit.
    for (int left = perWaveCount; left > 0 && !IsDie(); --left) {
        const Vec2 place = Tricks::Scatter(RealPosition(), m_Collider->Offset().Length());
        Tricks::ShareProgress(*this, Tricks::SummonGuarded(genUnit, place, RootPosition()));
        EffectManager::Instance().PlayEffect(EffectDefine::EF_SUMMON, place);
        // With a maximum of 4 and one unit a round, the fourth event ends the spell.
        if (++curWaveGenCount >= SkillRow().MaximumNumberOfSummonedMonsters) {
            SkillExit();
            co_return;
        }
        co_await GameSeconds(genInterval);
    }
}
