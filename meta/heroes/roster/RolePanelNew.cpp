#include "meta/heroes/roster/RolePanelNew.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/UIName.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/board/rules/BoardSeason.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/events/pass/pages/BattlePassPayPopup.h"
#include "meta/heroes/roster/HeroLooks.h"
#include "meta/heroes/roster/Heroes.h"
#include "meta/heroes/roster/RoleMessagePopup.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotRoot.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Rows.h"

namespace {
constexpr std::string_view HeroFrames[] = {"interface/kit/frame_green", "interface/kit/frame_blue",
                                           "interface/kit/frame_purple", "interface/kit/frame_gold"};

void OpenPassPayPanel() {
    BattlePassSystem& pass = BattlePassSystem::Instance();
    if (pass.IsOnSale()) return BattlePassPayPopup::Open(BP_IAP_PayClickState::Main);
    if (pass.IsUnLockPass()) GUIManager::Instance().ShowUI(UIName::BattlePassView);
}

}  // namespace

void RolePanelNew::OnCreate() {
    HeroPanel::OnCreate();
    back->onClick.Listen(*this, [] { EventCenter::Broadcast(UIEvent::SHOW_EQUIP_VIEW, true); });
    EventCenter::AddListener(UIEvent::DYNAMIC_UPDATE_ROLE, this, &RolePanelNew::CloseFrame);
    EventCenter::AddListener(UIEvent::UPDATE_ROLE_REDDOT, this, &RolePanelNew::UpdateALLRoleInfo);
    EventCenter::AddListener(UIEvent::SHOW_CLOSE_MENU_BOTTOM, this, &RolePanelNew::LeaveRoomForTabs);
    Languages::OnChange().Listen(*this, &RolePanelNew::UpdateALLRoleInfo);
}

void RolePanelNew::OnShow() {
    isFrameOpen = false;
    back->GetObject().SetActive(Tools::IsUnlockFunction(Feature::Equipment));
    Show(static_cast<int>(PlayerData::Instance().GetCurRoleType()));
    MatchGuide();
}

void RolePanelNew::OnDisable() {
    EventCenter::Broadcast(UIEvent::SHOW_CLOSE_MENU_BOTTOM, true);
}

void RolePanelNew::LeaveRoomForTabs(bool areSeen) {
    page->Rect()->SetOffsets({0.0f, areSeen ? 264.0f : 64.0f}, page->Rect()->OffsetMax());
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
    txt_possess->SetText(std::to_string(PlayerData::Instance().data.roleDatas.Size()) + "/" +
                         std::to_string(Heroes::Count));
    ShowSkillList();
    std::vector<RoleType> heroes;
    for (int hero = 0; hero < Heroes::Count; ++hero)
        heroes.push_back(static_cast<RoleType>(hero));
    std::ranges::stable_sort(heroes, std::greater{}, [](RoleType hero) {
        return std::pair{PlayerData::Instance().IsUnlockRole(hero), Heroes::RowOf(hero).quality};
    });
    FillRows(*node_role_card, heroes, [this](Object& card, RoleType hero) { ShowCard(card, hero); });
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
    HeroLooks::ShowTerms(card.GetChild("terms"), hero);
    card.GetChild("node_lock_mask").SetActive(!isOwned);
    card.GetChild("node_selected").SetActive(hero == player.GetCurRoleType());
    card.GetChild("redNode").SetActive(isNew);
    card.GetChild("arrowNode").SetActive(!isNew && Heroes::IsAnythingAffordable(hero));
    card.Get<Button>().onClick.ListenAnew(*this, &RolePanelNew::PortraitClick, hero);

    Object& frame = card.GetChild("frame");
    frame.SetActive(isFrameOpen && hero == curShowRole);
    frame.GetChild("btn_select").SetActive(isOwned);
    frame.GetChild("node_buy").SetActive(!isOwned);
    HeroLooks::ShowBuyButton(frame.Get<Button>("node_buy"), hero);
    frame.Get<Button>("btn_select").onClick.ListenAnew(*this, &RolePanelNew::SelectClick);
    frame.Get<Button>("node_buy").onClick.ListenAnew(*this, &RolePanelNew::BuyBtnOnClick);
    frame.Get<Button>("btn_info").onClick.ListenAnew(*this, &RolePanelNew::OpenDetails, 0);
}

void RolePanelNew::CloseFrame() {
    isFrameOpen = false;
    UpdateALLRoleInfo();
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
    std::vector<Object*> locked;
    for (std::size_t index = 0; index < node_skillList->ChildCount(); ++index) {
        Object& slot = node_skillList->Child(index);
        if (slot.GetChild("lock").IsActiveSelf()) locked.push_back(&slot);
    }
    if (!RaiseShownHero(Heroes::Errands::Count)) return;
    for (Object* slot : locked) {
        if (!slot->GetChild("lock").IsActiveSelf()) slot->Get<ParticleSystem>("lockBurst").Play();
    }
    GameManager::Instance().MatchGuide();
}

void RolePanelNew::SelectClick() {
    UsedRole();
    CloseFrame();
}

void RolePanelNew::ExplainLock() {
    if (Heroes::LockOf(curShowRole) == RoleLockType::BattlePass) return OpenPassPayPanel();
    GUIManager::Instance().ShowTipViewByI2("Common_NoWay");
}

void RolePanelNew::OpenOffer() {
    PlayerData& player = PlayerData::Instance();
    if (curShowRole == RoleType::MadScientist) {
        if (!player.HasTLPack(HeroPackRow)) player.AddTLPack(HeroPackRow);
        OpenHeroPack();
    } else if (curShowRole == RoleType::EvilLolita) {
        BoardSeason::OpenForHero();
    }
}
