#include "tools/balance/PlayerTrials.h"

#include <cstdio>

#include "tools/balance/Trials.h"

namespace {

struct Trick {
    const char* name;
    Trial trial;
};

const std::vector<Trick>& Tricks() {
    using enum TrapType;
    static const std::vector<Trick> tricks = {
        {"sensible", {}},
        {"beginner", {.habits = Beginner}},
        {"beginner, cards at 40 %", {.habits = Beginner, .cardShare = 0.4f}},
        {"Tar + Crossbow, no traits", {.loadout = {Tar, Bolt}, .habits = WithoutTraits}},
        {"only Lightning Coil", {.loadout = {Lightning}}},
        {"coin boxes", {.kind = PlayerKind::CoinBoxes}},
        {"cards at level 1", {.cardShare = 0.0f}},
    };
    return tricks;
}

const std::vector<Trick>& Ways() {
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

/// Prints how often each of them wins each level, and in the last line how often they win at all.
void PrintWins(Trials& trials, const std::vector<int>& ids, const std::vector<Trick>& tricks) {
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
            Trial trial = tricks[i].trial;
            trial.id = id;
            const int won = trials.CountWins(trial);
            sums[i] += won;
            std::printf(" %d/%d |", won, trials.battles);
            std::fflush(stdout);
        }
        std::puts("");
    }
    std::printf("| all |");
    for (const int won : sums)
        std::printf(" %d/%d |", won, trials.battles * static_cast<int>(ids.size()));
    std::puts("");
}

void PrintLimitsOf(Trials& trials, Trial trial, const std::vector<int>& ids) {
    std::puts("| level | highest df (and the wave that ends a higher one) |\n|---|---|");
    for (const int id : ids) {
        std::printf("| %d |", id);
        trial.id = id;
        for (trial.seed = 1; trial.seed <= trials.battles; ++trial.seed) {
            const Trials::Limit limit = trials.FindLimit(trial);
            std::printf(" %.2f (%d)", static_cast<double>(limit.difficulty), limit.fatalWave);
        }
        std::puts(" |");
        std::fflush(stdout);
    }
}

}  // namespace

void PrintPlayers(Trials& trials, const std::vector<int>& ids) {
    std::puts(
        "| level | nothing | random | sensible | hearts | stars | minutes | stones spent | most seconds "
        "without a purchase |\n|---|---|---|---|---|---|---|---|---|");
    for (const int id : ids) {
        std::string wins, hearts, stars, idle;
        float minutes = 0.0f;
        int spent = 0;
        for (const PlayerKind kind : {PlayerKind::Nothing, PlayerKind::Random, PlayerKind::Sensible}) {
            int won = 0;
            for (int seed = 1; seed <= trials.battles; ++seed) {
                const Outcome outcome = trials.Play(
                    {.id = id, .seed = seed, .kind = kind, .isForStars = kind == PlayerKind::Sensible});
                won += outcome.isWin;
                if (kind != PlayerKind::Sensible) continue;
                hearts += " " + std::to_string(outcome.hearts);
                stars += " " + std::to_string(outcome.stars);
                idle += " " + std::to_string(static_cast<int>(outcome.idle));
                minutes += outcome.minutes / static_cast<float>(trials.battles);
                spent += outcome.spent / trials.battles;
            }
            wins += " " + std::to_string(won) + "/" + std::to_string(trials.battles) + " |";
        }
        std::printf("| %d |%s%s |%s | %.1f | %d |%s |\n", id, wins.c_str(), hearts.c_str(), stars.c_str(),
                    static_cast<double>(minutes), spent, idle.c_str());
        std::fflush(stdout);
    }
}

void PrintTricks(Trials& trials, const std::vector<int>& ids) {
    PrintWins(trials, ids, Tricks());
}

void PrintWays(Trials& trials, const std::vector<int>& ids) {
    PrintWins(trials, ids, Ways());
}

void PrintLimits(Trials& trials, const std::vector<int>& ids) {
    PrintLimitsOf(trials, {}, ids);
}

void PrintBeginnersLimits(Trials& trials, const std::vector<int>& ids) {
    PrintLimitsOf(trials, {.habits = Beginner}, ids);
}
