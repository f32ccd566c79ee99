#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A trap card. Its id is 5001 + `TrapType`; lists hold one value a card grade.
struct TrapSheet {
    int id = 0;
    std::string trapName, trapName_en, trapName_ja;
    std::string path;  // video shown with the card
    std::string trapDescription, trapDescription_en, trapDescription_ja;
    int unlock = 0;                // 1 campaign, 2 chests, 3 battle pass, 4 special
    std::vector<int> unlockParam;  // for 1: {chapter number, level number}
    int cardQuality = 0;           // the grade that a new card starts with
    int breakthroughCount = 0;
    int attackRangeType = 0;
    float attackRangeLength = 0.0f;   // tiles
    float attackRangeWidth = 0.0f;    // tiles
    float attackDelay = 0.0f;         // seconds between trigger and hit
    int attackRoleType = 0;           // `TrapUsableRange`
    int attackType = 0;               // `AttackType`
    int buildType = 0;                // `BuildType`
    std::vector<int> gold;            // price in blood stones
    std::vector<int> chanllengeGold;  // the same in the endless challenge
    std::vector<float> attack;
    std::vector<float> cooldown;  // seconds
    std::vector<float> force;     // knock-back
    std::vector<float> param1;    // param1 to param3: told by the trap's class
    std::string param1Description;
    std::vector<float> param2;
    std::string param2Description;
    std::vector<float> param3;
    std::string param3Description;
};

template <class Visitor>
void Describe(Visitor& visitor, TrapSheet& row) {
    visitor("id", row.id);
    visitor("trapName", row.trapName);
    visitor("trapName_en", row.trapName_en);
    visitor("trapName_ja", row.trapName_ja);
    visitor("path", row.path);
    visitor("trapDescription", row.trapDescription);
    visitor("trapDescription_en", row.trapDescription_en);
    visitor("trapDescription_ja", row.trapDescription_ja);
    visitor("unlock", row.unlock);
    visitor("unlockParam", row.unlockParam);
    visitor("cardQuality", row.cardQuality);
    visitor("breakthroughCount", row.breakthroughCount);
    visitor("attackRangeType", row.attackRangeType);
    visitor("attackRangeLength", row.attackRangeLength);
    visitor("attackRangeWidth", row.attackRangeWidth);
    visitor("attackDelay", row.attackDelay);
    visitor("attackRoleType", row.attackRoleType);
    visitor("attackType", row.attackType);
    visitor("buildType", row.buildType);
    visitor("gold", row.gold);
    visitor("chanllengeGold", row.chanllengeGold);
    visitor("attack", row.attack);
    visitor("cooldown", row.cooldown);
    visitor("force", row.force);
    visitor("param1", row.param1);
    visitor("param1Description", row.param1Description);
    visitor("param2", row.param2);
    visitor("param2Description", row.param2Description);
    visitor("param3", row.param3);
    visitor("param3Description", row.param3Description);
}

/// What a trap gains with each level of its card. Same id as the trap; lists hold one value a card grade.
struct TrapUpgradeSheet {
    int id = 0;
    std::string trapName, trapName_en;
    std::string trapDescription;
    std::vector<int> reduceGold;     // price falls by this a level
    std::vector<float> attackBonus;  // share a level
    std::vector<float> reloadBonus;  // share a level
    std::vector<float> forceBonus;   // share a level
    std::vector<float> param1;       // param1 and param2: told by the trap's class
    std::string param1Description;
    std::vector<float> param2;
    std::string param2Description;
};

template <class Visitor>
void Describe(Visitor& visitor, TrapUpgradeSheet& row) {
    visitor("id", row.id);
    visitor("trapName", row.trapName);
    visitor("trapName_en", row.trapName_en);
    visitor("trapDescription", row.trapDescription);
    visitor("reduceGold", row.reduceGold);
    visitor("attackBonus", row.attackBonus);
    visitor("reloadBonus", row.reloadBonus);
    visitor("forceBonus", row.forceBonus);
    visitor("param1", row.param1);
    visitor("param1Description", row.param1Description);
    visitor("param2", row.param2);
    visitor("param2Description", row.param2Description);
}

/// A trait that a standing trap can learn: four tiers with two to choose from.
/// Its id is 6000 + 8 x `TrapType` + 2 x (tier - 1) + choice.
struct TrapCharacter {
    int id = 0;
    std::string characterName, characterName_en, characterName_ja;
    std::string path;  // icon
    int trapId = 0;    // whose trait it is
    std::string trapName;
    int characterRank = 0;    // tier, 1 to 4
    int characterNumber = 0;  // choice within the tier, 1 or 2
    int characterCost = 0;    // blood stones
    std::string characterDescribe, characterDescribe_en, characterDescribe_ja;
    int isReuse = 0;
    float attackUp = 0.0f;  // share
    float maxAttackUp = 0.0f;
    float forceUP = 0.0f;   // share or factor, as the trap takes it
    float reloadUP = 0.0f;  // share
    int goldBonus = 0;      // blood stones a kill
    int withBuff = 0;       // `StateSheet` id
    int ExplosionAffectedUnits = 0;
    float param1 = 0.0f;  // param1 to param3: told by the trap's class
    std::string param1Description;
    float param2 = 0.0f;
    std::string param2Description;
    float param3 = 0.0f;
    std::string param3Description;
};

template <class Visitor>
void Describe(Visitor& visitor, TrapCharacter& row) {
    visitor("id", row.id);
    visitor("characterName", row.characterName);
    visitor("characterName_en", row.characterName_en);
    visitor("characterName_ja", row.characterName_ja);
    visitor("path", row.path);
    visitor("trapId", row.trapId);
    visitor("trapName", row.trapName);
    visitor("characterRank", row.characterRank);
    visitor("characterNumber", row.characterNumber);
    visitor("characterCost", row.characterCost);
    visitor("characterDescribe", row.characterDescribe);
    visitor("characterDescribe_en", row.characterDescribe_en);
    visitor("characterDescribe_ja", row.characterDescribe_ja);
    visitor("isReuse", row.isReuse);
    visitor("attackUp", row.attackUp);
    visitor("maxAttackUp", row.maxAttackUp);
    visitor("forceUP", row.forceUP);
    visitor("reloadUP", row.reloadUP);
    visitor("goldBonus", row.goldBonus);
    visitor("withBuff", row.withBuff);
    visitor("ExplosionAffectedUnits", row.ExplosionAffectedUnits);
    visitor("param1", row.param1);
    visitor("param1Description", row.param1Description);
    visitor("param2", row.param2);
    visitor("param2Description", row.param2Description);
    visitor("param3", row.param3);
    visitor("param3Description", row.param3Description);
}

/// Growth by card grade. Nothing reads it yet.
struct TrapBreakthroughSheet {
    int id = 0;
    std::string trapName, trapName_en;
    std::string trapDescription;
    std::vector<int> reduceGold;
    std::vector<float> attackBonus;
    std::vector<float> reloadBonus;
    std::vector<float> forceBonus;
    std::vector<float> param1;
    std::string param1Description;
    std::vector<float> param2;
    std::string param2Description;
};

template <class Visitor>
void Describe(Visitor& visitor, TrapBreakthroughSheet& row) {
    visitor("id", row.id);
    visitor("trapName", row.trapName);
    visitor("trapName_en", row.trapName_en);
    visitor("trapDescription", row.trapDescription);
    visitor("reduceGold", row.reduceGold);
    visitor("attackBonus", row.attackBonus);
    visitor("reloadBonus", row.reloadBonus);
    visitor("forceBonus", row.forceBonus);
    visitor("param1", row.param1);
    visitor("param1Description", row.param1Description);
    visitor("param2", row.param2);
    visitor("param2Description", row.param2Description);
}

REGISTER_SHEET(TrapSheet);
REGISTER_SHEET(TrapUpgradeSheet);
REGISTER_SHEET(TrapCharacter);
REGISTER_SHEET(TrapBreakthroughSheet);
