#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A trap card. Its id is 5001 + `TrapType`. Lists hold one value for each card grade.
struct TrapSheet {
    int id = 0;
    std::string trapName, trapName_en, trapName_ja;
    std::string path;  // name of the preview that the card shows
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
    std::vector<float> param1;    // what param1 to param3 mean is up to the trap's class
    std::string param1Description;
    std::vector<float> param2;
    std::string param2Description;
    std::vector<float> param3;
    std::string param3Description;

    FIELDS(TrapSheet, id, trapName, trapName_en, trapName_ja, path, trapDescription, trapDescription_en,
           trapDescription_ja, unlock, unlockParam, cardQuality, breakthroughCount, attackRangeType,
           attackRangeLength, attackRangeWidth, attackDelay, attackRoleType, attackType, buildType, gold,
           chanllengeGold, attack, cooldown, force, param1, param1Description, param2, param2Description,
           param3, param3Description);
};

/// What a trap gains with each level of its card. The id is that of the trap. Lists hold one value for each
/// card grade.
struct TrapUpgradeSheet {
    int id = 0;
    std::string trapName, trapName_en;
    std::string trapDescription;
    std::vector<int> reduceGold;     // taken off the price for each level
    std::vector<float> attackBonus;  // share per level
    std::vector<float> reloadBonus;  // share per level
    std::vector<float> forceBonus;   // share per level
    std::vector<float> param1;       // what param1 and param2 mean is up to the trap's class
    std::string param1Description;
    std::vector<float> param2;
    std::string param2Description;

    FIELDS(TrapUpgradeSheet, id, trapName, trapName_en, trapDescription, reduceGold, attackBonus, reloadBonus,
           forceBonus, param1, param1Description, param2, param2Description);
};

/// A trait that a built trap can learn. There are four tiers with two traits to choose from. The id is 6000 +
/// 8 x `TrapType` + 2 x (tier - 1) + choice.
struct TrapCharacter {
    int id = 0;
    std::string characterName, characterName_en, characterName_ja;
    std::string path;  // icon
    int trapId = 0;    // `TrapSheet` id of the trap that can learn it
    std::string trapName;
    int characterRank = 0;    // tier, 1 to 4
    int characterNumber = 0;  // choice within the tier, 1 or 2
    int characterCost = 0;    // blood stones
    std::string characterDescribe, characterDescribe_en, characterDescribe_ja;
    int isReuse = 0;
    float attackUp = 0.0f;  // share
    float maxAttackUp = 0.0f;
    float forceUP = 0.0f;   // share or factor, depending on the trap
    float reloadUP = 0.0f;  // share
    int goldBonus = 0;      // blood stones per kill
    int withBuff = 0;       // `StateSheet` id
    int ExplosionAffectedUnits = 0;
    float param1 = 0.0f;  // what param1 to param3 mean is up to the trap's class
    std::string param1Description;
    float param2 = 0.0f;
    std::string param2Description;
    float param3 = 0.0f;
    std::string param3Description;

    FIELDS(TrapCharacter, id, characterName, characterName_en, characterName_ja, path, trapId, trapName,
           characterRank, characterNumber, characterCost, characterDescribe, characterDescribe_en,
           characterDescribe_ja, isReuse, attackUp, maxAttackUp, forceUP, reloadUP, goldBonus, withBuff,
           ExplosionAffectedUnits, param1, param1Description, param2, param2Description, param3,
           param3Description);
};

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

    FIELDS(TrapBreakthroughSheet, id, trapName, trapName_en, trapDescription, reduceGold, attackBonus,
           reloadBonus, forceBonus, param1, param1Description, param2, param2Description);
};

REGISTER_SHEET(TrapSheet);
REGISTER_SHEET(TrapUpgradeSheet);
REGISTER_SHEET(TrapCharacter);
REGISTER_SHEET(TrapBreakthroughSheet);
