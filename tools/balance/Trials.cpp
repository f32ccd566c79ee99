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

enum class PlayerKind { Nothing, Random, Sensible, CoinBoxes, Taught };

struct Trials::Battle {
    int id = 0;
    int seed = 1;
    PlayerKind kind = PlayerKind::Sensible;
    Odds odds = {};
    std::vector<TrapType> loadout = {};  // instead of the player's own; all as good as the best card
    std::optional<TrapType> favourite = std::nullopt;
    Habits habits = {};
    float cardShare = 1.0f;  // of the cards' levels
    bool isForStars = false;
    std::string traits = {};  // which traps of the favourite kind learn for nothing, a digit a tier
};

struct Trials::Trick {
    const char* name;
    Battle battle;
};

namespace {

constexpr Habits WithoutTraits = {.learnsTraits = false};
/// Builds nothing before the first enemies have come, looks at the field every six seconds, and knows neither
/// traits nor skills nor mazes.
constexpr Habits Beginner = {
    .learnsTraits = false, .castsSkills = false, .lengthensWay = false, .actsMissed = 60, .actsForEach = 12};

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

Outcome Trials::Play(const Battle& battle) {
    constexpr int Last = 0;
    constexpr float MostMinutes = 20.0f;
    Preferences::RemoveAll();
    GameRandom().Seed(static_cast<std::uint64_t>(battle.seed));
    FastGame game(FastGame::Start::SaveOnly);
    PlayerData::Instance().Adopt(saves.at(saves.contains(battle.id) ? battle.id : Last));
    if (battle.cardShare < 1.0f) Lower(battle.cardShare);
    battle.loadout.empty() ? PackFor(battle.id, battle.isForStars) : Lend(battle.loadout);
    ChooseBattle(battle.id);
    IdlePlayer idle;
    RandomPlayer random(static_cast<std::uint64_t>(battle.seed));
    SensiblePlayer sensible(battle.favourite, battle.habits);
    CoinBoxPlayer coinBoxes(sensible);
    TaughtPlayer taught(sensible, battle.favourite.value_or(TrapType::Dart), battle.traits);
    const std::array<ScriptedPlayer*, 5> players = {&idle, &random, &sensible, &coinBoxes, &taught};
    const Outcome outcome = game.Fight(*players[static_cast<std::size_t>(battle.kind)], battle.odds);
    if (GameManager::Instance().gameMode == GameMode::Mission && outcome.minutes > MostMinutes) {
        hasEveryBattleEnded = false;
        std::fprintf(stderr, "level %d, seed %d: still fighting after %.0f minutes\n", battle.id, battle.seed,
                     static_cast<double>(MostMinutes));
    }
    return outcome;
}

int Trials::CountWins(Battle battle) {
    int won = 0;
    for (battle.seed = 1; battle.seed <= battles; ++battle.seed)
        won += Play(battle).isWin;
    return won;
}

void Trials::PrintPlayers(const std::vector<int>& ids) {
    std::puts(
        "| level | nothing | random | sensible | hearts | stars | minutes | stones spent | most seconds "
        "without a purchase |\n|---|---|---|---|---|---|---|---|---|");
    for (const int id : ids) {
        std::string wins, hearts, stars, idle;
        float minutes = 0.0f;
        int spent = 0;
        for (const PlayerKind kind : {PlayerKind::Nothing, PlayerKind::Random, PlayerKind::Sensible}) {
            int won = 0;
            for (int seed = 1; seed <= battles; ++seed) {
                const Outcome outcome =
                    Play({.id = id, .seed = seed, .kind = kind, .isForStars = kind == PlayerKind::Sensible});
                won += outcome.isWin;
                if (kind != PlayerKind::Sensible) continue;
                hearts += " " + std::to_string(outcome.hearts);
                stars += " " + std::to_string(outcome.stars);
                idle += " " + std::to_string(static_cast<int>(outcome.idle));
                minutes += outcome.minutes / static_cast<float>(battles);
                spent += outcome.spent / battles;
            }
            wins += " " + std::to_string(won) + "/" + std::to_string(battles) + " |";
        }
        std::printf("| %d |%s%s |%s | %.1f | %d |%s |\n", id, wins.c_str(), hearts.c_str(), stars.c_str(),
                    static_cast<double>(minutes), spent, idle.c_str());
        std::fflush(stdout);
    }
}

const std::vector<Trials::Trick>& Trials::Tricks() {
    using enum TrapType;
    static const std::vector<Trick> tricks = {
        {"sensible", {}},
        {"beginner", {.habits = Beginner}},
        {"beginner, cards at 40 %", {.habits = Beginner, .cardShare = 0.4f}},
        {"Tar + Crossbow, no traits", {.loadout = {Tar, Bolt}, .habits = WithoutTraits}},
        {"only Lightning Coil", {.loadout = {Lightning}}},
        {"coin boxes", {.kind = PlayerKind::CoinBoxes, .habits = {.lengthensWay = false}}},
        {"cards at level 1", {.cardShare = 0.0f}},
    };
    return tricks;
}

const std::vector<Trials::Trick>& Trials::Ways() {
    using enum TrapType;
    static const std::vector<Trick> ways = {
        {"arrows and blades", {.loadout = {Dart, Bolt, Chakram, Axe, Bola, Tar}}},
        {"fire and magic", {.loadout = {Inferno, Furnace, Laser, Hex, Joker, Wind}}},
        {"lightning and blasts", {.loadout = {Lightning, Rocket, Barrel, Spider, Blackhole, Barricade}}},
        {"floors", {.loadout = {Spike, Grind, Spin, Tar, Barricade, Wind}}},
        {"into water and walls", {.loadout = {Push, Harpoon, Spring, ShockWave, Teleporter, Spike}}},
        {"helpers", {.loadout = {SpawnerDemon, SpawnerMagicRobot, Hex, SnowMan, Tar, Dart}}},
    };
    return ways;
}

void Trials::PrintTricks(const std::vector<int>& ids) {
    PrintWins(ids, Tricks());
}

void Trials::PrintWays(const std::vector<int>& ids) {
    PrintWins(ids, Ways());
}

/// Prints how often each of them wins each level, and in the last line how often they win at all.
void Trials::PrintWins(const std::vector<int>& ids, const std::vector<Trick>& tricks) {
    std::string head = "| level |", rule = "\n|---|";
    for (const Trick& trick : tricks) {
        head += " " + std::string(trick.name) + " |";
        rule += "---|";
    }
    std::puts((head + rule).c_str());
    std::vector<int> sums(tricks.size());
    for (const int id : ids) {
        std::printf("| %d |", id);
        for (std::size_t i = 0; i < tricks.size(); ++i) {
            Battle battle = tricks[i].battle;
            battle.id = id;
            const int won = CountWins(battle);
            sums[i] += won;
            std::printf(" %d/%d |", won, battles);
            std::fflush(stdout);
        }
        std::puts("");
    }
    std::printf("| all |");
    for (const int won : sums)
        std::printf(" %d/%d |", won, battles * static_cast<int>(ids.size()));
    std::puts("");
}

void Trials::PrintPairs(const std::vector<int>& ids, int part, int parts) {
    std::puts("| pair | battles won |\n|---|---|");
    std::vector<int> hardestFirst = ids;
    std::map<int, int> battlesLost;
    int pairs = 0;
    for (int first = 0; first < TrapTypeCount; ++first) {
        for (int second = first + 1; second < TrapTypeCount; ++second) {
            if (pairs++ % parts != part - 1) continue;
            const std::vector<TrapType> pair = {static_cast<TrapType>(first), static_cast<TrapType>(second)};
            const std::size_t won = CountWinsOfPair(pair, hardestFirst, battlesLost);
            std::ranges::stable_sort(hardestFirst, std::greater(), [&](int id) { return battlesLost[id]; });
            if (won == 0) continue;
            std::printf("| %s, %s | %zu of %zu |\n", std::string(NameOf(pair[0])).c_str(),
                        std::string(NameOf(pair[1])).c_str(), won,
                        ids.size() * static_cast<std::size_t>(battles));
            std::fflush(stdout);
        }
    }
}

/// Plays all levels once before it plays them again. Returns 0 as soon as the pair has lost a quarter of the
/// battles in the rounds so far: most pairs take a dozen battles when the hardest levels come first.
std::size_t Trials::CountWinsOfPair(const std::vector<TrapType>& pair, const std::vector<int>& ids,
                                    std::map<int, int>& battlesLost) {
    std::size_t lost = 0;
    std::size_t begun = 0;
    for (int seed = 1; seed <= battles; ++seed) {
        begun += ids.size();
        for (const int id : ids) {
            if (Play({.id = id, .seed = seed, .loadout = pair, .habits = WithoutTraits}).isWin) continue;
            ++battlesLost[id];
            if (4 * ++lost >= begun) return 0;
        }
    }
    return begun - lost;
}

/// Finds the highest difficulty at which the player still wins or, when hearts are refilled, still beats half
/// of the enemies' health.
Trials::Limit Trials::FindLimit(Battle battle) {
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

void Trials::PrintLimits(const std::vector<int>& ids) {
    PrintLimitsOf({}, ids);
}

void Trials::PrintBeginnersLimits(const std::vector<int>& ids) {
    PrintLimitsOf({.habits = Beginner}, ids);
}

void Trials::PrintLimitsOf(Battle battle, const std::vector<int>& ids) {
    std::puts("| level | highest df (and the wave that ends a higher one) |\n|---|---|");
    for (const int id : ids) {
        std::printf("| %d |", id);
        battle.id = id;
        for (battle.seed = 1; battle.seed <= battles; ++battle.seed) {
            const Limit limit = FindLimit(battle);
            std::printf(" %.2f (%d)", static_cast<double>(limit.difficulty), limit.fatalWave);
        }
        std::puts(" |");
        std::fflush(stdout);
    }
}

float Trials::MeanBeaten(Battle battle) {
    float sum = 0.0f;
    for (battle.seed = 1; battle.seed <= battles; ++battle.seed)
        sum += Play(battle).beaten;
    return sum / static_cast<float>(battles);
}

/// Compares how much each kind of trap adds to a pair of others. The enemies are made so strong that the pair
/// alone beats half of them, which leaves room for improvement.
void Trials::PrintRanking(int id, TrapType forWalls, TrapType forFloor) {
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
    std::printf("| %d | %s, %s |", id, std::string(NameOf(forWalls)).c_str(),
                std::string(NameOf(forFloor)).c_str());
    for (const auto& [beaten, type] : ranking)
        std::printf(" %s %.0f", std::string(NameOf(type)).c_str(), 100.0 * static_cast<double>(beaten));
    std::puts(" |");
    std::fflush(stdout);
}

/// Uses two different pairs, so that the four traps in them are compared as well.
void Trials::PrintBestBuys(const std::vector<int>& ids) {
    std::puts("| level | beside | percent of the enemies' health beaten |\n|---|---|---|");
    for (const int id : ids) {
        PrintRanking(id, TrapType::Dart, TrapType::Spike);
        PrintRanking(id, TrapType::Inferno, TrapType::Grind);
    }
}

void Trials::PrintLoners(const std::vector<int>& ids) {
    std::puts("| trap | first level that it loses alone |\n|---|---|");
    for (int kind = 0; kind < TrapTypeCount; ++kind) {
        const auto type = static_cast<TrapType>(kind);
        const auto lost =
            std::ranges::find_if(ids, [&](int id) { return !Play({.id = id, .loadout = {type}}).isWin; });
        std::printf("| %s | %s |\n", std::string(NameOf(type)).c_str(),
                    lost == ids.end() ? "none" : std::to_string(*lost).c_str());
        std::fflush(stdout);
    }
}

void Trials::PrintTraits(const std::vector<int>& ids) {
    std::puts(
        "| level | trap | percent of the enemies' health beaten without traits, and with each tier "
        "|\n|---|---|---|");
    for (int kind = 0; kind < TrapTypeCount; ++kind) {
        for (const int id : ids)
            PrintTraitsOf(static_cast<TrapType>(kind), id);
    }
}

/// Plays each tier with the one and with the other trait, and with the better ones below it.
void Trials::PrintTraitsOf(TrapType kind, int id) {
    constexpr int Tiers = 4;
    constexpr float Harder = 1.1f;
    const bool isPlain = kind == TrapType::Dart || kind == TrapType::Spike;
    std::vector<TrapType> loadout = isPlain ? std::vector{TrapType::Inferno, TrapType::Grind}
                                            : std::vector{TrapType::Dart, TrapType::Spike};
    loadout.push_back(kind);
    Battle battle = {.id = id,
                     .kind = PlayerKind::Taught,
                     .odds = {.isEndless = true},
                     .loadout = loadout,
                     .favourite = kind,
                     .habits = WithoutTraits};
    battle.odds.difficulty = Harder * FindLimit(battle).difficulty;
    std::printf("| %d | %s | %.0f", id, std::string(NameOf(kind)).c_str(),
                100.0 * static_cast<double>(MeanBeaten(battle)));
    for (int tier = 1; tier <= Tiers; ++tier) {
        const std::string below = battle.traits;
        battle.traits = below + '1';
        const float first = MeanBeaten(battle);
        battle.traits = below + '2';
        const float second = MeanBeaten(battle);
        if (first > second) battle.traits = below + '1';
        std::printf(", %.0f/%.0f", 100.0 * static_cast<double>(first), 100.0 * static_cast<double>(second));
    }
    std::puts(" |");
    std::fflush(stdout);
}
