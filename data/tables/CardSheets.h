#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// How far a card grows and at what price, by grade: the row at position g is for grade g. The highest grade
/// is the number of rows - 1.
struct BreakthroughConsume {
    int cardQuality = 0;
    std::string name;
    int levelLimit = 0;     // highest card level at this grade
    std::vector<int> cost;  // price of the next grade, by current grade, for cards that start at this one
    std::vector<int> LayerlevelLimit;  // levels that each layer adds, beyond the highest grade
    std::vector<int> LayerCost;        // price of the next layer, by layer + 1

    FIELDS(BreakthroughConsume, cardQuality, name, levelLimit, cost, LayerlevelLimit, LayerCost);
};

/// The price of a card's next level.
struct UpgradeConsume {
    int cardLevel = 0;
    int costGear = 0;
    int costGold = 0;

    FIELDS(UpgradeConsume, cardLevel, costGear, costGold);
};

/// An ability shown on a card. Its id is 4001 + the ability's number.
struct AbilityIcon {
    int id = 0;
    std::string name, name_en, name_ja;
    std::string path;

    FIELDS(AbilityIcon, id, name, name_en, name_ja, path);
};

/// How much one thing adds to the combat power.
struct CECalc {
    int id = 0;
    std::string CE;
    std::string CEdesc;
    int CEUnit = 0;  // combat power for each piece

    FIELDS(CECalc, id, CE, CEdesc, CEUnit);
};

REGISTER_SHEET(BreakthroughConsume);
REGISTER_SHEET(UpgradeConsume);
REGISTER_SHEET(AbilityIcon);
REGISTER_SHEET(CECalc);
