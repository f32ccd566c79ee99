#pragma once

#include "battle/traps/Trap.h"
#include "battle/traps/equipment/EquipmentType.h"
#include "battle/traps/equipment/IEquipment.h"
#include "data/tables/EquipmentSheets.h"
#include "engine/base/Registration.h"

/// What a worn item does for each trap of its kind. It is a component of the trap's object. A blue item has
/// the first entry, a purple one the second too, a golden one all three. What an entry changes or listens to
/// ends with the trap's life.
class BaseEquipment : public Component, public IEquipment {
public:
    void LoadEquipmentEntry() final;
    bool IsUnlockEntry(int index) const { return unlock >= index; }

    void OnCreate() override;

protected:
    explicit BaseEquipment(EquipmentType type) : m_EquipmentType(type) {}

    /// Improves the attack or the cool-down by `arg1`.
    virtual void LoadFirstEntry();
    virtual void LoadSecondEntry() {}
    virtual void LoadThirdEntry() {}

    float TrapLevel() const { return static_cast<float>(trap->trapData.trapLv); }
    /// Poisons a unit: the table of states gives the time, the trap's level the damage in all.
    void Poison(Unit& unit) const;
    /// Pulls a unit towards the trap, and a little past it.
    void SwirlPull(Unit& unit, float force, PushMode mode) const;

    const Equipment* eSheet = nullptr;
    Trap* trap = nullptr;

private:
    EquipmentType m_EquipmentType;
    int unlock = -1;  // the highest entry that the worn item has

    FIELDS(BaseEquipment);
};

/// The equipment of the traps of class `Kind`. `Trap::LoadEquipment` finds it by its name, "Equipment_" and
/// the name of the `TrapType`.
template <class Kind, EquipmentType Type>
class EquipmentOf : public BaseEquipment {
protected:
    EquipmentOf() : BaseEquipment(Type) {}
    Kind& Outer() const { return static_cast<Kind&>(*trap); }
};
