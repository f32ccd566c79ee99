#pragma once

#include <cstdint>
#include <string>

#include "data/tables/Sheet.h"

/// A unit that attacks the portal. Its id is 2001 + `UnitType`.
struct UnitSheet {
    int id = 0;
    std::string name, name_en, name_ja;
    std::string path;
    int spine = 0;          // number of the puppet
    std::string spineSkin;  // its skin
    int monsterType = 0;    // 1: a boss
    int ignoreAvoid = 0;    // above 0: walks straight into obstacles
    int moveType = 0;       // `MoveType`
    int skill = 0;          // `UnitSkillSheet` id, 0 for none
    float HP = 0.0f;
    float attack = 0.0f;
    float intelligent = 0.0f;
    float speed = 0.0f;
    float physicResistance = 0.0f;  // share of the damage that is kept off; below 0 the unit takes more
    float magicResistance = 0.0f;   // the same
    float mass = 0.0f;
    int linerDrag = 0;
    int immuneStateConfig = 0;  // the `StateType` bits that have no effect on it
    float attackRange = 0.0f;
    float attackCoolDown = 0.0f;  // seconds
    float attackShiftdistance = 0.0f;
    int roleGold = 0;               // blood stones for killing it
    int gold = 0;                   // gold for killing it
    std::int64_t EXP = 0;           // experience for killing it
    int ChallengeEXP = 0;           // the same in the endless challenge
    int Tier = 0;                   // how strong a wave must be to contain it
    int AllureResistanceValue = 0;  // it ignores weaker lures
    // how many ordinary units it counts for: health, attack, mass and experience grow with it
    float compression = 0.0f;
    int campConvert = 0;  // 1: the magic robot can make it change sides
    std::string desc, desc_en, desc_ja;
    float param1 = 0.0f;
    std::string param1Description;
    int isObsolete = 0;  // 1: left out of the handbook

    FIELDS(UnitSheet, id, name, name_en, name_ja, path, spine, spineSkin, monsterType, ignoreAvoid, moveType,
           skill, HP, attack, intelligent, speed, physicResistance, magicResistance, mass, linerDrag,
           immuneStateConfig, attackRange, attackCoolDown, attackShiftdistance, roleGold, gold, EXP,
           ChallengeEXP, Tier, AllureResistanceValue, compression, campConvert, desc, desc_en, desc_ja,
           param1, param1Description, isObsolete);
};

/// What a unit can do beside walking and hitting.
struct UnitSkillSheet {
    int id = 0;
    std::string name;
    std::string description, description_en, description_ja;  // shown in the handbook
    int skillObjectives = 0;
    float releaseProbability = 0.0f;
    int skillLimitNumber = 0;
    int skillTriggerCondition = 0;
    int skillRangeType = 0;
    float skillReleaseRange = 0.0f;  // tiles
    int skillDuration = 0;           // seconds
    int skillReleaseInterval = 0;    // seconds
    int summonMonsterID = 0;         // `UnitSheet` id
    int MinimumNumberOfSummonedMonsters = 0;
    int MaximumNumberOfSummonedMonsters = 0;
    float increaseMovementSpeed = 0.0f;
    float recoveryHpPercentage = 0.0f;  // share of the health that is restored
    int ArmorValue = 0;
    float reductionPercentage = 0.0f;
    int effectOverlay = 0;
    int ignoreCollision = 0;
    float param1 = 0.0f;
    std::string param1Description;
    float param2 = 0.0f;
    std::string param2Description;
    float param3 = 0.0f;
    std::string param3Description;

    FIELDS(UnitSkillSheet, id, name, description, description_en, description_ja, skillObjectives,
           releaseProbability, skillLimitNumber, skillTriggerCondition, skillRangeType, skillReleaseRange,
           skillDuration, skillReleaseInterval, summonMonsterID, MinimumNumberOfSummonedMonsters,
           MaximumNumberOfSummonedMonsters, increaseMovementSpeed, recoveryHpPercentage, ArmorValue,
           reductionPercentage, effectOverlay, ignoreCollision, param1, param1Description, param2,
           param2Description, param3, param3Description);
};

/// A status effect. Its id is 7001 + the number of its `StateType` bit.
struct StateSheet {
    int id = 0;
    std::string stateName;
    std::string stateDescription;
    float stateAttack = 0.0f;         // burning: damage as a share
    float slowEffect = 0.0f;          // share of the speed that is lost
    float stateHealthAttack = 0.0f;   // bleeding: damage as a share of the health
    float stateTime = 0.0f;           // seconds
    float receiveAttackBonus = 0.0f;  // further damage taken, as a share
    int isSkillActive = 0;
    int isStateOverlying = 0;

    FIELDS(StateSheet, id, stateName, stateDescription, stateAttack, slowEffect, stateHealthAttack, stateTime,
           receiveAttackBonus, isSkillActive, isStateOverlying);
};

REGISTER_SHEET(UnitSheet);
REGISTER_SHEET(UnitSkillSheet);
REGISTER_SHEET(StateSheet);
