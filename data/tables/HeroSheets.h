#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A hero. The id is 1001 + `RoleType`.
struct GameRole {
    int id = 0;
    std::string name, name_en, name_ja;
    std::string path;  // puppet
    int quality = 0;
    int UnlockConditions = 0;  // 1 store, 2 level, 3 hero pack, 4 gold, 5 gems
    float roleCost = 0.0f;     // the price; for condition 2 the level's id
    std::string paymentID;     // for condition 1
    int HP = 0;                // hearts at level 1
    int ExtraGold = 0;         // blood stones at the start, at level 1
    int InitialLevel = 0;
    int InitialUpgradeConsumption = 0;    // price of level 2
    int UpgradeConsumptionIncreases = 0;  // added for each further level
    int LifeGrowthAteachLevel = 0;        // hearts per level
    int GoldOfAllLevelsIncreased = 0;     // blood stones per level
    std::vector<int> SkillList;           // `GameRoleSkills` ids
    int RoleLevelCap = 0;
    float param1 = 0.0f;
    std::string param1Description;

    FIELDS(GameRole, id, name, name_en, name_ja, path, quality, UnlockConditions, roleCost, paymentID, HP,
           ExtraGold, InitialLevel, InitialUpgradeConsumption, UpgradeConsumptionIncreases,
           LifeGrowthAteachLevel, GoldOfAllLevelsIncreased, SkillList, RoleLevelCap, param1,
           param1Description);
};

/// A hero's skill; its id is the `SkillType`.
struct GameRoleSkills {
    int id = 0;
    std::string skillName, skillName_en, skillName_ja;
    std::string description, description_en, description_ja;  // {0}, {1} and so on are replaced by its values
    std::string path;                                         // icon
    int uibgtex = 0;                                          // number of the background
    int SkillOrder = 0;                                       // position of its button
    int SkillUnlockLevel = 0;                                 // hero level
    int InitialSkillLevel = 0;
    int isAccumulate = 0;               // 1: collects charges
    int MaxALT = 0;                     // how many charges
    int InitialUpgradeConsumption = 0;  // price of level 2
    int UpgradeConsumption = 0;         // added for each further level
    int skillType = 0;                  // above 0: has a button in battle
    int operation = 0;
    int releaseType = 0;         // `SkillReleaseType`
    int secondaryOperation = 0;  // above 0: after the drop the player chooses a direction
    int FormOfSkillRelease = 0;
    int Objective = 0;
    int quantityType = 0;
    float effectiveProbability = 0.0f;
    int TriggeMethod = 0;
    int EffectiveDelay = 0;  // 0: acts at once
    int skillRangeType = 0;  // `GetRangeTileType`
    float skillRange = 0.0f;
    float skillDuration = 0.0f;  // seconds
    int damage = 0;              // at level 1
    int superimposition = 0;     // above 0: may be placed on another skill
    int force = 0;
    int ExplosionAffectedUnits = 0;
    int skillReleaseInterval = 0;  // seconds
    int SkillLevelCap = 0;
    float param1 = 0.0f;  // what param1 to param4 mean is up to the skill's class
    std::string param1Description;
    float param2 = 0.0f;
    std::string param2Description;
    float param3 = 0.0f;
    std::string param3Description;
    float param4 = 0.0f;
    std::string param4Description;

    FIELDS(GameRoleSkills, id, skillName, skillName_en, skillName_ja, description, description_en,
           description_ja, path, uibgtex, SkillOrder, SkillUnlockLevel, InitialSkillLevel, isAccumulate,
           MaxALT, InitialUpgradeConsumption, UpgradeConsumption, skillType, operation, releaseType,
           secondaryOperation, FormOfSkillRelease, Objective, quantityType, effectiveProbability,
           TriggeMethod, EffectiveDelay, skillRangeType, skillRange, skillDuration, damage, superimposition,
           force, ExplosionAffectedUnits, skillReleaseInterval, SkillLevelCap, param1, param1Description,
           param2, param2Description, param3, param3Description, param4, param4Description);
};

/// What a hero's skill gains with each level. The id is that of the skill.
struct SkillBreakthroughSheet {
    int id = 0;
    std::string trapName;
    float DamageUpgradeCoefficient = 0.0f;  // share per level
    float reloadBonus = 0.0f;               // share per level
    float param1 = 0.0f;                    // per level
    std::string param1Description;
    float param2 = 0.0f;  // per level
    std::string param2Description;

    FIELDS(SkillBreakthroughSheet, id, trapName, DamageUpgradeCoefficient, reloadBonus, param1,
           param1Description, param2, param2Description);
};

REGISTER_SHEET(GameRole);
REGISTER_SHEET(GameRoleSkills);
REGISTER_SHEET(SkillBreakthroughSheet);
