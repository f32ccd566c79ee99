#pragma once

#include "engine/base/Describe.h"

/// The highest levels that are allowed. The server may send other limits under the same names.
struct GameLimitDefine {
    int card_maxLv = 100;
    int role_maxLv = 50;
    int talent_maxLv = 999;
    int key_maxLv = 99;
    int power_maxLv = 9999;
    int goldKey_maxLv = 99;
    int cardKey_maxLv = 99;
    int playerLevel_maxLv = 200;

    bool operator==(const GameLimitDefine&) const = default;

    FIELDS(GameLimitDefine, card_maxLv, role_maxLv, talent_maxLv, key_maxLv, power_maxLv, goldKey_maxLv,
           cardKey_maxLv, playerLevel_maxLv);
};
