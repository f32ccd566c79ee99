#include <cstdio>
#include <fstream>
#include <optional>
#include <span>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Registration.h"
#include "tools/balance/EndlessTrials.h"
#include "tools/balance/HeroTrials.h"
#include "tools/balance/LevelTrials.h"
#include "tools/balance/Life.h"
#include "tools/balance/PlayerTrials.h"
#include "tools/balance/TrapTrials.h"
#include "tools/balance/Trials.h"
#include "tools/balance/Videos.h"

namespace {

constexpr const char* Usage = R"(play_levels life|videos SAVES [DAYS] [SEED]
    A player lives that long from a new save, without videos or with all of them. Prints a diary, and keeps
    the saves in the file.
    Fails when the player is stuck, gains nothing on a day, or is late for a chapter, a trap or a hero.
play_levels players|tricks|ways|limits|beginners|buys|traits|loners SAVES BATTLES LEVEL...
play_levels ideas|cards|bosses|heroes|items SAVES BATTLES LEVEL...
play_levels runs SAVES BATTLES CHALLENGE...
play_levels pairs SAVES BATTLES PART/PARTS LEVEL...
    Experiments with those saves. A level is an id, or FIRST-LAST. Several processes can share the pairs.
    Fail when a battle doesn't end.
)";

using Saves = std::map<int, std::string>;

bool Live(const std::string& file, int days, int seed) {
    GameRandom().Seed(static_cast<std::uint64_t>(seed));
    Life life;
    for (int day = 0; day < days; ++day) {
        life.LiveADay();
        std::ofstream out(file);
        for (const auto& [id, save] : life.saves)
            out << id << ' ' << save << '\n';
    }
    return life.Judge();
}

Saves ReadSaves(const std::string& file) {
    Saves saves;
    std::ifstream in(file);
    for (int id = 0; in >> id;)
        std::getline(in, saves[id]);
    if (saves.empty()) throw std::runtime_error("there are no saves in " + file + "; `life` makes them");
    return saves;
}

std::vector<int> ReadLevels(std::span<const std::string> words) {
    std::vector<int> ids;
    for (const std::string& word : words) {
        const int last = std::stoi(word.substr(word.find('-') + 1));
        for (int id = std::stoi(word); id <= last; ++id)
            ids.push_back(id);
    }
    return ids;
}

/// Carries out the command and returns the exit code; nullopt for an unknown command.
std::optional<int> Obey(const std::vector<std::string>& words) {
    if (words.empty()) return std::nullopt;
    const auto numberOr = [&](std::size_t place, int usual) {
        return place < words.size() ? std::stoi(words[place]) : usual;
    };
    Videos::areWatched = words.front() == "videos";
    if (words.size() >= 2 && (words[0] == "life" || Videos::areWatched))
        return Live(words[1], numberOr(2, Diary::DaysToOwnAll), numberOr(3, 1)) ? 0 : 1;
    const std::map<std::string, void (*)(Trials&, const std::vector<int>&)> experiments = {
        {"players", PrintPlayers},
        {"tricks", PrintTricks},
        {"ways", PrintWays},
        {"limits", PrintLimits},
        {"beginners", PrintBeginnersLimits},
        {"buys", PrintBestBuys},
        {"traits", PrintTraits},
        {"loners", PrintLoners},
        {"ideas", PrintIdeas},
        {"cards", PrintCards},
        {"bosses", PrintBosses},
        {"heroes", PrintHeroes},
        {"items", PrintItems},
        {"runs", PrintRuns}};
    const bool isOfPairs = words.size() >= 5 && words[0] == "pairs";
    if (!isOfPairs && (words.size() < 4 || !experiments.contains(words[0]))) return std::nullopt;
    Trials trials(ReadSaves(words[1]), std::stoi(words[2]));
    if (isOfPairs) {
        const std::string& part = words[3];
        PrintPairs(trials, ReadLevels(std::span(words).subspan(4)), std::stoi(part),
                   std::stoi(part.substr(part.find('/') + 1)));
    } else {
        experiments.at(words[0])(trials, ReadLevels(std::span(words).subspan(3)));
    }
    return trials.HasEveryBattleEnded() ? 0 : 1;
}

}  // namespace

int main(int count, char** words) {
    RegisterTypes();
    SetLogLevel(LogLevel::Error);
    try {
        if (const auto exitCode = Obey({words + 1, words + count})) return *exitCode;
        std::fputs(Usage, stderr);
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
    }
    return 2;
}
