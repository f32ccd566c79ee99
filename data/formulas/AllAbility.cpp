#include "data/formulas/AllAbility.h"

#include <utility>

#include "core/state/GameManager.h"
#include "data/formulas/RandomUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/FirstRow.h"
#include "engine/base/Numbers.h"

void AllAbility::Load() {
    Globality::ResetAllMultiplier();  // a battle that is restarted didn't go through `Reset`
    EquipmentAbility::RestValue();
    Talent::Load();
    RoleAbility::Load();
    EquipmentAbility::Load();
    HandOutFreeBarricades();
}

void AllAbility::Reset() {
    SmallUnit = UnitType::Count;
    Globality::ResetAllMultiplier();
    Talent::ResetValue();
    RoleAbility::ResetValue();
    EquipmentAbility::RestValue();
}

void AllAbility::HandOutFreeBarricades() {
    BarricadeFreeSurplusCount =
        RoleAbility::values.m_BarricadeFreeBuildCount + EquipmentAbility::values.m_BarricadeFreeBuildCount;
    if (GameManager::Instance().gameMode != GameMode::Challenge) return;
    // In the endless challenge every build takes a card, so the free barricades are handed out as cards.
    GameManager::Instance().PushCardBag(TrapType::Barricade, std::exchange(BarricadeFreeSurplusCount, 0));
}

float AllAbility::BloodStoneMultiplier() {
    return static_cast<float>(PlayerData::Instance().data.goldBonus) / 100.0f +
           ModeBuff::values._goldMode_InitalBloodStoneMultiplier;
}

int AllAbility::Heart() {
    const ModeBuffValues& buff = ModeBuff::values;
    if (buff._goldMode_InitalRoleHpChange != 0) return buff._goldMode_InitalRoleHpChange;
    const int hearts = RoleAbility::values.m_RoleHpAbility + buff._goldMode_InitalRoleHpAdd;
    return RoundHalfEven((VideoBuff::_videoBuff_InitalRoleHpAdd + static_cast<float>(hearts)) *
                         (buff._goldMode_InitalRoleHpMultiplier + 1.0f));
}

void AllAbility::GenRamdomSmallUnit(const std::vector<int>& unitRows) {
    std::vector<UnitType> units;
    for (const int row : unitRows)
        units.push_back(static_cast<UnitType>(row - FirstRow::Unit));
    GenRamdomSmallUnit(units);
}

void AllAbility::GenRamdomSmallUnit(const std::vector<UnitType>& units) {
    if (units.empty()) return;
    const float bonus = RoleAbility::values.m_RandomUnitExtraDamageMultiplier;
    if (SmallUnit != UnitType::Count) Globality::AddUnitTypeDM(SmallUnit, -bonus);
    SmallUnit = RandomUtility::AnyOf(units);
    Globality::AddUnitTypeDM(SmallUnit, bonus);
}
