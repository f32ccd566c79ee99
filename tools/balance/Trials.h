#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "battle/map/format/MapDataStruct.h"
#include "data/GameTypes.h"
#include "tools/balance/FastGame.h"
#include "tools/balance/SensiblePlayer.h"

enum class PlayerKind { Nothing, Random, Sensible, CoinBoxes, Taught, Rushing };

inline constexpr Habits WithoutTraits = {.learnsTraits = false};
/// Builds nothing before the first enemies have come, looks at the field every six seconds, and knows neither
/// traits nor skills nor mazes.
inline constexpr Habits Beginner = {.learnsTraits = false,
                                    .castsSkills = false,
                                    .lengthensWay = false,
                                    .actsMissed = 60,
                                    .actsForEach = 12,
                                    .heedsRoars = false};

/// A battle to play: who fights it, and what is different about it.
struct Trial {
    int id = 0;  // of a level, a dungeon's difficulty or an endless challenge
    int seed = 1;
    PlayerKind kind = PlayerKind::Sensible;
    Odds odds = {};
    std::vector<TrapType> loadout = {};  // instead of the player's own; all as good as the best card
    std::optional<TrapType> favourite = std::nullopt;
    Habits habits = {};
    float cardShare = 1.0f;  // of the cards' levels
    bool isForStars = false;
    std::vector<TrapType> leftAtHome = {};           // of the cards that the player would bring
    std::optional<TrapType> brought = std::nullopt;  // in place of the worst one
    // Whether the trap brought has its purple item, or nothing is worn in that place; else the player's own
    // is.
    std::optional<bool> isEquipped = std::nullopt;
    std::optional<RoleType> hero = std::nullopt;      // who is as far as the player's own
    std::optional<MapDataStruct> map = std::nullopt;  // in place of the level's own
    std::string traits = {};  // which traps of the favourite kind learn for nothing, a digit a tier
};

/// Plays battles for the experiments, which lie beside it by theme. Each uses the save that the simulated
/// player had before first winning that battle, or the last save.
class Trials {
public:
    struct Limit {
        float difficulty = 0.0f;
        int fatalWave = 0;
    };

    Trials(std::map<int, std::string> saves, int battles) : battles(battles), saves(std::move(saves)) {}

    Outcome Play(const Trial& trial);
    /// Opens the battle for somebody who only looks at the field.
    void Visit(const Trial& trial, const std::function<void(const Field&)>& look);
    int CountWins(Trial trial);
    float MeanBeaten(Trial trial);
    /// Finds the highest difficulty at which the player still wins or, when hearts are refilled, still beats
    /// half of the enemies' health.
    Limit FindLimit(Trial trial);
    /// Finds how many times their health enemies can have until the player loses every second battle.
    float FindHealthBeaten(Trial trial);

    /// Returns false once a level's battle has taken far too long, as when enemies have lost their way.
    bool HasEveryBattleEnded() const { return hasEveryBattleEnded; }

    const int battles;  // of each kind, each with another seed

private:
    void Prepare(const Trial& trial) const;

    std::map<int, std::string> saves;
    bool hasEveryBattleEnded = true;
};
