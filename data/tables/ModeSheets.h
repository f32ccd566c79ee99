#pragma once

#include <string>

#include "data/tables/Sheet.h"

/// A buff of the gold and card dungeons. `func` names the value that it changes.
struct ModeBuffSheet {
    int id = 0;
    std::string name;
    std::string path;  // icon
    std::string name_en;
    std::string name_ja;
    std::string desc, desc_en, desc_ja;
    std::string func;    // a field of the mode buffs
    int type = 0;        // 0 ordinary, else special
    int quality = 0;     // from 1
    int weightGold = 0;  // chance in the gold dungeon
    int weightCard = 0;  // chance in the card dungeon
    std::string arg1desc;
    float arg1 = 0.0f;  // is added to the field that `func` names
    std::string arg2desc;
    float arg2 = 0.0f;

    FIELDS(ModeBuffSheet, id, name, path, name_en, name_ja, desc, desc_en, desc_ja, func, type, quality,
           weightGold, weightCard, arg1desc, arg1, arg2desc, arg2);
};

/// A buff that the player gets for watching videos.
struct BlessingBuff {
    int id = 0;
    int type = 0;  // 1 gold, 2 build price, 3 skill cool-down, 4 trap attack, 5 hearts
    int blessingType = 0;
    std::string blessingName;
    int level = 0;  // for types 4 and 5: the player's video level
    int AwardType = 0;
    float reward = 0.0f;        // strength
    int conditionQuantity = 0;  // videos to watch
    int duration = 0;           // minutes

    FIELDS(BlessingBuff, id, type, blessingType, blessingName, level, AwardType, reward, conditionQuantity,
           duration);
};

REGISTER_SHEET(ModeBuffSheet);
REGISTER_SHEET(BlessingBuff);
