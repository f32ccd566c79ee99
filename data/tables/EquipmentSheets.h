#pragma once

#include <string>

#include "data/tables/Sheet.h"

/// An item that a trap wears. Its id is 17001 + its number; values by quality run from gray to golden.
struct Equipment {
    int id = 0;
    std::string name, name_en, name_ja;
    std::string desc, desc_en, desc_ja;
    int area = 0;            // where it is worn
    int DestationTrap = 0;   // `TrapSheet` id of the trap that it is made for
    int minQuality = 0;      // `QualityState` of a new item
    int weight = 0;          // chance in chests
    int isChest = 0;         // 1: comes from chests
    int basicType = 0;       // 1 attack, 2 cool-down
    float basicArg1 = 0.0f;  // at level 1, by quality
    float basicArg2 = 0.0f;
    float basicArg3 = 0.0f;
    float basicArg4 = 0.0f;
    float basicArg5 = 0.0f;
    float basicBonus1 = 0.0f;  // more for each further level
    float basicBonus2 = 0.0f;
    float basicBonus3 = 0.0f;
    float basicBonus4 = 0.0f;
    float basicBonus5 = 0.0f;
    std::string arg1desc, arg1desc_en, arg1desc_ja;
    float arg1 = 0.0f;  // what arg1 to arg3 mean is up to the equipment's class
    std::string arg2desc, arg2desc_en, arg2desc_ja;
    float arg2 = 0.0f;
    std::string arg3desc, arg3desc_en, arg3desc_ja;
    float arg3 = 0.0f;

    FIELDS(Equipment, id, name, name_en, name_ja, desc, desc_en, desc_ja, area, DestationTrap, minQuality,
           weight, isChest, basicType, basicArg1, basicArg2, basicArg3, basicArg4, basicArg5, basicBonus1,
           basicBonus2, basicBonus3, basicBonus4, basicBonus5, arg1desc, arg1desc_en, arg1desc_ja, arg1,
           arg2desc, arg2desc_en, arg2desc_ja, arg2, arg3desc, arg3desc_en, arg3desc_ja, arg3);
};

/// The price of an item's next level.
struct EquipmentConsume {
    int cardLevel = 0;
    int levelupGoldCost_green = 0;  // gold
    int levelupCardCost_green = 0;  // blueprints

    FIELDS(EquipmentConsume, cardLevel, levelupGoldCost_green, levelupCardCost_green);
};

/// What merging an item needs. `curQuality` is star + quality x 10 + 1 of that item.
struct Compose {
    int id = 0;
    int curQuality = 0;
    std::string name;
    int area = 0;        // which kind of merging, 1 to 5
    int minQuality = 0;  // how many other items are merged into it

    FIELDS(Compose, id, curQuality, name, area, minQuality);
};

REGISTER_SHEET(Equipment);
REGISTER_SHEET(EquipmentConsume);
REGISTER_SHEET(Compose);
