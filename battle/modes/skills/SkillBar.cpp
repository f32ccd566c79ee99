/*
 * Gives each of the current hero's skills with a positive type to its button, and reads the free
 * casts once at the start for all buttons to share.
 */
#include "battle/modes/skills/SkillBar.h"

#include "battle/modes/skills/SkillReleaseItem.h"
#include "data/formulas/AllAbility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"

void SkillBar::OnStart() {
    talentFree = AllAbility::AheadStartIgnoreSkillReleaseCount();
    for (const int id :
         DataManager::Instance().GetRoleSheetByType(PlayerData::Instance().GetCurRoleType())->SkillList) {
        const auto& skill = NeededRow<GameRoleSkills>(id);
        // The child's name comes from the row: a `SkillOrder` of 2 goes to "skill2".
        if (skill.skillType > 0)
            GetObject().Get<SkillReleaseItem>("skill" + std::to_string(skill.SkillOrder)).Show(*this, skill);
    }
}
