#include "tools/balance/Trials.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <stdexcept>

#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/system/Preferences.h"

namespace {

void ChooseBattle(int id) {
    const DataManager& tables = DataManager::Instance();
    GameManager& game = GameManager::Instance();
    game.mission = game.challengeDifficultySelect = id;
    if (tables.GetData<Levels>(id)) {
        game.gameMode = GameMode::Mission;
    } else if (const Levels* gold = tables.GetData<GoldModeLevels>(id)) {
        game.gameMode = GameMode::Gold;
        game.dungeonDifficulty = gold->LevelDifficulty;
    } else if (const Levels* card = tables.GetData<CardModeLevels>(id)) {
        game.gameMode = GameMode::Card;
        game.dungeonDifficulty = card->LevelDifficulty;
    } else if (tables.GetData<ChallengeModeSheet>(id)) {
        game.gameMode = GameMode::Challenge;
    } else {
        throw std::runtime_error("there is no level " + std::to_string(id));
    }
}

void Lend(const std::vector<TrapType>& loadout) {
    PlayerData& player = PlayerData::Instance();
    const TrapType best = player.data.equipTraps.front();
    const int level = player.GetTrapLv(best);
    const int grade = player.GetCardQuality(best);
    for (const TrapType card : loadout) {
        if (!player.HasTrap(card)) player.data.cardCollection.push_back(card);
        player.data.trapLv[card] = level;
        player.data.cardQuality[card] = grade;
    }
    player.data.equipTraps = loadout;
}

/// Lowers all cards, as those of a player who never raises them.
void Lower(float cardShare) {
    PlayerData& player = PlayerData::Instance();
    for (const TrapType card : player.data.cardCollection) {
        const auto level = static_cast<float>(player.GetTrapLv(card));
        player.data.trapLv[card] = std::max(1, static_cast<int>(level * cardShare));
    }
}

/// Takes the player's own cards, those that are best against this level's enemies.
void PackFor(int id, bool isForStars) {
    const Levels* const level = DataManager::Instance().GetData<Levels>(id);
    if (!level) return;
    PlayerData::Instance().data.equipTraps =
        isForStars ? SensiblePlayer::ChooseLoadoutForStars(*level) : SensiblePlayer::ChooseLoadout(*level);
}

}  // namespace

Outcome Trials::Play(const Trial& trial) {
    constexpr int Last = 0;
    constexpr float MostMinutes = 20.0f;
    Preferences::RemoveAll();
    GameRandom().Seed(static_cast<std::uint64_t>(trial.seed));
    FastGame game(FastGame::Start::SaveOnly);
    PlayerData::Instance().Adopt(saves.at(saves.contains(trial.id) ? trial.id : Last));
    if (trial.cardShare < 1.0f) Lower(trial.cardShare);
    trial.loadout.empty() ? PackFor(trial.id, trial.isForStars) : Lend(trial.loadout);
    ChooseBattle(trial.id);
    IdlePlayer idle;
    RandomPlayer random(static_cast<std::uint64_t>(trial.seed));
    SensiblePlayer sensible(trial.favourite, trial.habits);
    CoinBoxPlayer coinBoxes(sensible);
    TaughtPlayer taught(sensible, trial.favourite.value_or(TrapType::Dart), trial.traits);
    const std::array<ScriptedPlayer*, 5> players = {&idle, &random, &sensible, &coinBoxes, &taught};
    const Outcome outcome = game.Fight(*players[static_cast<std::size_t>(trial.kind)], trial.odds);
    if (GameManager::Instance().gameMode == GameMode::Mission && outcome.minutes > MostMinutes) {
        hasEveryBattleEnded = false;
        std::fprintf(stderr, "level %d, seed %d: still fighting after %.0f minutes\n", trial.id, trial.seed,
                     static_cast<double>(MostMinutes));
    }
    return outcome;
}

int Trials::CountWins(Trial trial) {
    int won = 0;
    for (trial.seed = 1; trial.seed <= battles; ++trial.seed)
        won += Play(trial).isWin;
    return won;
}

Trials::Limit Trials::FindLimit(Trial trial) {
    constexpr int Halvings = 6;
    Limit limit = {.difficulty = 1.0f};
    float lost = 16.0f;
    for (int i = 0; i < Halvings; ++i) {
        trial.odds.difficulty = std::sqrt(limit.difficulty * lost);
        const Outcome outcome = Play(trial);
        const bool holds = trial.odds.isEndless ? outcome.beaten >= 0.5f : outcome.isWin;
        (holds ? limit.difficulty : lost) = *trial.odds.difficulty;
        if (!holds) limit.fatalWave = outcome.wavesBegun;
    }
    return limit;
}

float Trials::MeanBeaten(Trial trial) {
    float sum = 0.0f;
    for (trial.seed = 1; trial.seed <= battles; ++trial.seed)
        sum += Play(trial).beaten;
    return sum / static_cast<float>(battles);
}
