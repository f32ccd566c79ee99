#include "menu/MenuView.h"

#include <algorithm>
#include <string_view>

#include "battle/modes/rules/AbandonedBattle.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/boot/GameLoader.h"
#include "core/remote/RemoteSettings.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "data/formulas/Globality.h"
#include "data/formulas/ModeBuff.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/scene/Template.h"
#include "engine/system/Languages.h"
#include "menu/TopPanel.h"
#include "menu/campaign/ChapterConfirmView.h"
#include "menu/endless/RedDot_ChallengeMode_Root.h"
#include "menu/home/EventMenuBtnsMono.h"
#include "menu/unlocks/FunctionUnlock.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/missions/DailyMissionTips.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/heroes/roster/NewRoleView.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "meta/shop/window/ShopView.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotRoot.h"
#include "ui/guide/GuideView.h"
#include "ui/motion/Flourish.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Notices.h"

void MenuView::InitProperty() {
    ModeBuff::Reset();  // the buffs that a dungeon has drawn end with it
    DailyMissionManager::ReportProgress(DailyMissionType::LoginGame, 1);

    bottomUI->ButtonOf(MenuTab::Shop).onClick.Listen(*this, [this] { OnShopClick(true); });
    bottomUI->ButtonOf(MenuTab::Cards).onClick.Listen(*this, [this] { OnCardClick(true); });
    bottomUI->ButtonOf(MenuTab::World).onClick.Listen(*this, [this] { OnWorldClick(); });
    bottomUI->ButtonOf(MenuTab::Hero).onClick.Listen(*this, [this] {
        Tools::IsUnlockFunction(Feature::Equipment) ? OnEquipClick(true) : OnRoleClick(true);
    });
    bottomUI->ButtonOf(MenuTab::Talents).onClick.Listen(*this, [this] { OnTalentClick(true); });
    startBtn->onClick.Listen(*this, [this] { OnStartClick(); });
    challengeMode->onClick.Listen(*this, &MenuView::OnChallengeClick);
    battlePassBtn->onClick.Listen(*this, [] { (void)OnBattlePassClickAsync(); });
    chapterBgView->onChapter.Listen(*this, [this](int chapterId) { ShowChapter(chapterId); });
    ShowChapter(chapterBgView->ShownChapter());
    powerCost->SetText(Globality::GamePowerCost);
    Languages::OnChange().Listen(*this, [this] {
        SetTopUI();
        ShowChapter(chapterBgView->ShownChapter());
    });
    Listen(true);
    BeginVisit();
}

void MenuView::OnDestroy() {
    Listen(false);
}

void MenuView::Listen(bool isListening) {
    const auto match = [&](std::string_view key, auto operation) {
        isListening ? EventCenter::AddListener(key, this, operation)
                    : EventCenter::RemoveListener(key, this, operation);
    };
    match(UIEvent::HID_MENU_VIEW, &MenuView::HideMenuView);
    match(UIEvent::SHOW_MENU_ViEW, &MenuView::ShowMenuView);
    match(UIEvent::CHAPTER_CHANGE, &MenuView::SetTopUI);
    match(UIEvent::SHOW_CHAPTER_ViEW, &MenuView::OnChapterClick);
    match(UIEvent::SHOW_CARD_ViEW, &MenuView::OnCardClick);
    match(UIEvent::SHOW_ROLE_ViEW, &MenuView::OnRoleClick);
    match(UIEvent::SHOW_TALENT_ViEW, &MenuView::OnTalentClick);
    match(UIEvent::SHOW_EQUIP_VIEW, &MenuView::OnEquipClick);
    match(UIEvent::SHOW_CLOSE_MENU_BOTTOM, &MenuView::MenuBottom);
    match(UIEvent::Menu_Bottom_Click, &MenuView::MenuBottomClickEvent);
}

void MenuView::OnShow() {
    SoundManager::Instance().PlayBGM(menuIndex == 1 ? SoundDefine::challengeMode_MenuBGM
                                                    : SoundDefine::Main_BGM);
    RedDotRoot::Instance().UpdateRedDotState("Store_Root");
    RedDot_MonthlyCard_Root::UpdateMonthlyCardRedDot();
    SetTopUI();
    MenuBottomClickEvent(menuIndex);
    EventCenter::Broadcast(UIEvent::MissionTaskView_RefreshUI);
    GameManager::Instance().MatchRemote();
}

void MenuView::OnUncovered() {
    if (TopPanel* bar = TopPanel::Find()) bar->SetTopUI();
    EventCenter::Broadcast(UIEvent::BattlePass_RefreshMenuPass);
    // A season can end, or begin, while the game stays open.
    if (auto* events = GetObject().FindInChildren<EventMenuBtnsMono>()) events->CheckAllEventIconStates();
    for (const Ref<Object>& panel : panels) {
        if (!panel || !panel->IsActive()) continue;
        if (auto* tab = dynamic_cast<Uncovered*>(panel->Find<BaseWindow>())) tab->OnUncovered();
    }
}

// ---- What a visit begins with

Routine MenuView::BeginVisit() {
    co_await NextFrame();
    AbandonedBattle::Report();
    if (!DailyMissionManager::Instance().preTips.empty())
        DailyMissionTips::Open();  // they gave way to a result
    DailyTimer* offers = DailyTimer::FindInstance();
    if (offers && Notices::areShown && PlayerData::Instance().data.levelPoint > 0)
        offers->AddOtherPushPage(UIName::LevelUpView, 1);

    if (!BeginGuide()) {  // a lesson wants the player's whole attention
        co_await RealSeconds(0.1f);
        ReopenAfterBattle();
        FunctionUnlock::Instance().DetectUnLockPart();
        NewRoleView::PresentWon();  // who left the result in a hurry hasn't met them yet
        if (offers) offers->DisplayPushPack();
    }
    GameManager::Instance().menuOpenUI = UIName::Count;
    MonthlyCardSystem::Instance().CheckTodayMonthlyCard();
}

bool MenuView::BeginGuide() {
    PlayerData& player = PlayerData::Instance();
    if (!player.data.hasCardGuide) {
        player.data.hasCardGuide = true;
        GuideView::Begin(GuideType::Card);
    } else if (!player.data.hasTalentGuide && player.data.missionProgress >= Globality::TalentLockMissionID) {
        player.data.hasTalentGuide = true;
        GUIManager::Instance().ShowUI<BaseWindow>(UIName::UnlockPopup, [](BaseWindow& page) {
            page.CloseTickCallBack = CallBack<>([] { GuideView::Begin(GuideType::Talent); });
        });
    } else {
        return false;
    }
    GameManager::Instance().isGuide = true;
    player.Save();
    return true;
}

void MenuView::ReopenAfterBattle() {
    switch (GameManager::Instance().menuOpenUI) {
        case UIName::CardView:
            return OnCardClick(false);
        case UIName::TalentView:
            return OnTalentClick(false);
        case UIName::ShopView:
            return OnShopClick(false);
        case UIName::RoleView:
            return OnRoleClick(false);
        case UIName::DungeonModeView:
            return GUIManager::Instance().ShowUI(UIName::DungeonModeView);
        default:
            return;
    }
}

// ---- Tabs

void MenuView::OnShopClick(bool playSound) {
    OpenTab(MenuTab::Shop, Shop, playSound);
}
void MenuView::OnCardClick(bool playSound) {
    OpenTab(MenuTab::Cards, Cards, playSound);
}
void MenuView::OnRoleClick(bool playSound) {
    OpenTab(MenuTab::Hero, Hero, playSound);
}
void MenuView::OnEquipClick(bool playSound) {
    OpenTab(MenuTab::Hero, Equipment, playSound);
}
void MenuView::OnTalentClick(bool playSound) {
    if (!bottomUI->IsLocked(MenuTab::Talents)) OpenTab(MenuTab::Talents, Talents, playSound);
}

void MenuView::OpenShopViewSetFocus(ShopSection section) {
    bottomUI->OnButtonClick(MenuTab::Shop, false);
    ShowPanel(Shop);
    panels[Shop]->Get<ShopView>().SetScrollValue(static_cast<int>(section));
}

void MenuView::OpenShopViewPackList() {
    bottomUI->OnButtonClick(MenuTab::Shop, false);
    ShowPanel(Shop);
    panels[Shop]->Get<ShopView>().OpenPackTab();
}

void MenuView::OnWorldClick() {
    bottomUI->OnButtonClick(MenuTab::World, true);
    GameManager::Instance().MatchGuide();
    if (DailyTimer* offers = DailyTimer::FindInstance()) offers->DisplayPushPack();
}

void MenuView::OpenTab(MenuTab tab, Panel panel, bool playSound) {
    if (bottomUI->CurSelectIndex() != static_cast<int>(tab)) bottomUI->OnButtonClick(tab, playSound);
    if (panels[panel] && panels[panel]->IsActiveSelf()) return;
    ShowPanel(panel);
    TellOpened(panel);
    if (tab != MenuTab::Hero) GameManager::Instance().MatchGuide();
}

MenuView* MenuView::Find() {
    return GUIManager::Instance().FindUI<MenuView>();
}

Object* MenuView::OpenPanel(std::string_view name, bool evenIfLocked) {
    constexpr MenuTab tabs[] = {MenuTab::Shop, MenuTab::Cards, MenuTab::Hero, MenuTab::Hero,
                                MenuTab::Talents};
    if (name == NameOf(UIName::CardView)) name = PanelTemplates[Cards];
    if (name == NameOf(UIName::RoleView)) name = PanelTemplates[Hero];
    const auto panel = static_cast<Panel>(std::ranges::find(PanelTemplates, name) - PanelTemplates);
    if (panel == PanelCount) return nullptr;
    if (panel == Challenge) {
        menuIndex = 1;
        bottomUI->OnButtonClick(MenuTab::World, false);
        return panels[panel].Get();
    }
    if (!evenIfLocked && bottomUI->IsLocked(tabs[panel])) return nullptr;
    OpenTab(tabs[panel], panel, false);
    return panels[panel].Get();
}

void MenuView::TellOpened(Panel panel) {
    if (panel == Shop) {
        SocialManager::Instance().LogEvent("Game_UI", "Shop_MainSheet");
        DTLogEvent::Logui_enter(DTLogEvent::ui_enter::shop_mainsheet);
    } else if (panel == Cards) {
        SocialManager::Instance().LogEvent("Game_UI", "Card");
        DTLogEvent::Logui_enter(DTLogEvent::ui_enter::card);
    }
}

bool MenuView::IsOnlyShowMenu() const {
    return bottomUI->CurSelectIndex() == static_cast<int>(MenuTab::World);
}

void MenuView::OnChallengeClick() {
    MenuBottomClickEvent(1);
    RedDot_ChallengeMode_Root::MarkSeen();
    SoundManager::Instance().PlayBGM(SoundDefine::challengeMode_MenuBGM);
}

void MenuView::MenuBottomClickEvent(int menu) {
    if (!IsOnlyShowMenu()) return;
    const Object* face = menuIndex == 1 ? panels[Challenge].Get() : centerPanel.Get();
    if (menu != menuIndex && face && face->IsActive()) Vanish(*face, {0.0f, 1.0f}, 0.25f);  // as pages close
    menuIndex = menu;
    menu == 1 ? ShowPanel(Challenge) : ShowPanel(std::nullopt);
}

/// Shows the campaign in the place of a panel whose template is damaged.
void MenuView::ShowPanel(std::optional<Panel> panel) {
    if (panel && !HasTemplate(PanelTemplates[*panel])) {
        menuIndex = 0;
        GameManager::Instance().isGuide = false;  // a lesson would wait for the panel for ever
        return ShowPanel(std::nullopt);
    }
    for (const Ref<Object>& other : panels) {
        if (other) other->SetActive(false);
    }
    centerPanel->SetActive(!panel);
    if (!panel) return;
    if (!centerUI->IsActive()) ShowMenuView();  // a panel that lies hidden isn't created yet
    Ref<Object>& shown = panels[*panel];
    if (!shown) shown = &Instantiate(PanelTemplates[*panel], centerUI.Get());
    shown->SetActive(true);
    if (auto* window = shown->Find<BaseWindow>()) window->OnShow();
}

// ---- The world

void MenuView::SetTopUI() {
    progressText->SetText(Campaign::TitleOf(Campaign::GetNextLevel()));
}

void MenuView::ShowChapter(int chapterId) {
    const Chapter* chapter = DataManager::Instance().GetData<Chapter>(chapterId);
    if (chapter) chapterName->SetText(Tools::GetLanguageText(*chapter, "name"));
}

void MenuView::OnChapterClick() {
    ChapterConfirmView::Open(Campaign::GetNextLevel());
}

Task<> MenuView::OnBattlePassClickAsync(std::function<void()> readyToOpen) {
    if (!RemoteConfig()) {
        GUIManager::Instance().ShowUI(UIName::WaitView);
        co_await GameLoader::Instance().RenewRemoteSettings();
        GUIManager::Instance().CloseUI(UIName::WaitView);
    }
    GUIManager& pages = GUIManager::Instance();
    if (!RemoteConfig()) co_return pages.ShowTipViewByI2("Common_ServerError");
    if (!BattlePassSystem::Instance().IsUnLockPass())
        co_return pages.ShowTipViewByI2("Common_BattlePassError");
    if (readyToOpen) readyToOpen();
    pages.ShowUI(UIName::BattlePassView);
}

void MenuView::SetAllVisible(bool isVisible) {
    topUI->SetActive(isVisible);
    centerUI->SetActive(isVisible);
    MenuBottom(isVisible);
}
