#include "tools/balance/Playthrough.h"

#include <algorithm>
#include <ctime>

#include "battle/BattlePages.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/waves/GameWaveList.h"
#include "battle/modes/dungeon/Dungeon.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/rules/BattleResult.h"
#include "core/Singleton.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "data/PathDefine.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/FrameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/Preferences.h"
#include "engine/time/FrameTime.h"
#include "engine/time/Tasks.h"
#include "engine/time/Tween.h"

namespace {

constexpr double FrameSeconds = 1.0 / 60.0;
constexpr int FramesBetweenActs = 30;
constexpr int FramesOfTheMapsShow = 150;
constexpr int MostFrames = 60 * 60 * 90;

/// The cards that the levels before have given him, at the level and grade that their gold and cards pay for.
void PrepareCards(int levelNumber) {
    PlayerDataStruct& data = PlayerData::Instance().data;
    constexpr auto Types =
        std::to_array({TrapType::Dart, TrapType::Push, TrapType::Spike, TrapType::Barricade, TrapType::Tar,
                       TrapType::Inferno, TrapType::Lightning, TrapType::Harpoon, TrapType::Grind});
    const DataManager& tables = DataManager::Instance();
    data.equipTraps.clear();
    for (const TrapType type : Types) {
        const bool isOwned = std::ranges::find(data.cardCollection, type) != data.cardCollection.end();
        const TrapSheet* row = tables.GetTrapSheetByType(type);
        if (!isOwned && row->unlockParam.back() >= levelNumber) continue;
        if (!HasTemplate(PathDefine::GetTrapPath(row->id))) continue;  // isn't built yet
        if (!isOwned) data.cardCollection.push_back(type);
        data.equipTraps.push_back(type);
        data.trapLv[type] = 1 + (levelNumber - 1) / 2;
        data.cardQuality[type] = std::min(levelNumber / 4, 4);
    }
}

/// As in a process of its own.
void BeginAnew(GameMode mode, int number, std::uint64_t seed) {
    constexpr int BeforeFirstLevel = 11000;
    constexpr int LevelsAChapter = 10, LevelsADifficulty = 8;
    EndSingletons();
    Preferences::RemoveAll();
    Time() = {};
    GameRandom().Seed(seed);
    PlayerData::Instance().Init();
    DataManager::Instance().Init();
    GameManager& game = GameManager::Instance();
    game.gameMode = mode;
    game.challengeDifficultySelect = number;
    game.mission = game.IsDungeonMode() ? Dungeon(mode).LevelOf(number).id : BeforeFirstLevel + number;
    PrepareCards(mode == GameMode::Mission ? LevelsAChapter * (number / 100) + number % 100
                                           : LevelsADifficulty * number);
}

/// No pages: nobody looks. The rules of the mode stay.
void ForgetPages(bool& isOver, Outcome& outcome) {
    BattlePages pages;
    pages.ShowResult = [&](bool isWin, const BattlePages::Step& settled) {
        isOver = true;
        outcome.isWin = isWin;
        const BattleResult result = GameModeBase::Current().Settle(isWin);
        outcome.stars = result.levelStarNum;
        outcome.prize =
            ChallengeMode::Find() ? ChallengeMode::Current().run.tally.totalScore : result.reward.resultGold;
        settled();
    };
    GetBattlePages() = pages;
}

/// In an endless run everybody takes the first that is offered.
void Act(ScriptedPlayer& player, MapController& battle) {
    if (ChallengeMode* mode = ChallengeMode::Find()) {
        mode->SelectPiece(0);
        mode->ConfirmPiece();
        mode->PickBuff(0);
        mode->CloseWishingPool();
    }
    player.Act(battle);
}

/// The scene, with time that runs as fast as it can.
class FastScene : public Scene {
public:
    ~FastScene() {
        Clear();
        EndAllSequences();
        KillAllTweens();
        Time() = {};
    }

    void Run(int frames) {
        for (int i = 0; i < frames; ++i)
            RunFrameOf(*this, FrameSeconds);
    }
};

}  // namespace

Outcome PlayLevel(GameMode mode, int number, ScriptedPlayer& player, std::uint64_t seed) {
    constexpr int ActsBeforeTheStart = 20;
    const std::clock_t begin = std::clock();
    BeginAnew(mode, number, seed);
    Outcome outcome;
    bool isOver = false;
    ForgetPages(isOver, outcome);
    FastScene scene;
    if (!OpenScene("GameScene")) return outcome;
    scene.Run(FramesOfTheMapsShow);
    MapController& battle = MapController::Instance();
    GameManager& game = GameManager::Instance();
    for (int i = 0; i < ActsBeforeTheStart; ++i)
        Act(player, battle);

    GameWaveList& clock = scene.Create("waves").Add<GameWaveList>();
    clock.Init();
    game.SetGameState(GameStateStruct::Gaming);
    clock.DoPlay();
    for (int frame = 0; frame < MostFrames && !isOver; frame += FramesBetweenActs) {
        scene.Run(FramesBetweenActs);
        if (!isOver) Act(player, battle);
    }
    outcome.hearts = game.Heart();
    outcome.wavesBegun = battle.waveNum;
    outcome.waves = battle.waveMax;
    outcome.minutes = game.inGameTime / 60.0f;
    outcome.processorSeconds = static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC;
    return outcome;
}
