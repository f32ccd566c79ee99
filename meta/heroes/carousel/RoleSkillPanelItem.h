/*
 * Declares a list row that remembers which hero and skill it stands for between Show and a click
 * on its button.
 */
#pragma once

#include "data/GameTypes.h"
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

/// Shows one skill as a row: what it does, and its next level.
class RoleSkillPanelItem final : public BaseWindow {
public:
    void Show(RoleType hero, SkillType skill);

    void OnCreate() override;

private:
    void UpGrade();

    // These defaults hold only until Show sets both; they are left out of FIELDS below.
    RoleType roleType = RoleType::WastelandMercenary;
    SkillType skillType = SkillType::FrozenBomb;
    Ref<Object> slot, node_max;
    Ref<Text> txt_name, txt_desc, txt_goldconsume, txt_lock_desc;
    Ref<Button> btn_raise;

    FIELDS(RoleSkillPanelItem, slot, node_max, txt_name, txt_desc, txt_goldconsume, txt_lock_desc, btn_raise);
};
REGISTER_COMPONENT(RoleSkillPanelItem);
