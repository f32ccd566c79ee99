#pragma once

#include "data/GameTypes.h"
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"
#include "ui/pages/BaseWindow.h"

class Button;
class Puppet;
class Text;

/// The hero tab: all heroes as cards, and above them the one who is looked at, with his skills.
class RolePanelNew final : public BaseWindow {
public:
    void Show(int roleIndex);
    Object* FirstSkillButton() const { return &node_skillList->Child(0); }

    void OnCreate() override;
    void OnShow() override;
    void OnDisable() override;

    Ref<Button> btn_upgrade;

private:
    void UpdateALLRoleInfo();
    void UpdateRoleInfo();
    void ShowSkillList();
    void ShowCard(Object& card, RoleType hero);
    void CloseFrame();
    void PlayUpGradeAnimation();
    void MatchGuide();

    void PortraitClick(RoleType hero);
    void OpenDetails(int skillIndex);
    void OnSkillBtnClick(int index);
    void RoleUpgrade();
    void UsedRole();
    void BuyBtnOnClick();
    void BuyWithCurrency();
    void OpenOffer();

    RoleType curShowRole = RoleType::Count;
    bool isFrameOpen = false;  // the shown hero's card offers what can be done with him
    Ref<Puppet> roleSpine;
    Ref<Text> txt_role_name, txt_role_lv, txt_role_hp, txt_role_gold, txt_upgradeConsume, txt_possess;
    Ref<Button> btn_buy, btn_maxlevel, back;
    Ref<Object> node_skillList, node_role_card, roleUpGradeEffect;

    FIELDS(RolePanelNew, btn_upgrade, roleSpine, txt_role_name, txt_role_lv, txt_role_hp, txt_role_gold,
           txt_upgradeConsume, txt_possess, btn_buy, btn_maxlevel, back, node_skillList, node_role_card,
           roleUpGradeEffect);
};
REGISTER_COMPONENT(RolePanelNew);
