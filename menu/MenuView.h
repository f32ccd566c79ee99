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
#include "ui/pages/Uncovered.h"

enum class ShopSection;

/// The home window: the top bar, the tabs, and what each tab shows. The panel of a tab is made from the
/// template of its name in `content/pages` when it is first opened. Its `OnShow` is called each time it is
/// opened.
class MenuView final : public BaseWindow, public Uncovered {
public:
    /// The templates, in the order of `Panel`.
    static constexpr std::string_view PanelTemplates[] = {"ShopView",       "CardPanel",  "RolePanelNew",
                                                          "RoleEquipPanel", "TalentView", "ChallengeMenu"};

    // These open a tab. `playSound` decides whether the bar clicks when the tab changes.
    void OnShopClick(bool playSound);
    void OnCardClick(bool playSound);
    void OnWorldClick();
    void OnRoleClick(bool playSound);
    void OnEquipClick(bool playSound);
    void OnTalentClick(bool playSound);
    void OpenShopViewSetFocus(ShopSection section);
    /// Opens the shop at its list of packs.
    void OpenShopViewPackList();
    bool IsOnlyShowMenu() const;
    const Object* StartButton() const { return &startBtn->GetObject(); }
    /// Opens the tab whose panel has this name, as a template or as a page. Null when there is no such tab or
    /// it is locked.
    Object* OpenPanel(std::string_view name, bool evenIfLocked = false);
    /// The panel of this class; null outside the menu and until its tab was first opened.
    template <class PanelClass>
    static PanelClass* FindPanel() {
        if (const MenuView* home = Find()) {
            for (const Ref<Object>& panel : home->panels) {
                if (PanelClass* found = panel ? panel->Find<PanelClass>() : nullptr) return found;
            }
        }
        return nullptr;
    }
    /// Opens the panel's tab first: if (auto* shop = MenuView::OpenPanel<ShopView>()) shop->SetFocus(1);
    template <class PanelClass>
    static PanelClass* OpenPanel() {
        MenuView* home = Find();
        const Object* panel = home ? home->OpenPanel(TypeName(typeid(PanelClass))) : nullptr;
        return panel ? panel->Find<PanelClass>() : nullptr;
    }
    /// Returns null outside the menu.
    static MenuView* Find();

    /// Chooses what the world tab shows: 0 the campaign, 1 the endless challenge.
    void MenuBottomClickEvent(int menu);
    void OnChallengeClick();
    void HideMenuView() { SetAllVisible(false); }
    void ShowMenuView() { SetAllVisible(true); }
    void MenuBottom(bool isVisible) { bottomUI->GetObject().SetActive(isVisible); }

    /// Shows the number of the next level on the battle button.
    void SetTopUI();
    void OnStartClick() { OnChapterClick(); }
    void OnChapterClick();
    /// Opens the battle pass. Fetches the remote settings first if they are missing, because they hold the
    /// season's dates. Calls `readyToOpen` just before the page opens.
    static Task<> OnBattlePassClickAsync(std::function<void()> readyToOpen = {});

    /// What the world tab shows: 0 the campaign, 1 the endless challenge. It is kept until the game is
    /// closed.
    static inline int menuIndex = 0;

    // The tutorial's lessons point at these. What lies on a tab is null until the tab was opened.
    Button& ShopBtn() const { return bottomUI->ButtonOf(MenuTab::Shop); }
    Button& CardBtn() const { return bottomUI->ButtonOf(MenuTab::Cards); }
    Button& WordBtn() const { return bottomUI->ButtonOf(MenuTab::World); }
    Button& RoleBtn() const { return bottomUI->ButtonOf(MenuTab::Hero); }
    Button& TalentViewBtn() const { return bottomUI->ButtonOf(MenuTab::Talents); }
    Button& StartBtn() const { return *startBtn; }
    Object* MissionTaskBtn() const;
    Object* GetChapterCurrentPoint() const;
    /// The button of the card chest that draws ten cards.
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
    void OnUncovered() override;
    void OnDestroy() override;

private:
    enum Panel { Shop, Cards, Hero, Equipment, Talents, Challenge, PanelCount };

    void Listen(bool isListening);
    Routine BeginVisit();
    bool BeginGuide();
    void ReopenAfterBattle();
    void OpenTab(MenuTab tab, Panel panel, bool playSound);
    static void TellOpened(Panel panel);
    /// Shows only this panel, or the world's map when there is none.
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
