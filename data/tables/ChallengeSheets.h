#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A difficulty of the endless challenge; its id is the number that the player selects.
struct ChallengeModeSheet {
    int id = 0;
    int difficulty = 0;
    float df = 0.0f;
    std::string map;
    std::string monster;     // the waves
    int cost = 0;            // gold
    float dfBonus = 0.0f;    // difficulty gained every fifth wave
    float dfLimit = 0.0f;    // highest difficulty; a great multi-kill raises it there at once
    int multiKillCount = 0;  // how many units make a great multi-kill
    int Chapter = 0;         // chapter whose tiles the map uses
    float EXPBonus = 0.0f;   // gained every fifth wave
    float BSBonus = 0.0f;    // gained every fifth wave

    FIELDS(ChallengeModeSheet, id, difficulty, df, map, monster, cost, dfBonus, dfLimit, multiKillCount,
           Chapter, EXPBonus, BSBonus);
};

/// A buff offered during a run. `func` names the value that it changes.
struct ChallengeBuff {
    int id = 0;
    std::string name;
    std::string path;  // icon
    std::string name_en;
    std::string name_ja;
    int descType = 0;  // how the text shows "[arg1]": 1 as a percentage, 2 as a number
    std::string desc, desc_en, desc_ja;
    std::string func;  // a field of the mode buffs
    int type = 0;
    int quality = 0;  // from 1
    int weight = 0;   // chance
    std::string arg1desc;
    float arg1 = 0.0f;  // is added to the field that `func` names
    std::string arg2desc;
    float arg2 = 0.0f;

    FIELDS(ChallengeBuff, id, name, path, name_en, name_ja, descType, desc, desc_en, desc_ja, func, type,
           quality, weight, arg1desc, arg1, arg2desc, arg2);
};

/// A map piece by which the battlefield grows.
struct MapCellSheet {
    int id = 0;
    std::string name, name_en, name_ja;
    int Card = 0;  // rarity
    std::string CardFile;
    int CardID = 0;
    int weight = 0;  // chance

    FIELDS(MapCellSheet, id, name, name_en, name_ja, Card, CardFile, CardID, weight);
};

/// What the wishing pool offers; the row at position g is for card grade g.
struct WishingPool {
    int id = 0;
    std::string name;
    int grade = 0;                   // card grade; below 0: a card that the player lacks
    int existWeight = 0;             // chance
    int inexistenceWeight = 0;       // chance of this grade for a card that the player lacks
    std::vector<int> existRC;        // {least, most} copies of an owned card
    std::vector<int> inexistenceRC;  // {least, most} copies of another card
    float recycleRatio = 0.0f;
    // level of a card that the player lacks, as a share of their average level
    float inexistenceCardLvRatio = 0.0f;
    int finallyLevel = 0;  // its level when the player has no card of that grade

    FIELDS(WishingPool, id, name, grade, existWeight, inexistenceWeight, existRC, inexistenceRC, recycleRatio,
           inexistenceCardLvRatio, finallyLevel);
};

/// The chest of a run; the row at position n is for chest level n + 1.
struct TrialChest {
    int id = 0;
    std::string chestName, chestName_en, chestName_ja;
    int quality = 0;       // from 1
    std::string itemPath;  // skin of the chest
    int EXP = 0;           // points needed on top of those for the chest before
    int ChallengeCoin = 0;
    float reward1 = 0.0f;  // `RewardSheet` ids; 1 or less: none
    float reward2 = 0.0f;
    float reward3 = 0.0f;
    float reward4 = 0.0f;

    FIELDS(TrialChest, id, chestName, chestName_en, chestName_ja, quality, itemPath, EXP, ChallengeCoin,
           reward1, reward2, reward3, reward4);
};

/// An item that is paid with challenge coins.
struct ChallengeShop {
    int id = 0;
    std::string name;
    std::string itemName, itemName_en;
    std::string dec;
    float costCount = 0.0f;       // challenge coins
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    int maxExchange = 0;  // how often it can be bought in a period
    int refreshType = 0;  // 1 daily, 2 weekly, 999 never again

    FIELDS(ChallengeShop, id, name, itemName, itemName_en, dec, costCount, rdTypeList, rdValueKey,
           rdValueList, maxExchange, refreshType);
};

REGISTER_SHEET(ChallengeModeSheet);
REGISTER_SHEET(ChallengeBuff);
REGISTER_SHEET(MapCellSheet);
REGISTER_SHEET(WishingPool);
REGISTER_SHEET(TrialChest);
REGISTER_SHEET(ChallengeShop);
