#pragma once

#include "meta/heroes/roster/HeroPanel.h"

/// The hero tab: all heroes as cards, and above them the selected hero with their skills.
class RolePanelNew final : public HeroPanel {
public:
    Object* FirstSkillButton() const { return &node_skillList->Child(0); }

    void OnCreate() override;
    void OnShow() override;
    void OnDisable() override;

private:
    void UpdateALLRoleInfo() override;
    void ShowSkillList();
    void ShowCard(Object& card, RoleType hero);
    void CloseFrame();
    void MatchGuide();
    void LeaveRoomForTabs(bool areSeen);

    void PortraitClick(RoleType hero);
    void OpenDetails(int skillIndex);
    void OnSkillBtnClick(int index);
    void RoleUpgrade() override;
    void SelectClick();
    void ExplainLock() override;
    void OpenOffer() override;
    void OnDealOver() override { CloseFrame(); }

    bool isFrameOpen = false;  // whether the shown hero's card offers its buttons
    Ref<Text> txt_possess;
    Ref<Button> back;
    Ref<Object> page, node_role_card;

    DERIVED_FIELDS(RolePanelNew, HeroPanel, txt_possess, back, page, node_role_card);
};
REGISTER_COMPONENT(RolePanelNew);
