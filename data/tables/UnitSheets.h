#pragma once

#include <cstdint>
#include <string>

#include "data/tables/Sheet.h"

/// A unit that walks against the portal. Its id is 2001 + `UnitType`.
struct UnitSheet {
    int id = 0;
    std::string name, name_en, name_ja;
    std::string path;
    int spine = 0;          // number of the puppet
    std::string spineSkin;  // its skin
    int monsterType = 0;    // 1: a boss
    int ignoreAvoid = 0;    // above 0: walks straight at obstacles
    int moveType = 0;       // `MoveType`
    int skill = 0;          // `UnitSkillSheet` id, 0 for none
    float HP = 0.0f;
    float attack = 0.0f;
    float intelligent = 0.0f;
    float speed = 0.0f;
    float physicResistance = 0.0f;  // share of the damage that is kept off; below 0 it hurts more
    float magicResistance = 0.0f;   // the same
    float mass = 0.0f;
    int linerDrag = 0;
    int immuneStateConfig = 0;  // `StateType` bits that do nothing to it
    float attackRange = 0.0f;
    float attackCoolDown = 0.0f;  // seconds
    float attackShiftdistance = 0.0f;
    int roleGold = 0;               // blood stones for the kill
    int gold = 0;                   // gold for the kill
    std::int64_t EXP = 0;           // experience for the kill
    int ChallengeEXP = 0;           // the same in the endless challenge
    int Tier = 0;                   // how strong a wave has to be for it
    int AllureResistanceValue = 0;  // a lure below this is ignored
    // how many units it stands for: health, attack, mass and experience grow with it
    float compression = 0.0f;
    int campConvert = 0;  // 1: the magic robot can win it over
    std::string desc, desc_en, desc_ja;
    float param1 = 0.0f;
    std::string param1Description;
    int isObsolete = 0;  // 1: not in the handbook
};

template <class Visitor>
void Describe(Visitor& visitor, UnitSheet& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("name_en", row.name_en);
    visitor("name_ja", row.name_ja);
    visitor("path", row.path);
    visitor("spine", row.spine);
    visitor("spineSkin", row.spineSkin);
    visitor("monsterType", row.monsterType);
    visitor("ignoreAvoid", row.ignoreAvoid);
    visitor("moveType", row.moveType);
    visitor("skill", row.skill);
    visitor("HP", row.HP);
    visitor("attack", row.attack);
    visitor("intelligent", row.intelligent);
    visitor("speed", row.speed);
    visitor("physicResistance", row.physicResistance);
    visitor("magicResistance", row.magicResistance);
    visitor("mass", row.mass);
    visitor("linerDrag", row.linerDrag);
    visitor("immuneStateConfig", row.immuneStateConfig);
    visitor("attackRange", row.attackRange);
    visitor("attackCoolDown", row.attackCoolDown);
    visitor("attackShiftdistance", row.attackShiftdistance);
    visitor("roleGold", row.roleGold);
    visitor("gold", row.gold);
    visitor("EXP", row.EXP);
    visitor("ChallengeEXP", row.ChallengeEXP);
    visitor("Tier", row.Tier);
    visitor("AllureResistanceValue", row.AllureResistanceValue);
    visitor("compression", row.compression);
    visitor("campConvert", row.campConvert);
    visitor("desc", row.desc);
    visitor("desc_en", row.desc_en);
    visitor("desc_ja", row.desc_ja);
    visitor("param1", row.param1);
    visitor("param1Description", row.param1Description);
    visitor("isObsolete", row.isObsolete);
}

/// What a unit can do beside walking and hitting.
struct UnitSkillSheet {
    int id = 0;
    std::string name;
    std::string description;  // shown in the handbook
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
    float recoveryHpPercentage = 0.0f;  // share of the health that it gives back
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
};

template <class Visitor>
void Describe(Visitor& visitor, UnitSkillSheet& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("description", row.description);
    visitor("skillObjectives", row.skillObjectives);
    visitor("releaseProbability", row.releaseProbability);
    visitor("skillLimitNumber", row.skillLimitNumber);
    visitor("skillTriggerCondition", row.skillTriggerCondition);
    visitor("skillRangeType", row.skillRangeType);
    visitor("skillReleaseRange", row.skillReleaseRange);
    visitor("skillDuration", row.skillDuration);
    visitor("skillReleaseInterval", row.skillReleaseInterval);
    visitor("summonMonsterID", row.summonMonsterID);
    visitor("MinimumNumberOfSummonedMonsters", row.MinimumNumberOfSummonedMonsters);
    visitor("MaximumNumberOfSummonedMonsters", row.MaximumNumberOfSummonedMonsters);
    visitor("increaseMovementSpeed", row.increaseMovementSpeed);
    visitor("recoveryHpPercentage", row.recoveryHpPercentage);
    visitor("ArmorValue", row.ArmorValue);
    visitor("reductionPercentage", row.reductionPercentage);
    visitor("effectOverlay", row.effectOverlay);
    visitor("ignoreCollision", row.ignoreCollision);
    visitor("param1", row.param1);
    visitor("param1Description", row.param1Description);
    visitor("param2", row.param2);
    visitor("param2Description", row.param2Description);
    visitor("param3", row.param3);
    visitor("param3Description", row.param3Description);
}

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
};

template <class Visitor>
void Describe(Visitor& visitor, StateSheet& row) {
    visitor("id", row.id);
    visitor("stateName", row.stateName);
    visitor("stateDescription", row.stateDescription);
    visitor("stateAttack", row.stateAttack);
    visitor("slowEffect", row.slowEffect);
    visitor("stateHealthAttack", row.stateHealthAttack);
    visitor("stateTime", row.stateTime);
    visitor("receiveAttackBonus", row.receiveAttackBonus);
    visitor("isSkillActive", row.isSkillActive);
    visitor("isStateOverlying", row.isStateOverlying);
}

REGISTER_SHEET(UnitSheet);
REGISTER_SHEET(UnitSkillSheet);
REGISTER_SHEET(StateSheet);
