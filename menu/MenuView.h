#pragma once

#include <array>
#include <functional>
#include <string_view>

#include "engine/base/Operations.h"
#include "engine/base/TypeName.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "menu/MenuBottomUI.h"
#include "menu/campaign/ChapterBgView.h"
#include "ui/pages/BaseWindow.h"

/// The home window: the top bar, the tabs, and what each of them shows. A tab's panel is the template of its
/// name in `content/pages`, made when it is first opened; each time it is, its `OnShow` is called.
class MenuView final : public BaseWindow {
public:
    /// In the order of `Panel`.
    static constexpr std::string_view PanelTemplates[] = {"ShopView",       "CardPanel",  "RolePanelNew",
                                                          "RoleEquipPanel", "TalentView", "ChallengeMenu"};

    // Tabs. `playSound`: the bar's, when another tab was chosen.
    void OnShopClick(bool playSound);
    void OnCardClick(bool playSound);
    void OnWorldClick();
    void OnRoleClick(bool playSound);
    void OnEquipClick(bool playSound);
    void OnTalentClick(bool playSound);
    /// The shop at one of its sections: 0 gold, 1 gems, 2 supply crates, 3 chest card, 4 daily offers.
    void OpenShopViewSetFocus(int section);
    /// The shop at its packs.
    void OpenShopViewPackList();
    bool IsOnlyShowMenu() const;
    const Object* StartButton() const { return &startBtn->GetObject(); }
    /// Opens the tab that shows the panel of this template's or page's name. None when there is no such tab,
    /// or it is locked.
    Object* OpenPanel(std::string_view name, bool evenIfLocked = false);
    /// A tab's panel by its class; none until the tab was first opened, and outside the menu.
    template <class PanelClass>
    static PanelClass* FindPanel() {
        if (const MenuView* home = Find()) {
            for (const Ref<Object>& panel : home->panels) {
                if (PanelClass* found = panel ? panel->Find<PanelClass>() : nullptr) return found;
            }
        }
        return nullptr;
    }
    /// The same after opening its tab:  if (auto* shop = MenuView::OpenPanel<ShopView>()) shop->SetFocus(1);
    template <class PanelClass>
    static PanelClass* OpenPanel() {
        MenuView* home = Find();
        const Object* panel = home ? home->OpenPanel(TypeName(typeid(PanelClass))) : nullptr;
        return panel ? panel->Find<PanelClass>() : nullptr;
    }
    /// None outside the menu.
    static MenuView* Find();

    /// Below the world tab: 0 the campaign, 1 the endless challenge.
    void MenuBottomClickEvent(int menu);
    void OnChallengeClick();
    void HideMenuView() { SetAllVisible(false); }
    void ShowMenuView() { SetAllVisible(true); }
    void MenuBottom(bool isVisible) { bottomUI->GetObject().SetActive(isVisible); }

    /// The next level, on the battle button.
    void SetTopUI();
    void OnStartClick() { OnChapterClick(); }
    void OnChapterClick();
    /// The season's dates come with the remote settings, which are asked for again when they are missing.
    /// `readyToOpen` runs just before the pass opens.
    static Task<> OnBattlePassClickAsync(std::function<void()> readyToOpen = {});

    /// What the world tab shows, for the whole process: 0 the campaign, 1 the endless challenge.
    static inline int menuIndex = 0;

    // What lessons point at. What lies on a tab is none until that was opened.
    Button& ShopBtn() const { return bottomUI->ButtonOf(MenuTab::Shop); }
    Button& CardBtn() const { return bottomUI->ButtonOf(MenuTab::Cards); }
    Button& WordBtn() const { return bottomUI->ButtonOf(MenuTab::World); }
    Button& RoleBtn() const { return bottomUI->ButtonOf(MenuTab::Hero); }
    Button& TalentViewBtn() const { return bottomUI->ButtonOf(MenuTab::Talents); }
    Button& StartBtn() const { return *startBtn; }
    Object* MissionTaskBtn() const;
    Object* GetChapterCurrentPoint() const;
    /// The card chest's button for ten.
    Button* GetGuideChest(int index) const;
    Object* GetCardPanelCell(std::string_view trapName) const;
    Button* GetRolePanelUpgrade() const;
    Object* GetRolePanelSkillUpgradeBtn() const;
    Button* GetRoleMessageSkillUpgradeBtn() const;
    Button* GetRoleMessageSkillCloseBtn() const;
    Object* GetTalentSpBg() const;
    Button* GetTalentStudyBtn() const;
    Object* GetTalentProgressNumBg() const;
    OPERATIONS(MenuView, ShopBtn, CardBtn, WordBtn, RoleBtn, TalentViewBtn, StartBtn, MissionTaskBtn,
               GetChapterCurrentPoint, GetGuideChest, GetCardPanelCell, GetRolePanelUpgrade,
               GetRolePanelSkillUpgradeBtn, GetRoleMessageSkillUpgradeBtn, GetRoleMessageSkillCloseBtn,
               GetTalentSpBg, GetTalentStudyBtn, GetTalentProgressNumBg);

    void InitProperty() override;
    void OnShow() override;
    void OnDestroy() override;

private:
    enum Panel { Shop, Cards, Hero, Equipment, Talents, Challenge, PanelCount };

    void Listen(bool isListening);
    Routine BeginVisit();
    bool BeginGuide();
    void ReopenAfterBattle();
    void OpenTab(MenuTab tab, Panel panel, bool playSound);
    static void TellOpened(Panel panel);
    /// Alone; none of them is the world.
    void ShowPanel(std::optional<Panel> panel);
    void ShowChapter(int chapterId);
    void SetAllVisible(bool isVisible);

    Ref<Object> topUI;
    Ref<Object> centerUI;
    Ref<Object> centerPanel;
    Ref<MenuBottomUI> bottomUI;
    Ref<ChapterBgView> chapterBgView;
    Ref<Text> chapterName;
    Ref<Button> startBtn;
    Ref<Text> progressText;
    Ref<Text> powerCost;
    Ref<Button> challengeMode;
    Ref<Button> battlePassBtn;
    std::array<Ref<Object>, PanelCount> panels;

    FIELDS(MenuView, topUI, centerUI, centerPanel, bottomUI, chapterBgView, chapterName, startBtn,
           progressText, powerCost, challengeMode, battlePassBtn);
};
REGISTER_COMPONENT(MenuView);
