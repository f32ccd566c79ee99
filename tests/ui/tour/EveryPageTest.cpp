/*
 * Walks through the pages of the game and reports what FindPageFaults finds on them, such as text
 * that cannot be read or buttons that cannot be used. The fixture prepares a save for the language
 * and wealth of the case, restarts the game with it and dismisses the first offers. Visit then
 * opens a page with an example, presses the buttons to an inner window and passes it on to be
 * inspected with every tab and with its lists at both ends. One test covers the menu and the other
 * the battles, which need their scene opened first.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "battle/BattlePages.h"
#include "battle/modes/BattleScreens.h"
#include "battle/modes/dungeon/BuffRoulette.h"
#include "battle/modes/dungeon/Dungeon.h"
#include "battle/modes/dungeon/GoldMode.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/ModeSheets.h"
#include "engine/FrameLoop.h"
#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/system/Languages.h"
#include "engine/system/Window.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Toggle.h"
#include "menu/MenuView.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/heroes/equipment/EquipRules.h"
#include "services/localserver/LocalServer.h"
#include "tests/TestGame.h"
#include "tests/ui/tour/PageFaults.h"
#include "tools/test_scenes/RichSave.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Notices.h"
#include "ui/pages/PageTable.h"
#include "ui/pages/UIManager.h"

namespace {

// The name becomes part of the test's name and the size is what the game is laid out for.
struct Screen {
    const char* name;
    Vec2 size;
};
constexpr Screen UsualPhone{"usual", {1080.0f, 2340.0f}}, ShortPhone{"short", {1080.0f, 1920.0f}},
    Tablet{"tablet", {1536.0f, 2048.0f}}, TallPhone{"tall", {1080.0f, 2520.0f}};

// googletest finds this function by its argument's type and prints the name instead of the raw
// bytes of the struct.
void PrintTo(const Screen& screen, std::ostream* out) {
    *out << screen.name;
}

/// Where a page is used, judged by the folder of its template.
enum class Place { Menu, Level, EndlessRun };

Place PlaceOf(UIName page) {
    static const std::vector<std::string> templates = ListAssets("pages/battle");
    // The leading slash makes the comparison cover the whole file name, so a page whose name
    // merely ends the same way does not match. A template in a folder "endless" belongs to the
    // endless run, others on the list to a level, and a page that is not listed counts as part of
    // the menu.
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
        // Drops Count itself and whatever comes after it, since those are not real entries.
        if (entry.value < Enum::Count) names.emplace_back(entry.name);
    }
    return names;
}

// NumbersBelow(3) gives "0", "1" and "2"; zero or less gives an empty list.
std::vector<std::string> NumbersBelow(int count) {
    std::vector<std::string> numbers;
    for (int number = 0; number < count; ++number)
        numbers.push_back(std::to_string(number));
    return numbers;
}

/// Gives the examples that the page's `ShowExample` has beside its usual one.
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

const Levels& LevelThatLendsTraps() {
    // Picks the level with the most entries other than 0 in trialTrap, the first one if several
    // tie. The table must not be empty, because the result is dereferenced unchecked.
    return *std::ranges::max_element(
        DataManager::Instance().GetRowDataList<Levels>(), {}, [](const Levels& level) {
            return std::ranges::count_if(level.trialTrap, [](int trap) { return trap != 0; });
        });
}

/// Buttons that lead, one after the other, to a window or state within their page.
struct InnerWay {
    // `example` is handed to the page before the buttons are pressed, and `needsEverything` keeps
    // a way from the new player.
    UIName page;
    std::vector<std::string> buttons;
    std::string example = "";
    bool needsEverything = false;
};
// A page may appear several times. Each way starts from a freshly loaded page, which is why the
// second way through DungeonRingPopup repeats the first button.
const InnerWay InnerWays[] = {
    {UIName::BuildingPopup, {"trait1"}, "Spike"},
    {UIName::ChestOpenPanel, {"btn_Open"}, "rewards"},
    {UIName::CompoundPanel, {"areaBtn"}},
    {UIName::CompoundPanel, {"1"}, "", true},
    {UIName::DungeonRingPopup, {"button"}},
    {UIName::DungeonRingPopup, {"button", "skipButton"}},
    {UIName::EquipmentChestOpenPanel, {"openChestBtn"}},
    {UIName::EquipmentChestOpenPanel, {"btn_skipOpenChestProgress"}},
    {UIName::EquipmentChestOpenPanel, {"btn_skipOpenChestProgress"}, "equipment"},
    {UIName::FightRankingPanel, {"btn_info"}},
    {UIName::FightRankingPanel, {"btn_info"}, "Challenge"},
    {UIName::MailBoxPopup, {"cdkeyBtn"}},
    {UIName::MailBoxPopup, {"ReadBtn"}},
    {UIName::PersonalView, {"nameChangeBtn"}},
    {UIName::SettingViewNew, {"cdKeyShowBtn"}},
    {UIName::SettingViewNew, {"languageBtn"}},
    {UIName::VideoBuffView, {"vipHelpBtn"}},
    {UIName::WishingPoolPanel, {"cost"}},
};

/// Pages that take some time to show everything.
constexpr UIName SlowPages[] = {UIName::CardUpGradeResultPanel, UIName::CMGameOver,   UIName::CompoundSucceed,
                                UIName::FunctionUnlockPopup,    UIName::GameOverView, UIName::UnlockPopup};

/// Answers like the local server, but fills the rankings with players who have long names and large numbers.
HttpReply AnswerWithRivals(const HttpRequest& request) {
    HttpReply reply = LocalServer::Answer(request);
    // Parsing without exceptions turns a body that isn't JSON into a discarded value. That
    // contains none of the lists, so such a reply goes back unchanged.
    Json answer = Json::parse(reply.body, nullptr, false);
    for (const char* list : {"chapterRankings", "fightRankings", "rankings"}) {
        if (!answer.contains(list)) continue;
        answer[list] = Json::array();
        for (int rank = 1; rank <= 100; ++rank) {
            // The remainder keeps the number within the existing roles for all 100 ranks, and
            // likewise for the traps below.
            const Json hero = {{"Id", rank % RoleTypeCount}, {"level", 50}};
            Json traps = Json::array();
            for (int slot = 0; slot < 6; ++slot)
                traps.push_back(
                    {{"Id", (rank + slot) % TrapTypeCount}, {"level", 55}, {"quality", slot % 5}});
            // Odd ranks get a short name and even ones a row of wide letters. Dividing by the rank
            // makes the scores fall down the list, from 98765432 at rank 1 to 987654 at rank 100.
            answer[list].push_back({{"playerName", rank % 2 ? "Mira" : "WWWWWWWWWWWWWWW"},
                                    {"ranking", rank},
                                    {"star", 3},
                                    {"passTime", 161'180},
                                    {"usedRole", hero},
                                    {"usedTraps", traps},
                                    {"fighting", 98'765'432 / rank},
                                    {"highRole", hero},
                                    {"highTraps", traps},
                                    {"difficulty", 21},
                                    {"score", 98'765'432 / rank},
                                    {"kill", 48'120},
                                    {"survival", 670}});
        }
        reply.body = answer.dump();
    }
    return reply;
}

/// The whole game in one language and on one screen, for a new player or for one who has everything. A
/// missing term logs an error, which makes the test fail.
class EveryPage : public testing::TestWithParam<std::tuple<std::string, bool, Screen>> {
protected:
    // The order matters: the save is filled and written first, and the restart then brings the
    // game up from it, in the language that the last line checks. The random numbers are seeded
    // just before the restart so that each run starts from the same draw.
    EveryPage() {
        const auto& [language, hasEverything, screen] = GetParam();
        SetScreenSize(screen.size);
        Notices::areShown = false;
        game.BeginPlaying();
        if (hasEverything) GivePlayerEverything();
        // Loops over a copy, so it doesn't depend on what wearing an item does to the player's own
        // list.
        for (const EquipItem& item : std::vector(PlayerData::Instance().data.equipAll))
            EquipRules::Wear(item);
        AchievementSystem::isUnlock = hasEverything;
        PlayerData::Instance().data.playerLanguageFromCode = language;
        PlayerData::Instance().SaveNow();
        GameRandom().Seed(1);
        game.Restart();
        if (hasEverything) Http::AnswerLocally(AnswerWithRivals);
        for (int offer = 0; offer < 5; ++offer) {  // each offer opens after the one before
            CloseWindows();
            Wait(0.5);
        }
        EXPECT_EQ(Languages::Current(), language);
    }
    // These settings are global and would otherwise carry over into the next test of the same
    // process.
    ~EveryPage() override {
        Notices::areShown = true;
        Http::AnswerLocally(LocalServer::Answer);
        AchievementSystem::isUnlock = false;
        MenuView::menuIndex = 0;
        Languages::SetCurrent("en");
        SetScreenSize(UsualPhone.size);
    }

    static bool HasEverything() { return std::get<bool>(GetParam()); }

    /// Runs the game in the longest frames that it allows.
    void Wait(double seconds) {
        // The time is rounded up to whole frames, and zero or less runs none.
        for (; seconds > 0.0; seconds -= FrameTime::LongestFrame)
            RunFrameOf(game, FrameTime::LongestFrame);
    }

    // Mode and level have to be set before the scene opens. A failed ASSERT_TRUE only leaves this
    // function; the calling test goes on.
    void BeginBattle(GameMode mode, int level) {
        GameManager::Instance().gameMode = mode;
        GameManager::Instance().mission = level;
        ASSERT_TRUE(OpenScene("GameScene"));
        Wait(3.0);
    }

    static void CloseWindows() {
        for (const PageRow& row : PageTable) {
            // The menu and the battle view are what the other pages lie on, so they stay.
            if (row.name != UIName::MenuView && row.name != UIName::GameView)
                GUIManager::Instance().CloseUI(row.name);
        }
    }

    void VisitPagesOf(Place place) {
        for (const PageRow& row : PageTable) {
            if (PlaceOf(row.name) != place) continue;
            // An empty example stands for the page's usual one.
            Visit(row.name, "");
            for (const std::string& example : FurtherExamplesOf(row.name))
                Visit(row.name, example);
            for (const InnerWay& way : InnerWays) {
                if (way.page == row.name && (HasEverything() || !way.needsEverything))
                    Visit(row.name, way.example, way.buttons);
            }
        }
    }

    // Opens one page in one state and inspects it. The trace names page, example and buttons in
    // every failure below it. If the page doesn't stay open, the assertion ends only this visit,
    // so the tour continues with the next page.
    void Visit(UIName name, const std::string& example, const std::vector<std::string>& buttons = {}) {
        SCOPED_TRACE(std::string(NameOf(name)) + " " + example + testing::PrintToString(buttons));
        UIManager& pages = UIManager::Instance();
        CloseWindows();
        const bool startsAfresh = !buttons.empty() && name != UIName::GameView;
        if (startsAfresh) pages.ClosePage(name, true);  // because its lists were left scrolled
        // The example is captured by value because the callback may run only when the page has
        // loaded.
        pages.OpenPage(name, [example](Object& page) { page.Get<BaseWindow>().ShowExample(example); });
        Wait(1.0);
        ASSERT_TRUE(pages.IsOpen(name)) << "it doesn't stay open";
        const Object& page = *pages.GetPage(name);
        for (const std::string& button : buttons) {
            Click(page, button);
            // Generous, because a button may start an animation before the inner window can be
            // judged.
            Wait(5.0);
        }
        if (std::ranges::count(SlowPages, name) > 0) Wait(20.0);
        InspectWithTabs(page);
        if (startsAfresh) pages.ClosePage(name, true);  // together with the window in it
    }

    // Takes the first active button of that name and skips hidden namesakes. Without a match it
    // records a failure and returns, so the inspection still takes place.
    static void Click(const Object& page, std::string_view name) {
        for (Button* button : page.FindAllInChildren<Button>()) {
            if (button->IsActive() && button->GetObject().name == name) return button->Click();
        }
        ADD_FAILURE() << "there is no such button";
    }

    /// Answers a question to sign in. The player who has everything agrees, and sees the rankings from then
    /// on.
    void AnswerThePhone() {
        const UIManager& pages = UIManager::Instance();
        if (!pages.IsOpen("StandInDialog")) return;
        Click(*pages.GetPage("StandInDialog"), HasEverything() ? "yesBtn" : "noBtn");
        Wait(2.0);
    }

    /// Inspects the page with each of its tabs, also tabs that only appear on another tab.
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
            // Noted before it is turned on, so a tab that refuses to turn cannot keep the loop
            // going forever.
            seen.insert(next);
            next->SetOn(true);
            Wait(0.75);
        }
    }

    /// Inspects the page twice, with its lists at the beginning and at the end, because long lists only have
    /// the rows that can be seen.
    void Inspect(const Object& page) {
        // The question to sign in would lie over the page, so it is answered before the picture is
        // taken and the faults are looked for.
        AnswerThePhone();
        KeepPicture(page.name);
        Report(FindPageFaults(page));
        for (const ListView* list : page.FindAllInChildren<ListView>()) {
            if (!list->IsActive()) continue;
            // Scrolls to the end; the short wait lets the list fill the rows that come into view
            // there.
            list->GetObject().Get<ScrollView>().SetNormalizedPosition({1.0f, 0.0f});
            Wait(0.25);
            Report(FindPageFaults(page));
        }
    }

    /// Whoever names a folder in TOUR_PICTURES gets a picture of everything that the tour looks at.
    void KeepPicture(const std::string& page) {
        const char* const folder = std::getenv("TOUR_PICTURES");
        constexpr int MostOfAPage = 8;
        // The counter rises only when pictures are wanted, and from the ninth inspection of a page
        // on none are saved.
        if (!folder || ++pictures[page] > MostOfAPage) return;
        // Opened once for the whole run and deliberately never deleted, so it isn't torn down in
        // the middle of the program's exit. If no window can be opened, the tour goes on without
        // pictures.
        static const std::unique_ptr<Window>& window =
            *new std::unique_ptr<Window>(Window::Open("tests", 64, 64));
        if (!window) return;
        // The window was opened with 64 by 64, so the screen size of the case is set again before
        // drawing.
        SetScreenSize(std::get<Screen>(GetParam()).size);
        const std::string test = testing::UnitTest::GetInstance()->current_test_info()->name();
        // The part of the test's name behind the slash is the case, so a file is called, for
        // example, en_new_tablet_MailBoxPopup_1.png.
        SavePicture(TakePicture(), folder + ("/" + test.substr(test.find('/') + 1)) + "_" + page + "_" +
                                       std::to_string(pictures[page]) + ".png");
    }

    void Report(const std::set<std::string>& faults) {
        for (const std::string& fault : faults) {
            // The same fault often shows on several tabs and at both ends of a list, but counts
            // once per test.
            if (reported.insert(fault).second) ADD_FAILURE() << fault;
        }
    }

    TestGame game;
    std::set<std::string> reported;
    std::map<std::string, int> pictures;  // how many of each page
};

TEST_P(EveryPage, OfTheMenuCanBeReadAndUsed) {
    for (const std::string_view tab : MenuView::PanelTemplates) {
        MenuView::Find()->OpenPanel(tab, true);
        Wait(1.0);
        InspectWithTabs(MenuView::Find()->GetObject());
    }
    // The menu starts from its first index again before the windows over it are visited.
    MenuView::menuIndex = 0;
    VisitPagesOf(Place::Menu);
}

// Four battles are entered in turn, because the pages depend on the mode and level that run behind
// them. In the first level the trap editor is visited before StartBtn begins the fight.
TEST_P(EveryPage, OfABattleCanBeReadAndUsed) {
    GetBattlePages() = BattleScreens::Pages();
    BeginBattle(GameMode::Mission, LevelThatLendsTraps().id);
    Visit(UIName::TrapEditView, "");
    Visit(UIName::GameView, "", {"StartBtn"});
    BeginBattle(GameMode::Mission, 11001);
    Visit(UIName::SettingViewNew, "");
    VisitPagesOf(Place::Level);
    // The buffs are drawn before the gold battle opens, so that it starts with them, and reset
    // afterwards to keep them out of the endless run.
    GoldMode::AddModeBuff(BuffRoulette::DrawBuffs(GameMode::Gold));
    BeginBattle(GameMode::Gold, Dungeon(GameMode::Gold).LevelOf(1).id);
    Visit(UIName::GameView, "dungeon", {"StartBtn"});
    ModeBuff::Reset();
    BeginBattle(GameMode::Challenge, 11001);
    Visit(UIName::GameView, "endless");
    VisitPagesOf(Place::EndlessRun);
}

std::string NameOfCase(const testing::TestParamInfo<EveryPage::ParamType>& info) {
    const auto& [language, hasEverything, screen] = info.param;
    // Only the first two letters of the language are used, because test names may not contain the
    // dash of "zh-CN". The result looks like "zh_rich_tall".
    return language.substr(0, 2) + (hasEverything ? "_rich" : "_new") + "_" + screen.name;
}

// Three languages, two players and two screens make 12 cases for each of the two tests. The tablet
// is the widest shape in proportion to its height and the tall phone the narrowest.
INSTANTIATE_TEST_SUITE_P(Tour, EveryPage,
                         testing::Combine(testing::Values("en", "ja", "zh-CN"), testing::Bool(),
                                          testing::Values(Tablet, TallPhone)),
                         NameOfCase);
// The two shapes in between are toured only in English and by the player who has everything, which
// adds 2 cases.
INSTANTIATE_TEST_SUITE_P(TourBetween, EveryPage,
                         testing::Combine(testing::Values("en"), testing::Values(true),
                                          testing::Values(ShortPhone, UsualPhone)),
                         NameOfCase);

}  // namespace
