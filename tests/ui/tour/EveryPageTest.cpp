#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "battle/BattlePages.h"
#include "battle/modes/BattleScreens.h"
#include "battle/modes/dungeon/Dungeon.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/ModeSheets.h"
#include "engine/FrameLoop.h"
#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/system/Languages.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Toggle.h"
#include "menu/MenuView.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "tests/TestGame.h"
#include "tests/ui/tour/PageFaults.h"
#include "tools/test_scenes/RichSave.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Notices.h"
#include "ui/pages/PageTable.h"
#include "ui/pages/UIManager.h"

namespace {

constexpr Vec2 UsualPhone{1080.0f, 2340.0f}, Tablet{1536.0f, 2048.0f}, TallPhone{1080.0f, 2520.0f};

/// Where a page is at home, by the folder of its template.
enum class Place { Menu, Level, EndlessRun };

Place PlaceOf(UIName page) {
    static const std::vector<std::string> templates = ListAssets("pages/battle");
    const std::string file = "/" + std::string(NameOf(page)) + ".xml";
    for (const std::string& address : templates) {
        if (address.ends_with(file))
            return address.ends_with("/endless" + file) ? Place::EndlessRun : Place::Level;
    }
    return Place::Menu;
}

template <class Enum>
std::vector<std::string> AllNamesOf() {
    std::vector<std::string> names;
    for (const auto& entry : EnumNames<Enum>) {
        if (entry.value < Enum::Count) names.emplace_back(entry.name);
    }
    return names;
}

std::vector<std::string> NumbersBelow(int count) {
    std::vector<std::string> numbers;
    for (int number = 0; number < count; ++number)
        numbers.push_back(std::to_string(number));
    return numbers;
}

/// What a page's `ShowExample` knows beside its usual example.
std::vector<std::string> FurtherExamplesOf(UIName page) {
    static const std::map<UIName, std::vector<std::string>> examples = {
        {UIName::BuildingPopup, {"Spike"}},
        {UIName::CardUpgradePanel, AllNamesOf<TrapType>()},
        {UIName::ChestOpenPanel, {"rewards"}},
        {UIName::CMGameOver, {"lost"}},
        {UIName::CompoundSucceed, {"all"}},
        {UIName::ConfirmPurchasePopup, {"card"}},
        {UIName::DungeonModeView, {"gold", "card"}},
        {UIName::EquipDetails, {"actions"}},
        {UIName::EquipmentChestOpenPanel, {"equipment"}},
        {UIName::GameOverView, {"lost"}},
        {UIName::HandBookDetailShow, {"trap"}},
        {UIName::NewUnitTipView, AllNamesOf<UnitType>()},
        {UIName::RoleMessagePopup, NumbersBelow(4 * RoleTypeCount)},
    };
    const auto found = examples.find(page);
    return found == examples.end() ? std::vector<std::string>{} : found->second;
}

/// Buttons that lead to a window or state within their page.
struct InnerWay {
    UIName page;
    std::string_view button;
};
constexpr InnerWay InnerWays[] = {
    {UIName::DungeonRingPopup, "button"},    {UIName::EquipmentChestOpenPanel, "btn_skipOpenChestProgress"},
    {UIName::MailBoxPopup, "cdkeyBtn"},      {UIName::PersonalView, "nameChangeBtn"},
    {UIName::SettingViewNew, "languageBtn"}, {UIName::SettingViewNew, "cdKeyShowBtn"},
    {UIName::VideoBuffView, "vipHelpBtn"},   {UIName::FightRankingPanel, "btn_info"},
    {UIName::MailBoxPopup, "ReadBtn"},
};

/// Those that take their time until all is shown.
constexpr UIName SlowPages[] = {UIName::CardUpGradeResultPanel, UIName::CMGameOver,   UIName::CompoundSucceed,
                                UIName::FunctionUnlockPopup,    UIName::GameOverView, UIName::UnlockPopup};

/// The whole game in one language, on one screen, for a new player or for one who has everything. A term that
/// is missing is an error in the log, which fails every test.
class EveryPage : public testing::TestWithParam<std::tuple<std::string, bool, bool>> {
protected:
    EveryPage() {
        const auto& [language, hasEverything, isTablet] = GetParam();
        SetScreenSize(isTablet ? Tablet : TallPhone);
        Notices::areShown = false;
        game.BeginPlaying();
        if (hasEverything) GivePlayerEverything();
        AchievementSystem::isUnlock = hasEverything;
        PlayerData::Instance().data.playerLanguageFromCode = language;
        PlayerData::Instance().SaveNow();
        GameRandom().Seed(1);
        game.Restart();
        for (int offer = 0; offer < 5; ++offer) {  // each follows the one before
            CloseWindows();
            Wait(0.5);
        }
        EXPECT_EQ(Languages::Current(), language);
    }
    ~EveryPage() override {
        Notices::areShown = true;
        AchievementSystem::isUnlock = false;
        MenuView::menuIndex = 0;
        Languages::SetCurrent("en");
        SetScreenSize(UsualPhone);
    }

    /// In the longest frames that there are.
    void Wait(double seconds) {
        for (; seconds > 0.0; seconds -= FrameTime::LongestFrame)
            RunFrameOf(game, FrameTime::LongestFrame);
    }

    void BeginBattle(GameMode mode) {
        GameManager::Instance().gameMode = mode;
        GameManager::Instance().mission = mode == GameMode::Gold ? Dungeon(mode).LevelOf(1).id : 11001;
        ASSERT_TRUE(OpenScene("GameScene"));
        Wait(3.0);
    }

    static void CloseWindows() {
        for (const PageRow& row : PageTable) {
            if (row.name != UIName::MenuView && row.name != UIName::GameView)
                GUIManager::Instance().CloseUI(row.name);
        }
    }

    void VisitPagesOf(Place place) {
        for (const PageRow& row : PageTable) {
            if (PlaceOf(row.name) != place) continue;
            Visit(row.name, "");
            for (const std::string& example : FurtherExamplesOf(row.name))
                Visit(row.name, example);
            for (const InnerWay& way : InnerWays) {
                if (way.page == row.name) Visit(row.name, "", way.button);
            }
        }
    }

    void Visit(UIName name, const std::string& example, std::string_view button = {}) {
        SCOPED_TRACE(std::string(NameOf(name)) + " " + example + std::string(button));
        UIManager& pages = UIManager::Instance();
        CloseWindows();
        pages.OpenPage(name, [example](Object& page) { page.Get<BaseWindow>().ShowExample(example); });
        Wait(1.0);
        ASSERT_TRUE(pages.IsOpen(name)) << "it doesn't stay open";
        const Object& page = *pages.GetPage(name);
        if (!button.empty()) Click(page, button);
        if (!button.empty() || std::ranges::count(SlowPages, name) > 0) Wait(20.0);
        InspectWithTabs(page);
        if (!button.empty()) pages.ClosePage(name, true);  // with the window in it
    }

    static void Click(const Object& page, std::string_view name) {
        for (Button* button : page.FindAllInChildren<Button>()) {
            if (button->IsActive() && button->GetObject().name == name) return button->Click();
        }
        ADD_FAILURE() << "there is no such button";
    }

    /// Asked to sign in, the player who has everything does, and sees the rankings from then on.
    void AnswerThePhone() {
        const UIManager& pages = UIManager::Instance();
        if (!pages.IsOpen("StandInDialog")) return;
        Click(*pages.GetPage("StandInDialog"), std::get<1>(GetParam()) ? "yesBtn" : "noBtn");
        Wait(2.0);
    }

    /// Also those tabs that only another tab brings.
    void InspectWithTabs(const Object& page) {
        std::set<const Toggle*> seen;
        for (bool hasTurned = true; hasTurned;) {
            Inspect(page);
            Toggle* next = nullptr;
            for (Toggle* tab : page.FindAllInChildren<Toggle>()) {
                if (!tab->IsActive() || !tab->isInteractable ||
                    !tab->GetObject().FindInParents<ToggleGroup>())
                    continue;
                if (tab->IsOn()) seen.insert(tab);
                if (!seen.contains(tab)) next = tab;
            }
            hasTurned = next != nullptr;
            if (!hasTurned) break;
            seen.insert(next);
            next->SetOn(true);
            Wait(0.75);
        }
    }

    /// A long list only has the rows that are in sight, so it is looked at at both ends.
    void Inspect(const Object& page) {
        AnswerThePhone();
        Report(FindPageFaults(page));
        for (const ListView* list : page.FindAllInChildren<ListView>()) {
            if (!list->IsActive()) continue;
            list->GetObject().Get<ScrollView>().SetNormalizedPosition({1.0f, 0.0f});
            Wait(0.25);
            Report(FindPageFaults(page));
        }
    }

    void Report(const std::set<std::string>& faults) {
        for (const std::string& fault : faults) {
            if (reported.insert(fault).second) ADD_FAILURE() << fault;
        }
    }

    TestGame game;
    std::set<std::string> reported;
};

TEST_P(EveryPage, OfTheMenuCanBeReadAndUsed) {
    for (const std::string_view tab : MenuView::PanelTemplates) {
        MenuView::Find()->OpenPanel(tab, true);
        Wait(1.0);
        InspectWithTabs(MenuView::Find()->GetObject());
    }
    MenuView::menuIndex = 0;
    VisitPagesOf(Place::Menu);
}

TEST_P(EveryPage, OfABattleCanBeReadAndUsed) {
    GetBattlePages() = BattleScreens::Pages();
    BeginBattle(GameMode::Mission);
    Visit(UIName::SettingViewNew, "");
    VisitPagesOf(Place::Level);
    BeginBattle(GameMode::Gold);
    Visit(UIName::GameView, "dungeon");
    BeginBattle(GameMode::Challenge);
    Visit(UIName::GameView, "endless");
    VisitPagesOf(Place::EndlessRun);
}

std::string NameOfCase(const testing::TestParamInfo<EveryPage::ParamType>& info) {
    const auto& [language, hasEverything, isTablet] = info.param;
    return language.substr(0, 2) + (hasEverything ? "_rich" : "_new") + (isTablet ? "_tablet" : "_tall");
}

INSTANTIATE_TEST_SUITE_P(Tour, EveryPage,
                         testing::Combine(testing::Values("en", "ja", "zh-CN"), testing::Bool(),
                                          testing::Bool()),
                         NameOfCase);

}  // namespace
