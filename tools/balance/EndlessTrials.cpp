#include "tools/balance/EndlessTrials.h"

#include <algorithm>
#include <cstdio>
#include <limits>
#include <map>
#include <string>

#include "tools/balance/Trials.h"

namespace {

struct Way {
    const char* name;
    Trial trial;
};

/// The means of several runs, and how far apart their scores are.
struct Pay {
    void Add(const Outcome& outcome, int runs) {
        const auto share = 1.0 / runs;
        won += outcome.isWin;
        minutes += share * static_cast<double>(outcome.minutes);
        const auto thousands = static_cast<int>(outcome.score / 1000);
        lowestScore = std::min(lowestScore, thousands);
        highestScore = std::max(highestScore, thousands);
        rewards[ShowRewardType::Gold] -= share * outcome.fee;
        for (const ShowRewardData& reward : outcome.chest)
            rewards[reward.rewardType] += share * reward.rdValue;
    }
    double Take(ShowRewardType type) {
        const auto found = rewards.extract(type);
        return found ? found.mapped() : 0.0;
    }

    int won = 0;
    double minutes = 0.0;
    int lowestScore = std::numeric_limits<int>::max();  // in thousands
    int highestScore = 0;
    std::map<ShowRewardType, double> rewards;
};

}  // namespace

void PrintRuns(Trials& trials, const std::vector<int>& ids) {
    constexpr int EveryWave = 1000;
    const Way ways[] = {{"played", {}},
                        {"only called waves", {.kind = PlayerKind::Rushing}},
                        {"called waves and built", {.habits = {.wavesCalled = EveryWave}}}};
    std::puts(
        "| challenge | | won | minutes | score in thousands | gold less the fee | a minute | coins | other "
        "|\n"
        "|---|---|---|---|---|---|---|---|---|");
    for (const int id : ids) {
        for (const Way& way : ways) {
            Pay pay;
            Trial trial = way.trial;
            trial.id = id;
            for (trial.seed = 1; trial.seed <= trials.battles; ++trial.seed)
                pay.Add(trials.Play(trial), trials.battles);
            const double gold = pay.Take(ShowRewardType::Gold);
            std::printf("| %d | %s | %d/%d | %.1f | %d to %d | %.0f | %.0f | %.0f |", id, way.name, pay.won,
                        trials.battles, pay.minutes, pay.lowestScore, pay.highestScore, gold,
                        gold / pay.minutes, pay.Take(ShowRewardType::ChallengeCoin));
            for (const auto& [type, amount] : pay.rewards)
                std::printf(" %s %.1f", std::string(NameOf(type)).c_str(), amount);
            std::puts(" |");
            std::fflush(stdout);
        }
    }
}
