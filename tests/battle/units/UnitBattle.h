#pragma once

#include <functional>
#include <string>

#include "battle/map/controller/MapController.h"
#include "battle/units/Unit.h"
#include "tests/TestGame.h"

/// A battlefield without waves; the test sends the units.
class UnitBattle : public TestGame {
public:
    /// `rows` is the map, the top row first. "A" is the gate, "9" the home portal.
    explicit UnitBattle(std::vector<std::string> rows = {"11111111", "1A000091", "11111111"}, int seed = 1);
    explicit UnitBattle(const MapDataStruct& map, int seed = 1);
    static MapDataStruct MapOf(std::vector<std::string> rows);

    /// Adds a unit that walks along the first route. The player's minions stand guard instead.
    Unit& Send(UnitType type, Vec2 position);
    Unit& Send(UnitType type, int row, int col);
    /// Adds a unit that stays where it is unless something moves it.
    Unit& Stand(UnitType type, int row, int col);
    /// Returns false when the time is up before the condition is met.
    bool RunUntil(float seconds, const std::function<bool()>& isMet);
    /// Runs that many game seconds, in frames of a sixtieth of a second.
    void Run(float seconds);

    MapController& controller;
};
