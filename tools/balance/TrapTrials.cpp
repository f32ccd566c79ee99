#include "tools/balance/TrapTrials.h"

#include <algorithm>
#include <cstdio>
#include <map>

#include "tools/balance/Trials.h"

namespace {

/// Compares how much each kind of trap adds to a pair of others. The enemies are made so strong that the pair
/// alone beats half of them, which leaves room for improvement.
void PrintRanking(Trials& trials, int id, TrapType forWalls, TrapType forFloor) {
    Odds odds = {.isEndless = true};
    odds.difficulty = trials.FindLimit({.id = id, .odds = odds, .loadout = {forWalls, forFloor}}).difficulty;
    std::vector<std::pair<float, TrapType>> ranking;
    for (int kind = 0; kind < TrapTypeCount; ++kind) {
        const auto type = static_cast<TrapType>(kind);
        if (type == forWalls || type == forFloor) continue;
        const Trial trial = {
            .id = id, .odds = odds, .loadout = {forWalls, forFloor, type}, .favourite = type};
        ranking.emplace_back(trials.MeanBeaten(trial), type);
    }
    std::ranges::sort(ranking, std::greater());
    std::printf("| %d | %s, %s |", id, std::string(NameOf(forWalls)).c_str(),
                std::string(NameOf(forFloor)).c_str());
    for (const auto& [beaten, type] : ranking)
        std::printf(" %s %.0f", std::string(NameOf(type)).c_str(), 100.0 * static_cast<double>(beaten));
    std::puts(" |");
    std::fflush(stdout);
}

/// Plays each tier with the one and with the other trait, and with the better ones below it.
void PrintTraitsOf(Trials& trials, TrapType kind, int id) {
    constexpr int Tiers = 4;
    constexpr float Harder = 1.1f;
    const bool isPlain = kind == TrapType::Dart || kind == TrapType::Spike;
    std::vector<TrapType> loadout = isPlain ? std::vector{TrapType::Inferno, TrapType::Grind}
                                            : std::vector{TrapType::Dart, TrapType::Spike};
    loadout.push_back(kind);
    Trial trial = {.id = id,
                   .kind = PlayerKind::Taught,
                   .odds = {.isEndless = true},
                   .loadout = loadout,
                   .favourite = kind,
                   .habits = WithoutTraits};
    trial.odds.difficulty = Harder * trials.FindLimit(trial).difficulty;
    std::printf("| %d | %s | %.0f", id, std::string(NameOf(kind)).c_str(),
                100.0 * static_cast<double>(trials.MeanBeaten(trial)));
    for (int tier = 1; tier <= Tiers; ++tier) {
        const std::string below = trial.traits;
        trial.traits = below + '1';
        const float first = trials.MeanBeaten(trial);
        trial.traits = below + '2';
        const float second = trials.MeanBeaten(trial);
        if (first > second) trial.traits = below + '1';
        std::printf(", %.0f/%.0f", 100.0 * static_cast<double>(first), 100.0 * static_cast<double>(second));
    }
    std::puts(" |");
    std::fflush(stdout);
}

/// Plays all levels once before it plays them again. Returns 0 as soon as the pair has lost a quarter of the
/// battles in the rounds so far: most pairs take a dozen battles when the hardest levels come first.
std::size_t CountWinsOfPair(Trials& trials, const std::vector<TrapType>& pair, const std::vector<int>& ids,
                            std::map<int, int>& battlesLost) {
    std::size_t lost = 0;
    std::size_t begun = 0;
    for (int seed = 1; seed <= trials.battles; ++seed) {
        begun += ids.size();
        for (const int id : ids) {
            if (trials.Play({.id = id, .seed = seed, .loadout = pair, .habits = WithoutTraits}).isWin)
                continue;
            ++battlesLost[id];
            if (4 * ++lost >= begun) return 0;
        }
    }
    return begun - lost;
}

}  // namespace

/// Uses two different pairs, so that the four traps in them are compared as well.
void PrintBestBuys(Trials& trials, const std::vector<int>& ids) {
    std::puts("| level | beside | percent of the enemies' health beaten |\n|---|---|---|");
    for (const int id : ids) {
        PrintRanking(trials, id, TrapType::Dart, TrapType::Spike);
        PrintRanking(trials, id, TrapType::Inferno, TrapType::Grind);
    }
}

void PrintTraits(Trials& trials, const std::vector<int>& ids) {
    std::puts(
        "| level | trap | percent of the enemies' health beaten without traits, and with each tier "
        "|\n|---|---|---|");
    for (int kind = 0; kind < TrapTypeCount; ++kind) {
        for (const int id : ids)
            PrintTraitsOf(trials, static_cast<TrapType>(kind), id);
    }
}

void PrintLoners(Trials& trials, const std::vector<int>& ids) {
    std::puts("| trap | first level that it loses alone |\n|---|---|");
    for (int kind = 0; kind < TrapTypeCount; ++kind) {
        const auto type = static_cast<TrapType>(kind);
        const auto lost = std::ranges::find_if(
            ids, [&](int id) { return !trials.Play({.id = id, .loadout = {type}}).isWin; });
        std::printf("| %s | %s |\n", std::string(NameOf(type)).c_str(),
                    lost == ids.end() ? "none" : std::to_string(*lost).c_str());
        std::fflush(stdout);
    }
}

void PrintPairs(Trials& trials, const std::vector<int>& ids, int part, int parts) {
    std::puts("| pair | battles won |\n|---|---|");
    std::vector<int> hardestFirst = ids;
    std::map<int, int> battlesLost;
    int pairs = 0;
    for (int first = 0; first < TrapTypeCount; ++first) {
        for (int second = first + 1; second < TrapTypeCount; ++second) {
            if (pairs++ % parts != part - 1) continue;
            const std::vector<TrapType> pair = {static_cast<TrapType>(first), static_cast<TrapType>(second)};
            const std::size_t won = CountWinsOfPair(trials, pair, hardestFirst, battlesLost);
            std::ranges::stable_sort(hardestFirst, std::greater(), [&](int id) { return battlesLost[id]; });
            if (won == 0) continue;
            std::printf("| %s, %s | %zu of %zu |\n", std::string(NameOf(pair[0])).c_str(),
                        std::string(NameOf(pair[1])).c_str(), won,
                        ids.size() * static_cast<std::size_t>(trials.battles));
            std::fflush(stdout);
        }
    }
}
