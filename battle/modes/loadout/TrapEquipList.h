#pragma once

#include "ui/pages/BaseWindow.h"

/// A strip that shows the loadout in its children, which are trap cells: the player's own traps, the lent
/// ones, free places, and locks beyond the level's limit.
class TrapEquipList final : public BaseWindow {
public:
    void OnCreate() override;
    /// Shows the loadout, after it was cut to the limit.
    void InitList();

    FIELDS(TrapEquipList);
};
REGISTER_COMPONENT(TrapEquipList);
