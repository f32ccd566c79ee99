#include "meta/heroes/roster/HeroPanel.h"

#include <string>
#include <utility>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "data/I2KeysDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Numbers.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/heroes/roster/HeroLooks.h"
#include "meta/shop/newcomer/NewbiePackInP.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "services/store/PurchaseRoad.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotRoot.h"
#include "ui/common/TurnedPrice.h"
#include "ui/pages/GUIManager.h"

namespace {
std::string AbilityWithGain(int now, int next) {
    if (next == now) return std::to_string(now);
    return std::to_string(now) + "<color=#3E9B3A>(+" + std::to_string(next - now) + ")";
}

}  // namespace

void HeroPanel::OnCreate() {
    BaseWindow::OnCreate();
    btn_upgrade->onClick.Listen(*this, &HeroPanel::RoleUpgrade);
    btn_buy->onClick.Listen(*this, &HeroPanel::BuyBtnOnClick);
    btn_maxlevel->onClick.Listen(*this,
                                 [] { GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_LV_MAX); });
    EventCenter::AddListener(UIEvent::CHANGE_ROLEPANEL_SHOW, this, &HeroPanel::Show);
    EventCenter::AddListener(UIEvent::ROLE_ABILITY_UP, this, &HeroPanel::PlayUpGradeAnimation);
    for (const auto key : {UIEvent::GOLD_CHANGE, UIEvent::GEM_CHANGE})
        EventCenter::AddListener(key, this, &HeroPanel::UpdateALLRoleInfo);
}

void HeroPanel::Show(int roleIndex) {
    PlayerData::Instance().DetectBindingRoleUnlock();
    const RoleType before = std::exchange(curShowRole, static_cast<RoleType>(roleIndex));
    if (before != curShowRole) TurnStage(before == RoleType::Count);
    UpdateALLRoleInfo();
}

/// Gives the figure half a turn. It is exchanged while it is seen from the side.
void HeroPanel::TurnStage(bool isFirst) {
    constexpr float QuarterTurnSeconds = 0.15f;
    const auto change = [this] { Tools::UpdateRoleSpine(Heroes::RowOf(curShowRole).id, *roleSpine); };
    if (isFirst) return change();
    Object& figure = roleSpine->GetObject();
    KillTweensOf(figure);
    ScaleTo(figure, {0.02f, 1.0f}, QuarterTurnSeconds)
        .Ease(Easing::InSine)
        .InRealTime()
        .OnDone([change, &figure] {
            change();
            ScaleTo(figure, 1.0f, QuarterTurnSeconds).Ease(Easing::OutSine).InRealTime();
        });
}

void HeroPanel::UpdateRoleInfo() {
    const PlayerData& player = PlayerData::Instance();
    const RoleType hero = curShowRole;
    const int level = player.GetRoleLv(hero);
    const bool isAtCap = Heroes::IsAtLevelCap(hero);
    const int next = isAtCap ? level : level + 1;
    txt_role_name->SetText(Tools::GetLanguageText(Heroes::RowOf(hero), "name"));
    txt_role_lv->SetText(Tools::FormatLevel(level));
    txt_role_hp->SetText(AbilityWithGain(CalcUtility::CalculateRoleHpAbilityValue(hero, level),
                                         CalcUtility::CalculateRoleHpAbilityValue(hero, next)));
    txt_role_gold->SetText(AbilityWithGain(CalcUtility::CalculateRoleGoldAbilityValue(hero, level),
                                           CalcUtility::CalculateRoleGoldAbilityValue(hero, next)));
    txt_upgradeConsume->SetText(HeroLooks::GoldAgainst(Heroes::LevelPrice(hero)));
    btn_upgrade->LookDisabled(!player.CampareGold(Heroes::LevelPrice(hero)));

    const bool isOwned = player.IsUnlockRole(hero);
    btn_upgrade->GetObject().SetActive(isOwned && !isAtCap);
    btn_maxlevel->GetObject().SetActive(isOwned && isAtCap);
    btn_buy->GetObject().SetActive(!isOwned);
    HeroLooks::ShowBuyButton(*btn_buy, hero);
}

bool HeroPanel::RaiseShownHero(Heroes::Errands errands) {
    if (!Heroes::Raise(curShowRole, errands)) {
        HeroLooks::TellTooLittleGold(Heroes::LevelPrice(curShowRole));
        return false;
    }
    SoundManager::Instance().PlaySound(SoundDefine::CardUpgrade);
    PlayUpGradeAnimation();
    return true;
}

void HeroPanel::PlayUpGradeAnimation() {
    UpdateALLRoleInfo();
    RedDotRoot::Instance().UpdateRedDotState("Card_Role_Root");
    roleSpine->Play("win", PlayMode::Once);
    roleSpine->Queue("await");
    for (std::size_t index = 0; index < roleUpGradeEffects->ChildCount(); ++index) {
        auto& rings = roleUpGradeEffects->Child(index).Get<ParticleSystem>();
        if (!rings.IsAlive()) return rings.Play();
    }
}

void HeroPanel::UsedRole() {
    PlayerData& player = PlayerData::Instance();
    if (std::exchange(player.data.curUsedRole, curShowRole) == curShowRole) {
        SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
        return GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::MENU_ROLE_USED);
    }
    SoundManager::Instance().PlaySound(SoundDefine::ui_role_select);
    player.Save();
}

void HeroPanel::BuyBtnOnClick() {
    switch (Heroes::LockOf(curShowRole)) {
        case RoleLockType::Default:
            return;
        case RoleLockType::PayMent:
            if (const auto pack = NewbiePacks::FindPackWith(curShowRole)) return NewbiePackInP::OpenAt(*pack);
            return PurchaseRoad::Buy<HeroOrder>(HeroOrder::Of(curShowRole), *this, [this] { OnDealOver(); });
        case RoleLockType::Level:
            return GUIManager::Instance().ShowTipView(HeroLooks::GetLockDesc(curShowRole));
        case RoleLockType::SpecialOffer:
            return OpenOffer();
        case RoleLockType::Gold:
        case RoleLockType::Gem:
            return BuyWithCurrency();
        case RoleLockType::BattlePass:
        case RoleLockType::NoWay:
            return ExplainLock();
    }
}

void HeroPanel::BuyWithCurrency() {
    GUIManager& pages = GUIManager::Instance();
    const int price = Truncate(Heroes::RowOf(curShowRole).roleCost);
    const auto buy = [page = Ref(this), hero = curShowRole] {
        if (!page || !Heroes::Buy(hero)) return;
        page->OnDealOver();
        GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_BUYSUCCESS);
    };
    if (Heroes::LockOf(curShowRole) == RoleLockType::Gold)
        return PlayerData::Instance().CampareGold(price) ? buy() : HeroLooks::TellTooLittleGold(price);
    if (PlayerData::Instance().CampareGem(price)) return TurnedPrice::Confirm(ConfirmModel::Gem, price, buy);
    pages.ShowAcquisitionRoutePopup(AcquisitionType::Gem, price - PlayerData::Instance().GetGemCount());
    pages.ShowTipViewByI2(I2KeysDefine::TIPS_NOGEM);
}

void HeroPanel::OpenHeroPack() {
    GUIManager::Instance().ShowUI<BaseWindow>(UIName::RolePackPopup, [this](BaseWindow& page) {
        page.CloseTickCallBack += {this, &HeroPanel::OnDealOver};
    });
}
