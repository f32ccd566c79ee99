#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A level of the campaign. Its id is 10900 + 100 x chapter number + level number.
struct Levels {
    int id = 0;
    int num = 0;              // number within the chapter
    int LevelDifficulty = 0;  // 1 normal, 2 hard, 3 nightmare
    float df = 0.0f;          // difficulty; unit health and attack grow with it
    int Chapter = 0;          // `Chapter` id
    std::string MapFile;
    std::string MonsterFile;            // the waves
    float FightValueAdditional = 0.0f;  // factor of the recommended combat power
    int Need = 0;                       // level that must be won first, -1 for none
    int PhysicalExertion = 0;
    int InitialCoins = 0;  // blood stones at the start
    int star1 = 0;         // `LevelVictoryConditions` ids
    int star2 = 0;
    int star3 = 0;
    std::string ClearanceRewards1;  // first win: gold, a number as text
    std::string ClearanceRewards2;  // first win: "kind, key, amount" of one reward, or nothing
    int firstRewards3 = 0;          // first win: `RewardSheet` id
    int ThreeStarRewards1 = 0;      // all three stars: gems
    int ThreeStarRewards = 0;       // all three stars: `RewardSheet` id
    int victoryReward = 0;          // later wins: gold
    std::string victoryReward2;     // every win: "kind, key, amount" of one reward, or nothing
    int FailureReward = 0;          // gold for a lost battle
    int Accountlevellimit = 0;
    int rageLimit = 0;             // highest rage of the waves, 0 for no limit
    std::vector<int> trialTrap;    // traps lent to players who lack them, at most two; 0 for none
    std::vector<int> trapQuality;  // their grades
    std::vector<int> trapLevel;    // their levels

    FIELDS(Levels, id, num, LevelDifficulty, df, Chapter, MapFile, MonsterFile, FightValueAdditional, Need,
           PhysicalExertion, InitialCoins, star1, star2, star3, ClearanceRewards1, ClearanceRewards2,
           firstRewards3, ThreeStarRewards1, ThreeStarRewards, victoryReward, victoryReward2, FailureReward,
           Accountlevellimit, rageLimit, trialTrap, trapQuality, trapLevel);
};

/// A level of the card dungeon. Here and in the gold dungeon `ThreeStarRewards` is a `ShopSheet` id.
struct CardModeLevels : Levels {
    int ex_swapReward = 0;  // `RewardSheet` id, for a raid without a battle
    int ex_trapLevel = 0;
    float ex_rewardMultiplier = 0.0f;
    int ex_BossReward = 0;      // `RewardSheet` id
    int ex_stepbloodstone = 0;  // blood stones after each step

    DERIVED_FIELDS(CardModeLevels, Levels, ex_swapReward, ex_trapLevel, ex_rewardMultiplier, ex_BossReward,
                   ex_stepbloodstone);
};

/// A level of the gold dungeon.
struct GoldModeLevels : Levels {
    int ex_swapReward = 0;  // gold for a raid without a battle
    int ex_rewardLimited = 0;
    float ex_rewardMultiplier = 0.0f;  // factor of the gold earned

    DERIVED_FIELDS(GoldModeLevels, Levels, ex_swapReward, ex_rewardLimited, ex_rewardMultiplier);
};

/// A level of the tutorial; the first row is the first battle of all.
struct GuideLevels : Levels {};

template <class Visitor>
void Describe(Visitor& visitor, GuideLevels& row) {
    Describe(visitor, static_cast<Levels&>(row));
}

/// What the player must do for one of a level's three stars.
struct LevelVictoryConditions {
    int id = 0;
    std::string desc, desc_en, desc_ja;
    int type = 0;  // 1 given by the id, 2 share of hearts left, 3 multi-kill, 4 traps taken along, 5 seconds
    int MinHP = 0;
    float param1 = 0.0f;  // the threshold
    std::string param1Description;

    FIELDS(LevelVictoryConditions, id, desc, desc_en, desc_ja, type, MinHP, param1, param1Description);
};

/// A chapter of the campaign. The first one has the id 101.
struct Chapter {
    int id = 0;
    int num = 0;
    int wall = 0;   // number of the tile set, from 1; also chooses the background
    int floor = 0;  // tile set, from 1
    int lava = 0;   // number of the tile set, from 1; also chooses the water
    std::string name, name_en, name_ja;
    int levelMax = 0;

    FIELDS(Chapter, id, num, wall, floor, lava, name, name_en, name_ja, levelMax);
};

REGISTER_SHEET(Levels);
REGISTER_SHEET(CardModeLevels);
REGISTER_SHEET(GoldModeLevels);
REGISTER_SHEET(GuideLevels);
REGISTER_SHEET(LevelVictoryConditions);
REGISTER_SHEET(Chapter);
