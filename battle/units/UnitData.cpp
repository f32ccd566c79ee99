#include "battle/units/UnitData.h"

#include <algorithm>

#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"

void UnitData::Init(const UnitSheet& sheet) {
    const float difficulty = Globality::difficulty;
    campType = CampType::Enemy;
    unitType = DataManager::Instance().GetUnitTypeById(sheet.id);
    moveType = static_cast<MoveType>(sheet.moveType);
    compressionMultiplier = sheet.compression;
    hp = CalcUtility::CalculateUnitHp(sheet.HP, difficulty, compressionMultiplier);
    atk = CalcUtility::CalculateUnitATK(sheet.attack, difficulty, unitType, compressionMultiplier);
    originMoveSpeed = moveSpeed = sheet.speed;
    resistance = {};
    resistance[static_cast<std::size_t>(AttackType::Physic)] = sheet.physicResistance;
    resistance[static_cast<std::size_t>(AttackType::Magic)] = sheet.magicResistance;
    mass = CalcUtility::CalculateUnitMass(sheet.mass, difficulty, compressionMultiplier);
    linerDrag = static_cast<float>(sheet.linerDrag);
    damageBonus = 0.0f;
    SetDamageMultiplier(1.0f);
    killGoldBonus = CalcUtility::CalculateUnitDropBloodStone(sheet.roleGold);
    gold = CalcUtility::CalculateUnitGold(sheet.gold);
    EXP = CalcUtility::CalculateUnitDropEXP(sheet.EXP, difficulty, compressionMultiplier);
    attackCoolDown = CalcUtility::CalculateEnemyUnitATKCoolDown(sheet.attackCoolDown);
    attackRnage = sheet.attackRange;
}

void UnitData::SetDamageMultiplier(float base) {
    damageMultiplierBase = std::min(base, 1.0f);
    damageMultiplier = damageMultiplierBase + damageBonus;
}

void UnitData::SetDamageBonus(float more) {
    damageBonus = more;
    damageMultiplier = damageMultiplierBase + damageBonus;
}
