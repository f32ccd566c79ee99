#pragma once

#include "data/GameTypes.h"
#include "engine/base/Ref.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/roster/Heroes.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/Uncovered.h"

/// The common part of both layouts of the hero tab: one hero on a stage, and the buttons that buy and upgrade
/// them.
class HeroPanel : public BaseWindow, public Uncovered {
public:
    void Show(int roleIndex);
    void OnUncovered() override { UpdateALLRoleInfo(); }

    void OnCreate() override;

    Ref<Button> btn_upgrade;

protected:
    static constexpr int HeroPackRow = 14011;

    /// Shows everything again as it is in the save.
    virtual void UpdateALLRoleInfo() = 0;
    virtual void RoleUpgrade() = 0;
    /// Called by the buy button of a hero who comes with an offer.
    virtual void OpenOffer() = 0;
    /// Called by the buy button of a hero who comes with the pass, or who can't be bought.
    virtual void ExplainLock() {}
    /// Called when a purchase has arrived, or when the page that sells it was left.
    virtual void OnDealOver() { UpdateALLRoleInfo(); }

    void UpdateRoleInfo();
    /// Upgrades the shown hero. It tells the player whether that succeeded.
    bool RaiseShownHero(Heroes::Errands errands);
    /// Chooses the shown hero, who must be owned, for the next battles.
    void UsedRole();
    void BuyBtnOnClick();
    void OpenHeroPack();

    RoleType curShowRole = RoleType::Count;
    Ref<Object> node_skillList;

private:
    void TurnStage(bool isFirst);
    void PlayUpGradeAnimation();
    void BuyWithCurrency();

    Ref<Puppet> roleSpine;
    Ref<Text> txt_role_name, txt_role_lv, txt_role_hp, txt_role_gold, txt_upgradeConsume;
    Ref<Button> btn_buy, btn_maxlevel;
    Ref<Object> roleUpGradeEffects;

    FIELDS(HeroPanel, btn_upgrade, node_skillList, roleSpine, txt_role_name, txt_role_lv, txt_role_hp,
           txt_role_gold, txt_upgradeConsume, btn_buy, btn_maxlevel, roleUpGradeEffects);
};
