/*
 * Loads the entries that a worn item has unlocked and offers the effects they share. `OnCreate`
 * must run before `LoadEquipmentEntry`: without a sheet or a worn item `unlock` stays -1, so no
 * entry loads and `eSheet` isn't read.
 */
#include "battle/traps/equipment/BaseEquipment.h"

#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Random.h"

void BaseEquipment::OnCreate() {
    const int id = static_cast<int>(m_EquipmentType);
    eSheet = PlayerData::GetEquipmentByEquipId(id);
    const EquipItem* const worn = PlayerData::Instance().data.curEquip.Find(id);
    if (eSheet && worn) unlock = PlayerData::UnlockEntry(**worn);
}

void BaseEquipment::LoadEquipmentEntry() {
    trap = GetObject().Find<Trap>();
    if (IsUnlockEntry(0)) LoadFirstEntry();
    if (IsUnlockEntry(1)) LoadSecondEntry();
    if (IsUnlockEntry(2)) LoadThirdEntry();
}

void BaseEquipment::LoadFirstEntry() {
    // Depends on the order of `EquipmentType`: kinds before `E_Dart` gain attack, the rest reload.
    if (m_EquipmentType < EquipmentType::E_Dart) {
        trap->UniversalAttackChange(eSheet->arg1);
    } else {
        trap->UniversalCoolDownChange(eSheet->arg1);
    }
}

void BaseEquipment::Poison(Unit& unit) const {
    constexpr int PoisonRow = 7009;
    // Level 6 over 3 seconds gives a rate of 2.
    if (const auto* state = DataManager::Instance().GetData<StateSheet>(PoisonRow))
        unit.AddFixedState(StateType::Poisoning, TrapLevel() / state->stateTime, state->stateTime, "AUTO");
}

void BaseEquipment::SwirlPull(Unit& unit, float force, PushMode mode) const {
    if (unit.IsDie()) return;
    // Draws of 5 and more all end at 0.1.
    const float aside = std::min(static_cast<float>(GameRandom().Range(1, 10)) * 0.02f, 0.1f);
    trap->Push(unit, SwirlDirection(GetObject().Position() - unit.RealPosition(), aside) * force, mode);
}
