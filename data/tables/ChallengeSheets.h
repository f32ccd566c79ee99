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
    float dfLimit = 0.0f;    // its limit; a great multi-kill leads there at once
    int multiKillCount = 0;  // how many units make a great multi-kill
    int Chapter = 0;         // whose tiles the map uses
    float EXPBonus = 0.0f;   // gained every fifth wave
    float BSBonus = 0.0f;    // gained every fifth wave
};

template <class Visitor>
void Describe(Visitor& visitor, ChallengeModeSheet& row) {
    visitor("id", row.id);
    visitor("difficulty", row.difficulty);
    visitor("df", row.df);
    visitor("map", row.map);
    visitor("monster", row.monster);
    visitor("cost", row.cost);
    visitor("dfBonus", row.dfBonus);
    visitor("dfLimit", row.dfLimit);
    visitor("multiKillCount", row.multiKillCount);
    visitor("Chapter", row.Chapter);
    visitor("EXPBonus", row.EXPBonus);
    visitor("BSBonus", row.BSBonus);
}

/// A buff offered during a run. `func` names the value that it changes.
struct ChallengeBuff {
    int id = 0;
    std::string name;
    std::string path;  // icon
    std::string name_en;
    std::string name_ja;
    int descType = 0;  // "[arg1]" in the text is 1 a percentage, 2 a number
    std::string desc, desc_en, desc_ja;
    std::string func;  // a field of the mode buffs
    int type = 0;
    int quality = 0;  // from 1
    int weight = 0;   // chance
    std::string arg1desc;
    float arg1 = 0.0f;  // is added to that field
    std::string arg2desc;
    float arg2 = 0.0f;
};

template <class Visitor>
void Describe(Visitor& visitor, ChallengeBuff& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("path", row.path);
    visitor("name_en", row.name_en);
    visitor("name_ja", row.name_ja);
    visitor("descType", row.descType);
    visitor("desc", row.desc);
    visitor("desc_en", row.desc_en);
    visitor("desc_ja", row.desc_ja);
    visitor("func", row.func);
    visitor("type", row.type);
    visitor("quality", row.quality);
    visitor("weight", row.weight);
    visitor("arg1desc", row.arg1desc);
    visitor("arg1", row.arg1);
    visitor("arg2desc", row.arg2desc);
    visitor("arg2", row.arg2);
}

/// A map piece by which the battlefield grows.
struct MapCellSheet {
    int id = 0;
    std::string name;
    int Card = 0;  // rarity
    std::string CardFile;
    int CardID = 0;
    int weight = 0;  // chance
};

template <class Visitor>
void Describe(Visitor& visitor, MapCellSheet& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("Card", row.Card);
    visitor("CardFile", row.CardFile);
    visitor("CardID", row.CardID);
    visitor("weight", row.weight);
}

/// What the wishing pool offers; the row at position g serves card grade g.
struct WishingPool {
    int id = 0;
    std::string name;
    int grade = 0;                   // card grade; below 0: a card that the player lacks
    int existWeight = 0;             // chance
    int inexistenceWeight = 0;       // chance of this grade for a card that the player lacks
    std::vector<int> existRC;        // {least, most} copies of an owned card
    std::vector<int> inexistenceRC;  // {least, most} copies of another card
    float recycleRatio = 0.0f;
    // level of a card that the player lacks, as a share of his average
    float inexistenceCardLvRatio = 0.0f;
    int finallyLevel = 0;  // its level when he has none of that grade
};

template <class Visitor>
void Describe(Visitor& visitor, WishingPool& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("grade", row.grade);
    visitor("existWeight", row.existWeight);
    visitor("inexistenceWeight", row.inexistenceWeight);
    visitor("existRC", row.existRC);
    visitor("inexistenceRC", row.inexistenceRC);
    visitor("recycleRatio", row.recycleRatio);
    visitor("inexistenceCardLvRatio", row.inexistenceCardLvRatio);
    visitor("finallyLevel", row.finallyLevel);
}

/// The chest of a run; the row at position n serves chest level n + 1.
struct TrialChest {
    int id = 0;
    std::string chestName;
    int quality = 0;
    std::string itemPath;  // skin of the chest
    int EXP = 0;           // experience that fills it
    int ChallengeCoin = 0;
    float reward1 = 0.0f;  // `RewardSheet` ids; 1 or less for none
    float reward2 = 0.0f;
    float reward3 = 0.0f;
    float reward4 = 0.0f;
};

template <class Visitor>
void Describe(Visitor& visitor, TrialChest& row) {
    visitor("id", row.id);
    visitor("chestName", row.chestName);
    visitor("quality", row.quality);
    visitor("itemPath", row.itemPath);
    visitor("EXP", row.EXP);
    visitor("ChallengeCoin", row.ChallengeCoin);
    visitor("reward1", row.reward1);
    visitor("reward2", row.reward2);
    visitor("reward3", row.reward3);
    visitor("reward4", row.reward4);
}

/// An item for challenge coins.
struct ChallengeShop {
    int id = 0;
    std::string name;
    std::string itemName, itemName_en;
    std::string dec;
    float costCount = 0.0f;       // challenge coins
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    int maxExchange = 0;  // how often in a period
    int refreshType = 0;  // 1 daily, 2 weekly, 999 never again
};

template <class Visitor>
void Describe(Visitor& visitor, ChallengeShop& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("itemName", row.itemName);
    visitor("itemName_en", row.itemName_en);
    visitor("dec", row.dec);
    visitor("costCount", row.costCount);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
    visitor("maxExchange", row.maxExchange);
    visitor("refreshType", row.refreshType);
}

REGISTER_SHEET(ChallengeModeSheet);
REGISTER_SHEET(ChallengeBuff);
REGISTER_SHEET(MapCellSheet);
REGISTER_SHEET(WishingPool);
REGISTER_SHEET(TrialChest);
REGISTER_SHEET(ChallengeShop);
