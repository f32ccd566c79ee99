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
    float arg1 = 0.0f;  // arg1 to arg3: told by the equipment's class
    std::string arg2desc, arg2desc_en, arg2desc_ja;
    float arg2 = 0.0f;
    std::string arg3desc, arg3desc_en, arg3desc_ja;
    float arg3 = 0.0f;
};

template <class Visitor>
void Describe(Visitor& visitor, Equipment& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("name_en", row.name_en);
    visitor("name_ja", row.name_ja);
    visitor("desc", row.desc);
    visitor("desc_en", row.desc_en);
    visitor("desc_ja", row.desc_ja);
    visitor("area", row.area);
    visitor("DestationTrap", row.DestationTrap);
    visitor("minQuality", row.minQuality);
    visitor("weight", row.weight);
    visitor("isChest", row.isChest);
    visitor("basicType", row.basicType);
    visitor("basicArg1", row.basicArg1);
    visitor("basicArg2", row.basicArg2);
    visitor("basicArg3", row.basicArg3);
    visitor("basicArg4", row.basicArg4);
    visitor("basicArg5", row.basicArg5);
    visitor("basicBonus1", row.basicBonus1);
    visitor("basicBonus2", row.basicBonus2);
    visitor("basicBonus3", row.basicBonus3);
    visitor("basicBonus4", row.basicBonus4);
    visitor("basicBonus5", row.basicBonus5);
    visitor("arg1desc", row.arg1desc);
    visitor("arg1desc_en", row.arg1desc_en);
    visitor("arg1desc_ja", row.arg1desc_ja);
    visitor("arg1", row.arg1);
    visitor("arg2desc", row.arg2desc);
    visitor("arg2desc_en", row.arg2desc_en);
    visitor("arg2desc_ja", row.arg2desc_ja);
    visitor("arg2", row.arg2);
    visitor("arg3desc", row.arg3desc);
    visitor("arg3desc_en", row.arg3desc_en);
    visitor("arg3desc_ja", row.arg3desc_ja);
    visitor("arg3", row.arg3);
}

/// The price of an item's next level.
struct EquipmentConsume {
    int cardLevel = 0;
    int levelupGoldCost_green = 0;  // gold
    int levelupCardCost_green = 0;  // blueprints
};

template <class Visitor>
void Describe(Visitor& visitor, EquipmentConsume& row) {
    visitor("cardLevel", row.cardLevel);
    visitor("levelupGoldCost_green", row.levelupGoldCost_green);
    visitor("levelupCardCost_green", row.levelupCardCost_green);
}

/// What merging an item asks for. Found by `curQuality` = star + quality x 10 + 1.
struct Compose {
    int id = 0;
    int curQuality = 0;
    std::string name;
    int area = 0;        // which kind of merging, 1 to 5
    int minQuality = 0;  // compared with the materials
};

template <class Visitor>
void Describe(Visitor& visitor, Compose& row) {
    visitor("id", row.id);
    visitor("curQuality", row.curQuality);
    visitor("name", row.name);
    visitor("area", row.area);
    visitor("minQuality", row.minQuality);
}

REGISTER_SHEET(Equipment);
REGISTER_SHEET(EquipmentConsume);
REGISTER_SHEET(Compose);
