#include "tools/balance/Trials.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <memory>
#include <stdexcept>

#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/system/Preferences.h"
#include "tools/balance/FastGame.h"
#include "tools/balance/SensiblePlayer.h"

enum class PlayerKind { Nothing, Random, Sensible };

struct Trials::Battle {
    int id = 0;
    int seed = 1;
    PlayerKind kind = PlayerKind::Sensible;
    Odds odds = {};
    std::vector<TrapType> loadout = {};  // instead of the player's own; all as good as the best card
    std::optional<TrapType> favourite = std::nullopt;
};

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

}  // namespace

Outcome Trials::Play(const Battle& battle) const {
    constexpr int Last = 0;
    Preferences::RemoveAll();
    GameRandom().Seed(static_cast<std::uint64_t>(battle.seed));
    FastGame game(FastGame::Start::SaveOnly);
    PlayerData::Instance().Adopt(saves.at(saves.contains(battle.id) ? battle.id : Last));
    if (!battle.loadout.empty()) Lend(battle.loadout);
    ChooseBattle(battle.id);
    IdlePlayer idle;
    RandomPlayer random(static_cast<std::uint64_t>(battle.seed));
    SensiblePlayer sensible(battle.favourite);
    const std::array<ScriptedPlayer*, 3> players = {&idle, &random, &sensible};
    return game.Fight(*players[static_cast<std::size_t>(battle.kind)], battle.odds);
}

void Trials::PrintPlayers(const std::vector<int>& ids) const {
    std::puts(
        "| level | nothing | random | sensible | his hearts | his stars | minutes "
        "|\n|---|---|---|---|---|---|---|");
    for (const int id : ids) {
        std::string wins, hearts, stars;
        float minutes = 0.0f;
        for (const PlayerKind kind : {PlayerKind::Nothing, PlayerKind::Random, PlayerKind::Sensible}) {
            int won = 0;
            for (int seed = 1; seed <= battles; ++seed) {
                const Outcome outcome = Play({.id = id, .seed = seed, .kind = kind});
                won += outcome.isWin;
                if (kind != PlayerKind::Sensible) continue;
                hearts += " " + std::to_string(outcome.hearts);
                stars += " " + std::to_string(outcome.stars);
                minutes += outcome.minutes / static_cast<float>(battles);
            }
            wins += " " + std::to_string(won) + "/" + std::to_string(battles) + " |";
        }
        std::printf("| %d |%s%s |%s | %.1f |\n", id, wins.c_str(), hearts.c_str(), stars.c_str(),
                    static_cast<double>(minutes));
        std::fflush(stdout);
    }
}

/// Finds the highest difficulty at which the player still wins or, when hearts are refilled, still beats half
/// of the enemies' health.
Trials::Limit Trials::FindLimit(Battle battle) const {
    constexpr int Halvings = 6;
    Limit limit = {.difficulty = 1.0f};
    float lost = 16.0f;
    for (int i = 0; i < Halvings; ++i) {
        battle.odds.difficulty = std::sqrt(limit.difficulty * lost);
        const Outcome outcome = Play(battle);
        const bool holds = battle.odds.isEndless ? outcome.beaten >= 0.5f : outcome.isWin;
        (holds ? limit.difficulty : lost) = *battle.odds.difficulty;
        if (!holds) limit.fatalWave = outcome.wavesBegun;
    }
    return limit;
}

void Trials::PrintLimits(const std::vector<int>& ids) const {
    std::puts("| level | highest df (and the wave that ends a higher one) |\n|---|---|");
    for (const int id : ids) {
        std::printf("| %d |", id);
        for (int seed = 1; seed <= battles; ++seed) {
            const Limit limit = FindLimit({.id = id, .seed = seed});
            std::printf(" %.2f (%d)", static_cast<double>(limit.difficulty), limit.fatalWave);
        }
        std::puts(" |");
        std::fflush(stdout);
    }
}

float Trials::MeanBeaten(Battle battle) const {
    float sum = 0.0f;
    for (battle.seed = 1; battle.seed <= battles; ++battle.seed)
        sum += Play(battle).beaten;
    return sum / static_cast<float>(battles);
}

/// Compares how much each kind of trap adds to a pair of others. The enemies are made so strong that the pair
/// alone beats half of them, which leaves room for improvement.
void Trials::PrintRanking(int id, TrapType forWalls, TrapType forFloor) const {
    Odds odds = {.isEndless = true};
    odds.difficulty = FindLimit({.id = id, .odds = odds, .loadout = {forWalls, forFloor}}).difficulty;
    std::vector<std::pair<float, TrapType>> ranking;
    for (int kind = 0; kind < TrapTypeCount; ++kind) {
        const auto type = static_cast<TrapType>(kind);
        if (type == forWalls || type == forFloor) continue;
        const Battle battle = {
            .id = id, .odds = odds, .loadout = {forWalls, forFloor, type}, .favourite = type};
        ranking.emplace_back(MeanBeaten(battle), type);
    }
    std::ranges::sort(ranking, std::greater());
    std::printf("| %d | %s, %s |", id, NameOf(forWalls).data(), NameOf(forFloor).data());
    for (const auto& [beaten, type] : ranking)
        std::printf(" %s %.0f", NameOf(type).data(), 100.0 * static_cast<double>(beaten));
    std::puts(" |");
    std::fflush(stdout);
}

/// Uses two different pairs, so that the four traps in them are compared as well.
void Trials::PrintBestBuys(const std::vector<int>& ids) const {
    std::puts("| level | beside | percent of the enemies' health beaten |\n|---|---|---|");
    for (const int id : ids) {
        PrintRanking(id, TrapType::Dart, TrapType::Spike);
        PrintRanking(id, TrapType::Inferno, TrapType::Grind);
    }
}

void Trials::PrintLoners(const std::vector<int>& ids) const {
    std::puts("| trap | first level that it loses alone |\n|---|---|");
    for (int kind = 0; kind < TrapTypeCount; ++kind) {
        const auto type = static_cast<TrapType>(kind);
        const auto lost =
            std::ranges::find_if(ids, [&](int id) { return !Play({.id = id, .loadout = {type}}).isWin; });
        std::printf("| %s | %s |\n", NameOf(type).data(),
                    lost == ids.end() ? "none" : std::to_string(*lost).c_str());
        std::fflush(stdout);
    }
}
