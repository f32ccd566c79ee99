#pragma once

/// How far levels may grow. The server may send other limits under the same names.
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
};

template <class Visitor>
void Describe(Visitor& visitor, GameLimitDefine& limits) {
    visitor("card_maxLv", limits.card_maxLv);
    visitor("role_maxLv", limits.role_maxLv);
    visitor("talent_maxLv", limits.talent_maxLv);
    visitor("key_maxLv", limits.key_maxLv);
    visitor("power_maxLv", limits.power_maxLv);
    visitor("goldKey_maxLv", limits.goldKey_maxLv);
    visitor("cardKey_maxLv", limits.cardKey_maxLv);
    visitor("playerLevel_maxLv", limits.playerLevel_maxLv);
}
