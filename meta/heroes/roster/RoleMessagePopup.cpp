#include "meta/heroes/roster/RoleMessagePopup.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/I2KeysDefine.h"
#include "data/UIName.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/FieldText.h"
#include "engine/puppet/Puppet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/roster/HeroLooks.h"
#include "meta/heroes/roster/Heroes.h"
#include "ui/UIEvent.h"
#include "ui/cards/VideoPlayPanel.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

void RoleMessagePopup::OnCreate() {
    BaseWindow::OnCreate();
    btn_close->onClick.Listen(*this, [this] { Hide(); });
    btn_skll_lvup->onClick.Listen(*this, &RoleMessagePopup::SkillUpgradeClick);
    btn_Lv_Max->onClick.Listen(*this,
                               [] { GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_LV_MAX); });
}

void RoleMessagePopup::ShowExample(std::string_view which) {
    int number = 0;
    FieldText<int>::Read(which, number, {});
    SetRoleType(static_cast<RoleType>(number / 4 % RoleTypeCount), number % 4);
}

void RoleMessagePopup::SetRoleType(RoleType hero, int selectIndex) {
    roleType = hero;
    const int last = static_cast<int>(Heroes::RowOf(hero).SkillList.size()) - 1;
    curShow = std::clamp(selectIndex == -1 ? curShow : selectIndex, 0, last);
}

void RoleMessagePopup::OnShow() {
    const GameRole& row = Heroes::RowOf(roleType);
    txt_role_name->SetText(Tools::GetLanguageText(row, "name"));
    txt_role_lv->SetText(Tools::FormatLevel(PlayerData::Instance().GetRoleLv(roleType)));
    Tools::UpdateRoleSpine(row.id, *roleSpine);
    DrawSkillInfo();
}

void RoleMessagePopup::Hide() {
    BaseWindow::Hide();
    GameManager::Instance().MatchGuide();
}

SkillType RoleMessagePopup::ChosenSkill() const {
    return static_cast<SkillType>(Heroes::RowOf(roleType).SkillList.at(static_cast<std::size_t>(curShow)));
}

void RoleMessagePopup::Select(int index) {
    curShow = index;
    DrawSkillInfo();
}

void RoleMessagePopup::DrawSkillInfo() {
    FillRows(*skillBack, Heroes::RowOf(roleType).SkillList, [this](Object& slot, int id, int index) {
        HeroLooks::ShowSkill(slot, roleType, static_cast<SkillType>(id));
        slot.GetChild("chosen").SetActive(index == curShow);
        slot.Get<Button>().onClick.ListenAnew(*this, &RoleMessagePopup::Select, index);
    });
    const SkillType skill = ChosenSkill();
    const auto& row = NeededRow<GameRoleSkills>(static_cast<int>(skill));
    const int level = PlayerData::Instance().GetRoleSkillLv(roleType, skill);
    txt_skill_name->SetText(Tools::GetLanguageText(row, "skillName"));
    txt_skill_lv->SetText(Tools::FormatLevel(level));
    txt_skill_desc->SetText(
        CalcUtility::FixRoleSkillDescription(roleType, skill, Tools::GetLanguageText(row, "description")));
    videoPlayPanel->PlayVideo(row.path);

    const bool isUnlocked = PlayerData::Instance().IsUnlockSkill(roleType, skill);
    const bool canRise = isUnlocked && level < Heroes::SkillLevelCap;
    btn_skll_lvup->GetObject().SetActive(canRise);
    btn_Lv_Max->GetObject().SetActive(isUnlocked && !canRise);
    unLockTips->GetObject().SetActive(!isUnlocked);
    txt_upgrade_consume->SetText(HeroLooks::GoldAgainst(Heroes::SkillPrice(roleType, skill)));
    btn_skll_lvup->LookDisabled(!PlayerData::Instance().CampareGold(Heroes::SkillPrice(roleType, skill)));
    unLockTips->SetText(HeroLooks::OpensAtText(skill));
    if (!canRise && GameManager::Instance().isGuide) HeroLooks::EndLesson();  // the button is hidden now
}

void RoleMessagePopup::SkillUpgradeClick() {
    if (!Heroes::RaiseSkill(roleType, ChosenSkill()))
        return HeroLooks::TellTooLittleGold(Heroes::SkillPrice(roleType, ChosenSkill()),
                                            {UIName::RoleMessagePopup});
    SoundManager::Instance().PlaySound(SoundDefine::CardUpgrade);
    DrawSkillInfo();
    EventCenter::Broadcast(UIEvent::ROLE_ABILITY_UP);
    GameManager::Instance().MatchGuide();
}
