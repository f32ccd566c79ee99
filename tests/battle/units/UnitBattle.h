#pragma once

#include <functional>
#include <string>

#include "battle/map/controller/MapController.h"
#include "battle/units/Unit.h"
#include "tests/TestGame.h"

/// A battlefield without waves: units come when the test sends them.
class UnitBattle : public TestGame {
public:
    /// Rows of the map, the top one first. "A" is the start, "9" the home portal.
    explicit UnitBattle(std::vector<std::string> rows = {"11111111", "1A000091", "11111111"}, int seed = 1);
    explicit UnitBattle(const MapDataStruct& map, int seed = 1);
    static MapDataStruct MapOf(std::vector<std::string> rows);

    /// On its way along the first route; the player's minions stand guard there.
    Unit& Send(UnitType type, Vec2 position);
    Unit& Send(UnitType type, int row, int col);
    /// It stays where it is put, unless something moves it.
    Unit& Stand(UnitType type, int row, int col);
    /// False when the time has run out first.
    bool RunUntil(float seconds, const std::function<bool()>& isMet);
    /// Game seconds, in frames of a sixtieth.
    void Run(float seconds);

    MapController& controller;
};
