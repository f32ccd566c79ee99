#pragma once

#include "battle/map/field/Field.h"
#include "battle/traps/Trap.h"
#include "data/formulas/AllAbility.h"
#include "tests/battle/units/UnitBattle.h"

/// A battlefield on which the test builds traps.
class TrapBattle : public UnitBattle {
public:
    explicit TrapBattle(std::vector<std::string> rows = {"11111111111", "1A000000091", "1A000000091",
                                                         "1A000000091", "11111111111"});
    ~TrapBattle() { AllAbility::Reset(); }

    /// Gives null when the trap was destroyed while it was built.
    template <class T>
    T* Build(TrapType type, int row, int col, Direction direction = Direction::Up) {
        return dynamic_cast<T*>(
            controller.field->InstallTrap(controller.field->GetTile(row, col), type, direction, 8));
    }
    /// Adds a unit with that health, which stays where it is.
    Unit& Stand(UnitType type, Vec2 position, float health);
    Unit& Stand(int row, int col, float health = 1000.0f) {
        return Stand(UnitType::Peasant, Field::GetTilePosition(row, col), health);
    }
    void Sell(Trap& trap) { controller.field->RemoveTrap(trap.tileBase, &trap); }
};

inline float LostBy(const Unit& unit) {
    return unit.MaxHp() - unit.curHp;
}
