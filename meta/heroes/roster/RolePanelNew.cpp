#include "meta/heroes/roster/RolePanelNew.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>
#include "engine/puppet/Puppet.h"

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundDefine.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Numbers.h"
#include "engine/system/Languages.h"
#include "engine/time/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/events/pass/pages/BattlePassPayPopup.h"
#include "meta/heroes/roster/HeroLooks.h"
#include "meta/heroes/roster/Heroes.h"
#include "meta/heroes/roster/RoleMessagePopup.h"
#include "services/store/PurchaseRoad.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotRoot.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"
#include "ui/pages/UIName.h"

namespace {
constexpr int HeroPackRow = 14011;
constexpr int BoardFunction = 223;
constexpr int GearFunction = 225;
constexpr std::string_view HeroFrames[] = {"interface/kit/frame_green", "interface/kit/frame_blue",
                                           "interface/kit/frame_purple", "interface/kit/frame_gold"};

std::string AbilityWithGain(int now, int next) {
    return std::to_string(now) + "<color=#3E9B3A>(+" + std::to_string(next - now) + ")";
}

/// Fills a line with the children "icon" and "label": his level, or what it takes to win him.
void ShowHeroTerms(Object& line, RoleType hero) {
    const PlayerData& player = PlayerData::Instance();
    const bool isOwned = player.IsUnlockRole(hero);
    const RoleLockType lock = Heroes::LockOf(hero);
    line.GetChild("icon").SetActive(!isOwned && (lock == RoleLockType::Gold || lock == RoleLockType::Gem));
    line.Get<Image>("icon").SetSprite(lock == RoleLockType::Gold ? "interface/icons/coin"
                                                                 : "interface/icons/gem");
    line.Get<Text>("label").SetText(isOwned ? HeroLooks::LevelText(player.GetRoleLv(hero))
                                            : HeroLooks::GetLockDesc(hero));
}

void OpenPassPayPanel() {
    BattlePassSystem& pass = BattlePassSystem::Instance();
    if (pass.IsOnSale()) return BattlePassPayPopup::Open(BP_IAP_PayClickState::Main);
    if (pass.IsUnLockPass()) GUIManager::Instance().ShowUI(UIName::BattlePassView);
}

}  // namespace

void RolePanelNew::OnCreate() {
    BaseWindow::OnCreate();
    btn_upgrade->onClick.Listen(*this, &RolePanelNew::RoleUpgrade);
    btn_buy->onClick.Listen(*this, &RolePanelNew::BuyBtnOnClick);
    btn_maxlevel->onClick.Listen(*this, [] { GUIManager::Instance().ShowTipViewByI2("Tips_Lv_Max"); });
    back->onClick.Listen(*this, [] { EventCenter::Broadcast(UIEvent::SHOW_EQUIP_VIEW, true); });
    EventCenter::AddListener(UIEvent::CHANGE_ROLEPANEL_SHOW, this, &RolePanelNew::Show);
    EventCenter::AddListener(UIEvent::ROLE_ABILITY_UP, this, &RolePanelNew::PlayUpGradeAnimation);
    EventCenter::AddListener(UIEvent::DYNAMIC_UPDATE_ROLE, this, &RolePanelNew::CloseFrame);
    for (const auto key : {UIEvent::GOLD_CHANGE, UIEvent::GEM_CHANGE, UIEvent::UPDATE_ROLE_REDDOT})
        EventCenter::AddListener(key, this, &RolePanelNew::UpdateALLRoleInfo);
    Languages::OnChange().Listen(*this, &RolePanelNew::UpdateALLRoleInfo);
}

void RolePanelNew::OnShow() {
    isFrameOpen = false;
    back->GetObject().SetActive(Tools::IsUnlockFunction(GearFunction));
    Show(static_cast<int>(PlayerData::Instance().GetCurRoleType()));
    MatchGuide();
}

void RolePanelNew::OnDisable() {
    EventCenter::Broadcast(UIEvent::SHOW_CLOSE_MENU_BOTTOM, true);
}

void RolePanelNew::Show(int roleIndex) {
    PlayerData::Instance().DetectBindingRoleUnlock();
    const auto hero = static_cast<RoleType>(roleIndex);
    if (std::exchange(curShowRole, hero) != hero) Tools::UpdateRoleSpine(Heroes::RowOf(hero).id, *roleSpine);
    UpdateALLRoleInfo();
}

void RolePanelNew::MatchGuide() {
    HeroLooks::EndLesson();
    PlayerData& player = PlayerData::Instance();
    if (std::exchange(player.data.hasRoleGuide, true)) return;
    player.Save();
    if (!GameManager::Instance().isGuide) GuideView::Begin(GuideType::Role);
}

void RolePanelNew::UpdateALLRoleInfo() {
    if (curShowRole == RoleType::Count || !IsActive()) return;
    UpdateRoleInfo();
    ShowSkillList();
    std::vector<RoleType> heroes;
    for (int hero = 0; hero < Heroes::Count; ++hero)
        heroes.push_back(static_cast<RoleType>(hero));
    std::ranges::stable_sort(heroes, std::greater{}, [](RoleType hero) {
        return std::pair{PlayerData::Instance().IsUnlockRole(hero), Heroes::RowOf(hero).quality};
    });
    FillRows(*node_role_card, heroes, [this](Object& card, RoleType hero) { ShowCard(card, hero); });
}

void RolePanelNew::UpdateRoleInfo() {
    const PlayerData& player = PlayerData::Instance();
    const RoleType hero = curShowRole;
    const int level = player.GetRoleLv(hero);
    txt_role_name->SetText(Tools::GetLanguageText(Heroes::RowOf(hero), "name"));
    txt_role_lv->SetText(HeroLooks::LevelText(level));
    txt_role_hp->SetText(AbilityWithGain(CalcUtility::CalculateRoleHpAbilityValue(hero, level),
                                         CalcUtility::CalculateRoleHpAbilityValue(hero, level + 1)));
    txt_role_gold->SetText(AbilityWithGain(CalcUtility::CalculateRoleGoldAbilityValue(hero, level),
                                           CalcUtility::CalculateRoleGoldAbilityValue(hero, level + 1)));
    txt_upgradeConsume->SetText(HeroLooks::GoldAgainst(Heroes::LevelPrice(hero)));
    txt_possess->SetText(std::to_string(player.data.roleDatas.Size()) + "/" + std::to_string(Heroes::Count));

    const bool isOwned = player.IsUnlockRole(hero);
    const bool isAtCap = level >= DataManager::Instance().GameLimit().role_maxLv;
    btn_upgrade->GetObject().SetActive(isOwned && !isAtCap);
    btn_maxlevel->GetObject().SetActive(isOwned && isAtCap);
    btn_buy->GetObject().SetActive(!isOwned);
    ShowHeroTerms(btn_buy->GetObject().GetChild("face/content"), hero);
}

void RolePanelNew::ShowSkillList() {
    FillRows(*node_skillList, Heroes::RowOf(curShowRole).SkillList, [this](Object& slot, int id, int index) {
        const auto skill = static_cast<SkillType>(id);
        HeroLooks::ShowSkill(slot, curShowRole, skill);
        const bool isNew = PlayerData::Instance().data.redDot_Data.ContainsSkill(curShowRole, skill);
        slot.GetChild("redNode").SetActive(isNew);
        slot.GetChild("arrowNode").SetActive(!isNew && Heroes::IsSkillAffordable(curShowRole, skill));
        slot.Get<Button>().onClick.ListenAnew(*this, &RolePanelNew::OnSkillBtnClick, index);
    });
}

void RolePanelNew::ShowCard(Object& card, RoleType hero) {
    const PlayerData& player = PlayerData::Instance();
    const GameRole& row = Heroes::RowOf(hero);
    const bool isOwned = player.IsUnlockRole(hero);
    const bool isNew = isOwned && (player.data.redDot_Data.ContainsRole(hero) ||
                                   player.data.redDot_Data.preSelectRoleSkill.Has(hero));
    card.name = row.path;
    card.Get<Image>().SetSprite(HeroFrames[std::clamp(row.quality, 0, 3)]);
    DataManager::Instance().SetRoleIcon_Card(hero, card.Get<Image>("portrait"));
    card.Get<Text>("name").SetText(Tools::GetLanguageText(row, "name"));
    ShowHeroTerms(card.GetChild("terms"), hero);
    card.GetChild("node_lock_mask").SetActive(!isOwned);
    card.GetChild("node_selected").SetActive(hero == player.GetCurRoleType());
    card.GetChild("redNode").SetActive(isNew);
    card.GetChild("arrowNode").SetActive(!isNew && Heroes::IsAnythingAffordable(hero));
    card.Get<Button>().onClick.ListenAnew(*this, &RolePanelNew::PortraitClick, hero);

    Object& frame = card.GetChild("frame");
    frame.SetActive(isFrameOpen && hero == curShowRole);
    frame.GetChild("btn_select").SetActive(isOwned);
    frame.GetChild("node_buy").SetActive(!isOwned);
    ShowHeroTerms(frame.GetChild("node_buy/face/content"), hero);
    frame.Get<Button>("btn_select").onClick.ListenAnew(*this, &RolePanelNew::UsedRole);
    frame.Get<Button>("node_buy").onClick.ListenAnew(*this, &RolePanelNew::BuyBtnOnClick);
    frame.Get<Button>("btn_info").onClick.ListenAnew(*this, &RolePanelNew::OpenDetails, 0);
}

void RolePanelNew::CloseFrame() {
    isFrameOpen = false;
    UpdateALLRoleInfo();
}

void RolePanelNew::PlayUpGradeAnimation() {
    UpdateALLRoleInfo();
    RedDotRoot::Instance().UpdateRedDotState("Card_Role_Root");
    Image& glow = roleUpGradeEffect->Get<Image>();
    KillTweensOf(*roleUpGradeEffect);
    ValueTo<float>(&glow, 1.0f, 0.0f, 0.6f, [&glow](float alpha) { glow.color.a = alpha; }).InRealTime();
}

void RolePanelNew::PortraitClick(RoleType hero) {
    PlayerData::Instance().data.redDot_Data.RemoveSelectRole(hero);
    RedDotRoot::Instance().UpdateRedDotState("Card_Role_Root");
    isFrameOpen = !isFrameOpen || hero != curShowRole;
    EventCenter::Broadcast(UIEvent::CHANGE_ROLEPANEL_SHOW, static_cast<int>(hero));
}

void RolePanelNew::OpenDetails(int skillIndex) {
    CloseFrame();
    GUIManager::Instance().ShowUI<RoleMessagePopup>(
        [hero = curShowRole, skillIndex](RoleMessagePopup& page) { page.SetRoleType(hero, skillIndex); });
}

void RolePanelNew::OnSkillBtnClick(int index) {
    const int skill = Heroes::RowOf(curShowRole).SkillList.at(static_cast<std::size_t>(index));
    PlayerData::Instance().data.redDot_Data.RemoveSelectRoleSkill(curShowRole, static_cast<SkillType>(skill));
    RedDotRoot::Instance().UpdateRedDotState("Card_Role_Root");
    OpenDetails(index);
    EventCenter::Broadcast(UIEvent::UPDATE_ROLE_REDDOT);
    GameManager::Instance().MatchGuide();
}

void RolePanelNew::RoleUpgrade() {
    if (!Heroes::Raise(curShowRole)) return HeroLooks::TellTooLittleGold(Heroes::LevelPrice(curShowRole));
    SoundManager::Instance().PlaySound(SoundDefine::CardUpgrade);
    PlayUpGradeAnimation();
    GameManager::Instance().MatchGuide();
}

void RolePanelNew::UsedRole() {
    PlayerData& player = PlayerData::Instance();
    if (std::exchange(player.data.curUsedRole, curShowRole) == curShowRole) {
        SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
        GUIManager::Instance().ShowTipViewByI2("Menu_Role_Used");
    } else {
        SoundManager::Instance().PlaySound(SoundDefine::ui_role_select);
        player.Save();
    }
    CloseFrame();
}

void RolePanelNew::BuyBtnOnClick() {
    switch (Heroes::LockOf(curShowRole)) {
        case RoleLockType::Default:
            return;
        case RoleLockType::PayMent:
            return PurchaseRoad::Buy<HeroOrder>(
                HeroOrder::FindByProduct(Heroes::RowOf(curShowRole).paymentID).value(), *this,
                [this] { CloseFrame(); });
        case RoleLockType::Level:
        case RoleLockType::NoWay:
            return GUIManager::Instance().ShowTipView(HeroLooks::GetLockDesc(curShowRole));
        case RoleLockType::SpecialOffer:
            return OpenOffer();
        case RoleLockType::Gold:
        case RoleLockType::Gem:
            return BuyWithCurrency();
        case RoleLockType::BattlePass:
            return OpenPassPayPanel();
    }
}

void RolePanelNew::BuyWithCurrency() {
    GUIManager& pages = GUIManager::Instance();
    if (Heroes::Buy(curShowRole)) {
        CloseFrame();
        return pages.ShowTipViewByI2("Tips_BuySuccess");
    }
    const int price = Truncate(Heroes::RowOf(curShowRole).roleCost);
    if (Heroes::LockOf(curShowRole) == RoleLockType::Gold) return HeroLooks::TellTooLittleGold(price);
    pages.ShowAcquisitionRoutePopup(1, price - PlayerData::Instance().GetGemCount());
    pages.ShowTipViewByI2("Tips_NoGem");
}

void RolePanelNew::OpenOffer() {
    PlayerData& player = PlayerData::Instance();
    GUIManager& pages = GUIManager::Instance();
    if (curShowRole == RoleType::MadScientist) {
        if (!player.HasTLPack(HeroPackRow)) player.AddTLPack(HeroPackRow);
        pages.ShowUI<BaseWindow>(UIName::RolePackPopup, [this](BaseWindow& page) {
            page.CloseTickCallBack += {this, &RolePanelNew::CloseFrame};
        });
    } else if (curShowRole == RoleType::EvilLolita) {
        Tools::IsUnlockFunction(BoardFunction) ? pages.ShowUI(UIName::MonopolyEvent)
                                               : pages.ShowTipViewByI2("Common_EventNotUnlock");
    }
}
