/*
 * Draws one skill row from the skill's table row and the player's save, and tries to buy the next
 * level on a click. Show stores the hero and the skill, and the click acts on that stored pair, so
 * a row that is filled again for another skill also buys for that one.
 */
#include "meta/heroes/carousel/RoleSkillPanelItem.h"

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/roster/HeroLooks.h"
#include "meta/heroes/roster/Heroes.h"
#include "ui/UIEvent.h"

void RoleSkillPanelItem::OnCreate() {
    BaseWindow::OnCreate();
    btn_raise->onClick.Listen(*this, &RoleSkillPanelItem::UpGrade);
}

void RoleSkillPanelItem::Show(RoleType hero, SkillType skill) {
    roleType = hero;
    skillType = skill;
    const PlayerData& player = PlayerData::Instance();
    const auto& row = NeededRow<GameRoleSkills>(static_cast<int>(skill));
    HeroLooks::ShowSkill(*slot, hero, skill);
    txt_name->SetText(Tools::GetLanguageText(row, "skillName"));
    txt_desc->SetText(
        CalcUtility::FixRoleSkillDescription(hero, skill, Tools::GetLanguageText(row, "description")));

    const bool isUnlocked = player.IsUnlockSkill(hero, skill);
    const bool isAtCap = player.GetRoleSkillLv(hero, skill) >= Heroes::SkillLevelCap;
    // There are three cases: a locked skill shows the lock text, one at the cap shows node_max,
    // and one in between shows the button.
    btn_raise->GetObject().SetActive(isUnlocked && !isAtCap);
    node_max->SetActive(isAtCap);
    txt_lock_desc->GetObject().SetActive(!isUnlocked);
    txt_lock_desc->SetText(HeroLooks::OpensAtText(skill));
    const int price = Heroes::SkillPrice(hero, skill);
    txt_goldconsume->SetText((player.CampareGold(price) ? "" : "<color=red>") + Tools::FormatNum(price));
    // The same comparison with the price colours the text and sets the button's look, so the two
    // can't disagree.
    btn_raise->LookDisabled(!player.CampareGold(price));
}

void RoleSkillPanelItem::UpGrade() {
    if (Heroes::RaiseSkill(roleType, skillType, Heroes::Errands::DontCount)) {
        SoundManager::Instance().PlaySound(SoundDefine::CardUpgrade);
        EventCenter::Broadcast(UIEvent::ROLE_ABILITY_UP);  // the panel then fills all rows again
    } else {
        HeroLooks::TellTooLittleGold(Heroes::SkillPrice(roleType, skillType));
    }
    GameManager::Instance().MatchGuide();
}
