#include "tools/balance/FastGame.h"

#include <stdexcept>

#include "battle/BattlePages.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/waves/GameWaveList.h"
#include "battle/modes/dungeon/BuffRoulette.h"
#include "battle/modes/dungeon/GoldMode.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/rules/BattleResult.h"
#include "battle/modes/rules/TrapLoadout.h"
#include "battle/units/Unit.h"
#include "battle/units/types/changers/SplittingSlime.h"
#include "core/boot/SceneRegistry.h"
#include "core/remote/RemoteSettings.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "data/formulas/ModeBuff.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "data/tables/UnitSheets.h"
#include "engine/FrameLoop.h"
#include "engine/base/Singleton.h"
#include "engine/time/FrameTime.h"
#include "engine/time/Tasks.h"
#include "engine/time/Tween.h"
#include "tools/balance/Players.h"
#include "tools/balance/Videos.h"
#include "tools/balance/Ways.h"
#include "ui/guide/GuideView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Notices.h"

namespace {

constexpr int FramesASecond = 50;  // the game takes one fixed step in each
constexpr int FramesBetweenActs = FramesASecond / 2;
constexpr int MostFrames = FramesASecond * 60 * 40;

/// Sums the health of the enemies that have fallen, and of those that have reached the portal, and notes how
/// near the boss came.
struct DeathCount {
    void Count(Unit& unit, UnitDeathReason reason) {
        if (unit.IsDemon()) return;
        const bool isThrough = reason == UnitDeathReason::EnterPortal;
        (isThrough ? through : fallen) += unit.unitSheet->HP;
        if (!unit.IsBoss() && !dynamic_cast<const SplittingSlime*>(&unit)) return;
        const int steps = isThrough || !unit.tile ? 0 : StepsLeft(*unit.tile);
        bossStepsLeft = std::min(bossStepsLeft.value_or(steps), steps);
    }
    static int StepsLeft(const TileBase& place) {
        const std::size_t cells = FindWay(place, {.areBarricadesWhole = false}).size();
        return static_cast<int>(std::max<std::size_t>(cells, 1)) - 1;
    }

    float fallen = 0.0f;
    float through = 0.0f;
    std::optional<int> bossStepsLeft;
};

/// Finds the difficulty at which enemies have so many times the health that they have now.
float DifficultyWith(float health) {
    constexpr int Halvings = 20;
    const auto healthAt = [](float difficulty) {
        return CalcUtility::CalculateUnitHp(1.0f, difficulty, 1.0f);
    };
    const float wanted = health * healthAt(Globality::difficulty);
    float low = 0.0f, high = 100.0f;
    for (int i = 0; i < Halvings; ++i) {
        const float middle = (low + high) / 2.0f;
        (healthAt(middle) < wanted ? low : high) = middle;
    }
    return high;
}

/// Replaces the pages of a battle, which nobody sees here, but keeps the rules that would run with them.
void ForgetPages(bool& isOver, Outcome& outcome) {
    BattlePages pages;
    pages.OfferRevive = [](const BattlePages::Step& decline) {
        if (!Videos::Watch([] { MapController::Instance().Reborn(); })) decline();
    };
    pages.ShowResult = [&](bool isWin, const BattlePages::Step& settled) {
        isOver = true;
        outcome.isWin = isWin;
        GameModeBase& mode = GameModeBase::Current();
        const BattleResult result = mode.Settle(isWin);
        outcome.stars = result.levelStarNum;
        if (mode.DoubleOffer()) Videos::Watch([&] { mode.DoubleReward(result.reward); });
        if (ChallengeMode* endless = ChallengeMode::Find()) {
            outcome.fee =
                NeededRow<ChallengeModeSheet>(GameManager::Instance().challengeDifficultySelect).cost;
            outcome.score = endless->run.tally.chestScore;
            outcome.chest = endless->run.prize;
        }
        settled();
    };
    GetBattlePages() = pages;
}

/// Draws the buffs of a dungeon, which the player would draw in a ring before the battle. Other battles have
/// none.
void DrawBuffs() {
    const GameMode mode = GameManager::Instance().gameMode;
    ModeBuff::Reset();
    if (mode == GameMode::Gold || mode == GameMode::Card)
        GoldMode::AddModeBuff(BuffRoulette::DrawBuffs(mode));
}

void TakeTurn(ScriptedPlayer& player, MapController& battle) {
    if (ChallengeMode* mode = ChallengeMode::Find()) {
        if (mode->IsChoosingPiece()) mode->SelectPiece(player.ChoosePiece(mode->deck.Offer()));
        mode->ConfirmPiece();
        if (mode->buffs.IsOwed()) mode->PickBuff(player.ChooseBuff(mode->buffs.Offer()));
        mode->CloseWishingPool();
    }
    player.Act(battle);
}

/// Leaves builders no place for a bridge, and lets pilots fly along the lanes, as bats do.
void KeepFromWater(MapController& battle) {
    for (Tile* tile : battle.GetField().Tiles())
        tile->isChosenForBridge = true;
    for (Unit* unit : battle.AllUnit()) {
        if (unit->Type() == UnitType::Aircraft) unit->routeHabit = RouteHabit::AlongTheGround;
    }
}

/// Watches what the player pays.
class Purse {
public:
    explicit Purse(Outcome& outcome) : outcome(outcome) {}

    void TakeTurn(ScriptedPlayer& player, MapController& battle) {
        const GameManager& game = GameManager::Instance();
        const std::int64_t before = game.bloodStone;
        ::TakeTurn(player, battle);
        outcome.idle = std::max(outcome.idle, game.inGameTime - lastPurchase);
        if (game.bloodStone >= before) return;
        outcome.spent += static_cast<int>(before - game.bloodStone);
        lastPurchase = game.inGameTime;
    }

private:
    Outcome& outcome;
    float lastPurchase = 0.0f;
};

}  // namespace

FastGame::FastGame(Start start) {
    PlayerData::Instance().Init();
    GuideView::SkipLessons();
    Notices::areShown = false;
    if (start == Start::SaveOnly) {
        DataManager::Instance().Init();
        return;
    }
    OpenScene("Start");
    for (int frame = 0; !GUIManager::Instance().GetUI(UIName::MenuView); ++frame) {
        if (frame == MostFrames) throw std::runtime_error("the start doesn't lead home");
        Run(1);
    }
    Run(FramesASecond);
}

FastGame::~FastGame() {
    PlayerData::Instance().SaveNow();
    scene.Clear();
    EndAllSequences();
    KillAllTweens();
    EndSingletons();
    ForgetRemoteConfig();
    Time() = {};
}

void FastGame::Run(int frames) {
    for (int i = 0; i < frames; ++i)
        RunFrameOf(scene, 1.0 / FramesASecond);
}

MapController& FastGame::OpenBattle() {
    constexpr int FramesOfTheMapsShow = 5 * FramesASecond / 2;
    GetBattlePages() = {};
    DrawBuffs();
    OpenScene("GameScene");
    Run(FramesOfTheMapsShow);
    MapController* const battle = MapController::FindInstance();
    if (!battle || !battle->spawnManager) throw std::runtime_error("the battle doesn't begin");
    TrapLoadout().MatchLimit();
    return *battle;
}

Outcome FastGame::Fight(ScriptedPlayer& player, const Odds& odds) {
    constexpr int ActsBeforeTheStart = 30;
    MapController& battle = OpenBattle();
    Outcome outcome;
    bool isOver = false;
    ForgetPages(isOver, outcome);
    if (odds.health != 1.0f) Globality::difficulty = DifficultyWith(odds.health);
    Globality::difficulty = odds.difficulty.value_or(Globality::difficulty);
    DeathCount deaths;
    battle.OnUnitDie += {&deaths, &DeathCount::Count};
    Purse purse(outcome);
    for (int i = 0; i < ActsBeforeTheStart; ++i) {
        purse.TakeTurn(player, battle);
        Run(1);
    }

    GameManager& game = GameManager::Instance();
    GameWaveList& clock = scene.Create("waves").Add<GameWaveList>();
    clock.Init();
    game.SetGameState(GameStateStruct::Gaming);
    clock.DoPlay();
    GameModeBase::Current().OnGameStart();
    // A hundred waves take an hour.
    const int mostFrames = ChallengeMode::Find() ? 3 * MostFrames : MostFrames;
    for (int frame = 0; frame < mostFrames && !isOver; frame += FramesBetweenActs) {
        if (odds.isEndless && game.Heart() > 0) game.SetHeart(game.HeartMax);
        if (!odds.isWaterCrossed) KeepFromWater(battle);
        purse.TakeTurn(player, battle);
        if (player.CallsNextWave()) clock.CallNextWave();
        Run(FramesBetweenActs);
    }
    battle.OnUnitDie -= {&deaths, &DeathCount::Count};
    for (const Unit* unit : battle.AllUnit())
        deaths.through += unit->unitSheet->HP;  // enemies that were only held up aren't beaten
    GetBattlePages() = {};
    outcome.hearts = game.Heart();
    outcome.wavesBegun = battle.waveNum;
    outcome.waves = battle.waveMax;
    outcome.beaten = deaths.fallen / std::max(deaths.fallen + deaths.through, 1.0f);
    outcome.bossStepsLeft = deaths.bossStepsLeft;
    outcome.minutes = game.inGameTime / 60.0f;
    return outcome;
}
