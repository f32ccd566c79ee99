#pragma once

#include "meta/heroes/roster/HeroPanel.h"

class RoleSelectListener;

/// Another layout of the hero tab, which no page uses: a carousel of portraits, and below it the skills as
/// rows with their upgrades.
class RolePanel final : public HeroPanel {
public:
    void OnCreate() override;
    void OnStart() override;
    void OnShow() override { UpdateALLRoleInfo(); }

private:
    void UpdateALLRoleInfo() override;
    void RoleUpgrade() override;
    void OpenOffer() override;
    void OnUseClick();

    Ref<Button> btn_use;
    Ref<RoleSelectListener> selectListener;

    DERIVED_FIELDS(RolePanel, HeroPanel, btn_use, selectListener);
};
REGISTER_COMPONENT(RolePanel);
