#pragma once

/// What a piece of the player's equipment does for one kind of trap. The component `Equipment_Dart` is put on
/// every dart trap, and loads its entries when the trap is built.
class IEquipment {
public:
    virtual ~IEquipment() = default;
    virtual void LoadEquipmentEntry() = 0;
};
