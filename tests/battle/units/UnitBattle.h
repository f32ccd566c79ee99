#pragma once

#include <initializer_list>
#include <string>

#include "battle/map/MapController.h"
#include "battle/units/Unit.h"
#include "tests/TestGame.h"

/// A battlefield without waves: units come when the test sends them. Time runs in steps of a sixtieth of a
/// second.
class UnitBattle : public TestGame {
public:
    /// Rows of the map, the top one first. "A" is the start, "9" the home portal.
    explicit UnitBattle(std::vector<std::string> rows = {"11111111", "1A000091", "11111111"});

    /// On its way along the first route.
    Unit& Send(UnitType type, Vec2 position);
    /// The same in the middle of a cell.
    Unit& Send(UnitType type, int row, int col);
    void Run(float seconds);

    MapController& controller;
};
