#include <benchmark/benchmark.h>
#include <malloc.h>
#include <sys/resource.h>

#include <algorithm>
#include <map>
#include <span>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/modes/rules/TrapTrade.h"
#include "battle/traps/Trap.h"
#include "bench/Allocations.h"
#include "bench/BenchWindow.h"
#include "bench/game/WholeGame.h"
#include "core/boot/GameLoader.h"
#include "core/state/GameManager.h"
#include "data/formulas/RandomUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/scene/Template.h"
#include "engine/system/Memory.h"
#include "menu/MenuView.h"
#include "menu/campaign/ChapterConfirmView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/PageTable.h"
#include "ui/pages/UIManager.h"

// What makes the game light enough for a phone. Run each in a process of its own, as the game is:
//     benchmarks --benchmark_filter=StartToHome

namespace {

constexpr double Megabyte = 1024.0 * 1024.0;

double PeakMegabytes() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return static_cast<double>(usage.ru_maxrss) * 1024.0 / Megabyte;
}

double HeldMegabytes() {
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / Megabyte;
}

/// How long things took, in milliseconds.
class Slowest {
public:
    void Measure(std::string_view name, const std::function<void()>& work) {
        double& longest = times[std::string(name)];
        longest = std::max(longest, WholeGame::MillisecondsOf(work));
    }

    /// The longest as a counter, the first few by name.
    void Report(benchmark::State& state) const {
        std::vector<std::pair<std::string, double>> sorted(times.begin(), times.end());
        std::ranges::sort(sorted, std::greater(), [](const auto& entry) { return entry.second; });
        sorted.resize(std::min<std::size_t>(sorted.size(), 12));
        std::string label;
        for (const auto& [name, milliseconds] : sorted)
            label += name + ' ' + std::to_string(RoundHalfEven(static_cast<float>(milliseconds))) + ", ";
        state.SetLabel(label);
        state.counters["longestMs"] = sorted.front().second;
    }

private:
    std::map<std::string, double> times;
};

constexpr UIName PagesOfLevels[] = {
    UIName::GameView,       UIName::TrapEditView, UIName::BuildingPopup, UIName::DirectionSelectPopup,
    UIName::NewUnitTipView, UIName::RebornPopup,  UIName::GameOverView};
constexpr UIName PagesOfEndlessRuns[] = {UIName::MapCellPopup, UIName::WishingPoolPanel,
                                         UIName::ChallengeModeBuffPopup, UIName::CMGameOver};

/// The home window is there already, and the guide's page would begin a lesson.
bool OpensOverHome(UIName page) {
    return page != UIName::MenuView && page != UIName::GuideView &&
           std::ranges::count(PagesOfLevels, page) + std::ranges::count(PagesOfEndlessRuns, page) == 0;
}

void ShowWithExample(WholeGame& game, UIName name) {
    GUIManager::Instance().ShowUI(name, [](Object& page) {
        if (auto* window = page.Find<BaseWindow>()) window->ShowExample("");
    });
    game.RunFrame();
    game.RunFrame();
}

void OpenInBattle(WholeGame& game, GameMode mode, std::span<const UIName> names, Slowest& pages) {
    GameManager::Instance().gameMode = mode;
    GameManager::Instance().mission = 11001;
    GameLoader::Instance().LoadScenePrg(SceneName::GameScene);
    game.RunAndDraw(10);
    game.RunUntilOpen(UIName::GameView);
    for (const UIName page : names) {
        UIManager::Instance().ClosePage(page, true);
        game.RunFrame();
        ForgetTemplates();
        pages.Measure(NameOf(page), [&] { ShowWithExample(game, page); });
    }
}

void EnterLevel(WholeGame& game, const Levels& level) {
    PlayerData::Instance().data.power = 30;
    ChapterConfirmView::Open(level);
    game.RunUntilOpen(UIName::ChapterConfirmView);
    game.Press(UIName::ChapterConfirmView, "startBtn");
    game.RunUntilOpen(UIName::TrapEditView);
    game.RunAndDraw(30);
    game.Press(UIName::TrapEditView, "closeBtn");
}

/// Of any kind, anywhere, with any traits: more than a player brings and can pay.
void BuildAnyTrap(const Field& field) {
    Random& random = GameRandom();
    PlayerData::Instance().data.equipTraps = {static_cast<TrapType>(random.Range(0, TrapTypeCount))};
    GameManager::Instance().bloodStone = 100'000;
    const std::vector<Tile*> tiles(field.Tiles().begin(), field.Tiles().end());
    for (int attempt = 0; attempt < 20; ++attempt) {
        Tile& tile = *RandomUtility::AnyOf(tiles, random);
        const std::vector<Direction> ways =
            tile.IsWall() ? GetOpenDirections(tile) : std::vector{Direction::Up};
        const std::vector<const TrapSheet*> rows = GetBuildableTraps(tile, false, false);
        if (tile.IsNearStart || !tile.IsTrapBuildAvailable() || ways.empty() || rows.empty()) continue;
        Trap* const trap = BuyTrap(tile, *rows.front(), ways.front());
        for (int tiers = random.Range(0, 5); trap && tiers > 0; --tiers)
            BuyTrait(*trap, random.Range(1, 3));
        return;
    }
}

/// To its result, which is a victory when the time is up. Draws a picture every two seconds, so each has
/// more to load than in play.
void PlayBattle(WholeGame& game, int seconds, Slowest& frames) {
    MapController& battle = MapController::Instance();
    const std::vector<TrapType> brought = PlayerData::Instance().data.equipTraps;
    for (int frame = 0; !game.IsOpen(UIName::GameOverView); ++frame) {
        frames.Measure(battle.mapFile, [&] {
            if (frame == 30) game.Press(UIName::GameView, "StartBtn");
            game.RunFrame();
            if (frame % 120 == 0) game.Draw();
        });
        if (frame % 30 != 0) continue;
        game.Press(UIName::NewUnitTipView, "newUnitTipClose");
        GameManager::Instance().SetHeart(10);
        if (!battle.isFinal && frame < 60 * 60) BuildAnyTrap(battle.GetField());
        if (!battle.isFinal && frame >= seconds * 60) battle.OnGameOver(true, 0, false);
        if (game.IsOpen(UIName::RebornPopup)) game.Press(UIName::RebornPopup, "darken");
    }
    PlayerData::Instance().data.equipTraps = brought;
    game.RunAndDraw(240);
}

void VisitTheMenu(WholeGame& game) {
    GameLoader::Instance().LoadScenePrg(SceneName::Menu);
    game.RunUntilOpen(UIName::MenuView);
    game.RunAndDraw(30);
    for (const std::string_view tab : WholeGame::Tabs) {
        MenuView::Find()->OpenPanel(tab);
        game.RunAndDraw(30);
    }
    game.ClearHome();
}

}  // namespace

/// With opening the window, the loading page and the first picture of the home: under 500 ms.
static void StartToHome(benchmark::State& state) {
    UseLargeMemoryPages();
    for (auto _ : state) {
        Window& window = OpenBenchWindow();
        state.PauseTiming();
        WholeGame game(&window);
        state.ResumeTiming();
        game.Start();
    }
}
BENCHMARK(StartToHome)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Each tab and each page for the first time, without drawing: the longest under 16 ms.
static void OpenEveryPage(benchmark::State& state) {
    WholeGame game(nullptr);
    game.Start();
    game.ClearHome();
    Slowest pages;
    for (auto _ : state) {
        for (const std::string_view tab : WholeGame::Tabs) {
            pages.Measure(tab, [&] {
                MenuView::Find()->OpenPanel(tab);
                game.RunFrame();
            });
        }
        for (const PageRow& page : PageTable) {
            if (!OpensOverHome(page.name)) continue;
            game.ClearHome();
            pages.Measure(NameOf(page.name), [&] { ShowWithExample(game, page.name); });
        }
        OpenInBattle(game, GameMode::Mission, PagesOfLevels, pages);
        OpenInBattle(game, GameMode::Challenge, PagesOfEndlessRuns, pages);
    }
    pages.Report(state);
}
BENCHMARK(OpenEveryPage)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Ten seconds in which nobody touches anything, some of the frames drawn. Only what is done every ten
/// seconds, such as saving the time played, may allocate.
static void SteadyHome(benchmark::State& state) {
    WholeGame game(&OpenBenchWindow());
    game.Start();
    game.ClearHome();
    for (int second = 0; second < 10; ++second)
        game.RunAndDraw(60);
    int allocatingFrames = 0;
    int frame = 0;
    for (auto _ : state) {
        const std::size_t before = AllocationCount();
        game.RunFrame();
        if (++frame % 60 == 0) game.Draw();
        allocatingFrames += AllocationCount() != before;
    }
    state.counters["allocatingFrames"] = allocatingFrames;
}
BENCHMARK(SteadyHome)->Iterations(600)->Unit(benchmark::kMillisecond);

/// So many battles of at most so many seconds, the campaign's last levels first, with all tabs between. At
/// most 400 MB at the peak, no growth in the second half (which repeats the first), no frame over 50 ms.
static void BattlesAndTabs(benchmark::State& state) {
    UseLargeMemoryPages();
    WholeGame game(&OpenBenchWindow());
    game.Start();
    std::vector<const Levels*> levels;
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        if (level.id / 10000 == 1) levels.insert(levels.begin(), &level);
    }
    const auto half = static_cast<std::size_t>(state.range(0) / 2);
    Slowest frames;
    const auto playHalf = [&] {
        for (std::size_t battle = 0; battle < half; ++battle) {
            EnterLevel(game, *levels[battle * levels.size() / half]);
            PlayBattle(game, static_cast<int>(state.range(1)), frames);
            VisitTheMenu(game);
        }
        return HeldMegabytes();
    };
    for (auto _ : state) {
        const double held = playHalf();
        state.counters["growthMB"] = playHalf() - held;
    }
    state.counters["peakMB"] = PeakMegabytes();
    frames.Report(state);
}
BENCHMARK(BattlesAndTabs)->Args({50, 20})->Args({4, 600})->Iterations(1)->Unit(benchmark::kSecond);
