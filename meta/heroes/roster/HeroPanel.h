#pragma once

#include "data/GameTypes.h"
#include "engine/base/Ref.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/roster/Heroes.h"
#include "ui/pages/BaseWindow.h"

/// What both layouts of the hero tab have: one hero on his stage, and the buttons that buy and raise him.
class HeroPanel : public BaseWindow {
public:
    void Show(int roleIndex);

    void OnCreate() override;

    Ref<Button> btn_upgrade;

protected:
    static constexpr int HeroPackRow = 14011;

    /// Draws all anew from the save.
    virtual void UpdateALLRoleInfo() = 0;
    virtual void RoleUpgrade() = 0;
    /// The buy button of a hero who comes with an offer.
    virtual void OpenOffer() = 0;
    /// The buy button of a hero who comes with the pass, or not at all.
    virtual void ExplainLock() {}
    /// A purchase has come, or the page of one was left.
    virtual void OnDealOver() { UpdateALLRoleInfo(); }

    void UpdateRoleInfo();
    /// Tells the player either way.
    bool RaiseShownHero(Heroes::Errands errands);
    /// Takes the shown hero, who is owned, into battle.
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
