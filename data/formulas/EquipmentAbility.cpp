/*
 * Sums what the worn items give to all traps and turns the unlocked second bonuses of two items
 * into a rocket trait discount and five free barricades. Load adds to what values and Globality
 * already hold, so RestValue and Globality::ResetAllMultiplier have to run before it loads again,
 * or the same items count twice.
 */
#include "data/formulas/EquipmentAbility.h"

#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/EquipmentSheets.h"

namespace {

constexpr int BarricadeItem = 1;
constexpr int RocketItem = 11;

/// Is true when the worn item of this kind has unlocked its second bonus.
bool HasSecondEntry(int itemId) {
    // An item kind that isn't worn is not found, which counts as not unlocked.
    const EquipItem* const item = PlayerData::Instance().data.curEquip.Find(itemId);
    return item && PlayerData::IsUnlockEquipEntry(**item, 1);
}

}  // namespace

void EquipmentAbility::Load() {
    for (const auto& [id, item] : PlayerData::Instance().data.curEquip) {
        const Equipment* const row = PlayerData::GetEquipmentByEquipId(id);
        if (!row) continue;
        const float value = PlayerData::GetEquipAtkByLevel(*row, item->Quality, item->Level);
        if (row->basicType == 1) values.m_TrapAtkMultiplier += value;
        if (row->basicType == 2) values.m_TrapReloadMultiplier += value;
    }
    if (HasSecondEntry(RocketItem)) Globality::AddTrapUpgradeCharacter(TrapType::Rocket, 0.5f);
    if (HasSecondEntry(BarricadeItem)) values.m_BarricadeFreeBuildCount = 5;
}
