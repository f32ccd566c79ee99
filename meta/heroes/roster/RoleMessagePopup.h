#pragma once

#include "data/GameTypes.h"
#include "engine/base/Ref.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/cards/VideoPlayPanel.h"
#include "ui/pages/BaseWindow.h"

/// Shows a hero's skills one by one: what each does, and its next level.
class RoleMessagePopup final : public BaseWindow {
public:
    /// A `selectIndex` of -1 keeps the skill's place that was chosen last.
    void SetRoleType(RoleType hero, int selectIndex);

    void OnCreate() override;
    /// `which` is the number of a skill. Each hero has four.
    void ShowExample(std::string_view which) override;
    void OnShow() override;
    void Hide() override;

    Ref<Button> btn_skll_lvup;
    Ref<Button> btn_close;

private:
    SkillType ChosenSkill() const;
    void DrawSkillInfo();
    void Select(int index);
    void SkillUpgradeClick();

    RoleType roleType = RoleType::WastelandMercenary;
    int curShow = 0;
    Ref<Puppet> roleSpine;
    Ref<Object> skillBack;
    Ref<Text> txt_role_name, txt_role_lv, txt_skill_name, txt_skill_lv, txt_skill_desc, txt_upgrade_consume,
        unLockTips;
    Ref<Button> btn_Lv_Max;
    Ref<VideoPlayPanel> videoPlayPanel;

    FIELDS(RoleMessagePopup, btn_skll_lvup, btn_close, roleSpine, skillBack, txt_role_name, txt_role_lv,
           txt_skill_name, txt_skill_lv, txt_skill_desc, txt_upgrade_consume, unLockTips, btn_Lv_Max,
           videoPlayPanel);
};
REGISTER_COMPONENT(RoleMessagePopup);
