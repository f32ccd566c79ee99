#include <benchmark/benchmark.h>
#include <malloc.h>
#include <sys/resource.h>

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/modes/dungeon/Dungeon.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/rules/TrapTrade.h"
#include "battle/traps/Trap.h"
#include "battle/units/Unit.h"
#include "bench/BenchWindow.h"
#include "bench/Rounds.h"
#include "bench/game/Slowest.h"
#include "bench/game/WholeGame.h"
#include "core/boot/GameLoader.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "data/formulas/RandomUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/system/Memory.h"
#include "engine/ui/Button.h"
#include "menu/MenuView.h"
#include "menu/campaign/ChapterConfirmView.h"
#include "tools/map_editor/MapEditorController.h"
#include "tools/map_editor/MapEdits.h"
#include "tools/spawn_editor/SpawnEditorController.h"
#include "ui/pages/PageTable.h"
#include "ui/pages/UIManager.h"

// Plays every scene on a phone's screen. At most 270 MB of memory may be used, and no frame may take more
// than 50 ms. Run each benchmark in a process of its own. Only some frames are drawn, so each of them has
// more to load than in the real game.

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

/// A started game whose frames are measured.
class MeasuredGame : public WholeGame {
public:
    explicit MeasuredGame(benchmark::State& state) : WholeGame(&OpenBenchWindow()), state(state) { Start(); }
    ~MeasuredGame() {
        state.counters["peakMB"] = PeakMegabytes();
        frames.Report(state);
    }

    /// Runs one frame, together with what the player does in it.
    void Play(std::string_view name, bool isDrawn, const std::function<void()>& act = {}) {
        frames.Measure(name, [&] {
            if (act) act();
            RunFrame();
            if (isDrawn) Draw();
        });
    }

    /// Runs what the player does, and the frames after it until everything is still.
    void PlayAndRest(std::string_view name, int restFrames, const std::function<void()>& act) {
        Play(name, true, act);
        for (int frame = 1; frame <= Rounds(restFrames); ++frame)
            Play(name, frame == 1 || frame % 30 == 0);
    }

private:
    benchmark::State& state;
    Slowest frames;
};

void EnterLevel(WholeGame& game, const Levels& level) {
    PlayerData::Instance().data.power = 30;
    ChapterConfirmView::Open(level);
    game.RunUntilOpen(UIName::ChapterConfirmView);
    game.Press(UIName::ChapterConfirmView, "startBtn");
    game.RunUntilOpen(UIName::TrapEditView);
    game.RunAndDraw(30);
}

/// Builds a trap of any kind on any free tile, with any traits. Players couldn't bring or pay so much.
void BuildAnyTrap(const Field& field) {
    Random& random = GameRandom();
    const auto type = static_cast<TrapType>(random.Range(0, TrapTypeCount));
    PlayerData::Instance().data.equipTraps = {type};
    if (ChallengeMode::Find()) {
        GameManager::Instance().challengeCardBag.Clear();
        GameManager::Instance().challengeCardBag[type] = 1;
    }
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

void EnterBattleScene(WholeGame& game) {
    GameLoader::Instance().LoadScenePrg(SceneName::GameScene);
    game.RunAndDraw(10);
    game.RunUntilOpen(UIName::GameView);
    game.RunAndDraw(30);
}

/// Takes the first piece of map and the first buff that are offered.
void AnswerEndlessRun(MeasuredGame& game, ChallengeMode& run) {
    if (game.IsOpen(UIName::MapCellPopup)) {
        game.Play("pieces offered", true);
        game.PlayAndRest("piece chosen", 30, [&] { run.SelectPiece(0); });
        game.PlayAndRest("map grows", 30, [&] { run.ConfirmPiece(); });
    }
    if (game.IsOpen(UIName::WishingPoolPanel)) game.Play("pool", true);
    run.CloseWishingPool();
    if (game.IsOpen(UIName::ChallengeModeBuffPopup)) {
        game.Play("buffs offered", true);
        game.Play("buff", false, [&] { run.PickBuff(0); });
    }
}

/// Kills the boss, because the run would end if it reached the portal.
void FellBoss(const MapController& battle) {
    const auto boss =
        std::ranges::find_if(battle.units, [](const auto& unit) { return unit && unit->IsBoss(); });
    if (boss != battle.units.end()) (*boss)->Die(UnitDeathReason::Damage);
}

/// Plays the battle to its result; when the time is up, it is won. Traps are built during the first minute,
/// in the endless challenge all the time.
void PlayBattle(MeasuredGame& game, int seconds) {
    MapController& battle = MapController::Instance();
    GameManager& state = GameManager::Instance();
    ChallengeMode* const run = ChallengeMode::Find();
    const std::vector<TrapType> brought = PlayerData::Instance().data.equipTraps;
    const UIName result = GameModeBase::Current().ResultPage();
    for (int frame = 0; !game.IsOpen(result); ++frame) {
        game.Play(battle.mapFile, frame % (run ? 600 : 120) == 0);
        if (frame % 30 != 0) continue;
        if (run) AnswerEndlessRun(game, *run);
        if (run && frame % 600 == 0) FellBoss(battle);
        if (run && battle.units.empty())
            game.Play("wave called", false, [&] { game.Press(UIName::GameView, "nextWaveButton"); });
        game.Press(UIName::TrapEditView, "closeBtn");
        game.Press(UIName::NewUnitTipView, "newUnitTipClose");
        if (state.GameState() == GameStateStruct::Waiting)
            game.Play(battle.mapFile, false, [&] { game.Press(UIName::GameView, "StartBtn"); });
        state.SetHeart(10);
        if (!battle.isFinal && (frame < 60 * 60 || run))
            game.Play("building", false, [&] { BuildAnyTrap(battle.GetField()); });
        if (!battle.isFinal && frame >= seconds * 60) battle.OnGameOver(true, 0, false);
        if (game.IsOpen(UIName::RebornPopup)) game.Press(UIName::RebornPopup, "darken");
    }
    PlayerData::Instance().data.equipTraps = brought;
    game.PlayAndRest("result", 240, {});
}

void VisitTabs(MeasuredGame& game) {
    for (const std::string_view tab : WholeGame::Tabs)
        game.PlayAndRest(tab, 30, [&] { MenuView::Find()->OpenPanel(tab); });
    game.ClearHome();
}

void ReturnToTheMenu(MeasuredGame& game) {
    GameLoader::Instance().LoadScenePrg(SceneName::Menu);
    game.RunUntilOpen(UIName::MenuView);
    game.RunAndDraw(30);
    VisitTabs(game);
}

}  // namespace

/// Plays battles of limited length, the campaign's last levels first, and opens all tabs between them. The
/// second half repeats the first and must not use more memory.
static void BattlesAndTabs(benchmark::State& state) {
    UseLargeMemoryPages();
    MeasuredGame game(state);
    std::vector<const Levels*> levels;
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        if (level.id / 10000 == 1) levels.insert(levels.begin(), &level);
    }
    const auto half = static_cast<std::size_t>(Rounds(static_cast<int>(state.range(0) / 2)));
    const auto playHalf = [&] {
        for (std::size_t battle = 0; battle < half; ++battle) {
            EnterLevel(game, *levels[battle * levels.size() / half]);
            PlayBattle(game, Rounds(static_cast<int>(state.range(1))));
            ReturnToTheMenu(game);
        }
        return HeldMegabytes();
    };
    for (auto _ : state) {
        const double held = playHalf();
        state.counters["growthMB"] = playHalf() - held;
    }
}
BENCHMARK(BattlesAndTabs)->Args({50, 20})->Args({4, 600})->Iterations(1)->Unit(benchmark::kSecond);

/// Plays the longest endless challenge to its last wave, with every piece of map.
static void WholeEndlessRun(benchmark::State& state) {
    constexpr int Longest = 4;
    UseLargeMemoryPages();
    MeasuredGame game(state);
    GameManager& manager = GameManager::Instance();
    manager.gameMode = GameMode::Challenge;
    manager.challengeDifficultySelect = Longest;
    for (auto _ : state) {
        EnterBattleScene(game);
        manager.SetShield(1'000'000);
        PlayBattle(game, Rounds(3600));
    }
    const MapController& battle = MapController::Instance();
    state.counters["waves"] = battle.waveNum;
    if (battle.waveNum + 1 < Rounds(battle.waveMax)) state.SkipWithError("the run has ended early");
}
BENCHMARK(WholeEndlessRun)->Iterations(1)->Unit(benchmark::kSecond);

/// Plays the hardest difficulty of each dungeon.
static void BothDungeons(benchmark::State& state) {
    UseLargeMemoryPages();
    MeasuredGame game(state);
    for (auto _ : state) {
        for (const Dungeon dungeon : {Dungeon(GameMode::Gold), Dungeon(GameMode::Card)}) {
            dungeon.Tickets() = 1;
            dungeon.Enter(dungeon.DifficultyCount());
            EnterBattleScene(game);
            PlayBattle(game, Rounds(600));
            ReturnToTheMenu(game);
        }
    }
}
BENCHMARK(BothDungeons)->Iterations(1)->Unit(benchmark::kSecond);

/// Opens every tab and every page in one visit, so that the texture pages fill up again and again.
static void WholeMenu(benchmark::State& state) {
    UseLargeMemoryPages();
    MeasuredGame game(state);
    for (auto _ : state) {
        game.ClearHome();
        VisitTabs(game);
        for (const PageRow& page : PageTable) {
            if (!WholeGame::OpensOverHome(page.name)) continue;
            game.PlayAndRest(NameOf(page.name), 30, [&] { game.ShowWithExample(page.name); });
            game.ClearHome();
        }
        VisitTabs(game);
    }
}
BENCHMARK(WholeMenu)->Iterations(1)->Unit(benchmark::kSecond);

/// Plays some rounds on the board, with their prizes and the cage.
static void RoundsOnTheBoard(benchmark::State& state) {
    UseLargeMemoryPages();
    MeasuredGame game(state);
    game.ClearHome();
    PlayerData::Instance().AddMonopolyDice(100, DTLogEvent::common_source::none);
    game.PlayAndRest("board", 30, [&] { game.ShowWithExample(UIName::MonopolyEvent); });
    for (auto _ : state) {
        game.PlayAndRest("cage", 0, [&] { game.Press(UIName::MonopolyBattle, "battleBtn"); });
        game.PlayAndRest("turn", 180, [&] {
            UIManager::Instance().ClosePage(UIName::PurchaseResultPopup);
            game.Press(UIName::MonopolyEvent, "rollBtn");
        });
    }
    state.counters["rounds"] = PlayerData::Instance().data.monopolyDataV2.roleClipNum;
}
BENCHMARK(RoundsOnTheBoard)->Iterations(Rounds(60))->Unit(benchmark::kSecond);

/// Edits a map of 40 x 40 cells, and previews a hundred waves.
static void BothEditors(benchmark::State& state) {
    UseLargeMemoryPages();
    MeasuredGame game(state);
    const auto open = [&](const std::string& editor) {
        OpenScene(editor);
        game.RunAndDraw(2);
    };
    for (auto _ : state) {
        open("MapEditor");
        game.PlayAndRest("map resized", 30, [] {
            MapEditorController::Instance->Edit([](MapDataStruct& map) { MapEdits::ResetSize(map, 40, 40); });
        });
        open("SpawnEditor");
        auto& waves = *CurrentScene().FindObject("SpawnEditor")->Find<SpawnEditorController>();
        game.PlayAndRest("waves opened", 30,
                         [&] { waves.OnOpenWaveDataFile(LoadText("WaveData/challenge_04.txt")); });
        game.PlayAndRest("waves previewed", 30,
                         [] { CurrentScene().FindObject("Preview")->Get<Button>().Click(); });
    }
}
BENCHMARK(BothEditors)->Iterations(1)->Unit(benchmark::kSecond);
