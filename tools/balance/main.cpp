#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Registration.h"
#include "tools/balance/Playthrough.h"

// Plays the first chapter with three scripted players, several times each, and prints what came of it:
//
//     play_levels [Gold | Card | Challenge] [first level] [last level] [battles]

namespace {

struct PlayerKind {
    const char* name;
    std::function<std::unique_ptr<ScriptedPlayer>(std::uint64_t seed)> make;
};

const std::vector<PlayerKind> Kinds = {
    {"nothing", [](std::uint64_t) { return std::make_unique<IdlePlayer>(); }},
    {"random", [](std::uint64_t seed) { return std::make_unique<RandomPlayer>(seed); }},
    {"sensible", [](std::uint64_t) { return std::make_unique<SensiblePlayer>(); }},
};

void PrintRow(int level, const PlayerKind& kind, const std::vector<Outcome>& outcomes) {
    int wins = 0;
    std::string hearts;
    std::string stars;
    double minutes = 0.0;
    double processor = 0.0;
    for (const Outcome& outcome : outcomes) {
        wins += outcome.isWin;
        hearts += (hearts.empty() ? "" : " ") + std::to_string(outcome.hearts);
        stars += (stars.empty() ? "" : " ") + std::to_string(outcome.stars);
        minutes += outcome.minutes / static_cast<double>(outcomes.size());
        processor = std::max(processor, outcome.processorSeconds);
    }
    const Outcome& last = outcomes.back();
    std::printf("| %d | %s | %d/%zu | %s | %s | %d/%d | %lld | %.1f | %.1f |\n", level, kind.name, wins,
                outcomes.size(), hearts.c_str(), stars.c_str(), last.wavesBegun, last.waves,
                static_cast<long long>(last.prize), minutes, processor);
    std::fflush(stdout);
}

int NumberOr(int count, char** words, int place, int standard) {
    return place < count ? std::atoi(words[place]) : standard;
}

}  // namespace

int main(int count, char** words) {
    const auto named =
        std::ranges::find(EnumNames<GameMode>, count > 1 ? words[1] : "", &EnumName<GameMode>::name);
    const bool isNamed = named != EnumNames<GameMode>.end();
    const GameMode mode = isNamed ? named->value : GameMode::Mission;
    count -= isNamed;
    words += isNamed;
    RegisterTypes();
    SetLogLevel(LogLevel::Error);
    const int first = NumberOr(count, words, 1, 1);
    const int last = NumberOr(count, words, 2, isNamed ? first : 10);
    const int battles = NumberOr(count, words, 3, 3);
    std::puts("| level | player | won | hearts left | stars | waves | prize | minutes | processor s |");
    std::puts("|---|---|---|---|---|---|---|---|---|");
    for (int level = first; level <= last; ++level) {
        for (const PlayerKind& kind : Kinds) {
            std::vector<Outcome> outcomes;
            for (int seed = 1; seed <= battles; ++seed) {
                const auto player = kind.make(static_cast<std::uint64_t>(seed));
                outcomes.push_back(PlayLevel(mode, level, *player, static_cast<std::uint64_t>(seed)));
            }
            PrintRow(level, kind, outcomes);
        }
    }
    return 0;
}
