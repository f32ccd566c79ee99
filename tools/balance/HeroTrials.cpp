#include "tools/balance/HeroTrials.h"

#include <cstdio>

#include "meta/heroes/roster/Heroes.h"
#include "tools/balance/Trials.h"

namespace {

/// Makes the enemies so strong that much is beaten, and that better tools beat more.
Trial AtTheLimit(Trials& trials, int id) {
    constexpr float Harder = 1.2f;
    return {.id = id, .odds = {.health = Harder * trials.FindHealthBeaten({.id = id}), .isEndless = true}};
}

void PrintPercent(float share) {
    std::printf(" %.0f |", 100.0 * static_cast<double>(share));
    std::fflush(stdout);
}

}  // namespace

void PrintHeroes(Trials& trials, const std::vector<int>& ids) {
    std::puts(
        "| level | Mercenary | Professor | Hunter | Fix-it | Doll | Agent | Hamster | Reindeer |\n"
        "|---|---|---|---|---|---|---|---|---|");
    std::vector<float> sums(Heroes::Count);
    for (const int id : ids) {
        Trial trial = AtTheLimit(trials, id);
        std::printf("| %d |", id);
        for (int hero = 0; hero < Heroes::Count; ++hero) {
            trial.hero = static_cast<RoleType>(hero);
            const float beaten = trials.MeanBeaten(trial);
            sums[static_cast<std::size_t>(hero)] += beaten;
            PrintPercent(beaten);
        }
        std::puts("");
    }
    std::printf("| all |");
    for (const float sum : sums)
        PrintPercent(sum / static_cast<float>(ids.size()));
    std::puts("");
}

void PrintItems(Trials& trials, const std::vector<int>& ids) {
    std::puts(
        "| level | trap | percent beaten with the player's cards | with the trap | and its item |\n"
        "|---|---|---|---|---|");
    for (const int id : ids) {
        Trial trial = AtTheLimit(trials, id);
        const float usual = trials.MeanBeaten(trial);
        for (int kind = 0; kind < TrapTypeCount; ++kind) {
            trial.brought = trial.favourite = static_cast<TrapType>(kind);
            std::printf("| %d | %s |", id, std::string(NameOf(*trial.brought)).c_str());
            PrintPercent(usual);
            for (const bool isEquipped : {false, true}) {
                trial.isEquipped = isEquipped;
                PrintPercent(trials.MeanBeaten(trial));
            }
            std::puts("");
        }
    }
}
