#pragma once

#include "battle/map/decorations/Decoration.h"

/// One of the player's demons comes out of it when the map is ready, and stands guard there.
class Decoration_UnitSquad final : public Decoration {
public:
    void OnCreate() override;

    UnitType unitType = UnitType::Demon;

private:
    void SendMinion();

    DERIVED_FIELDS(Decoration_UnitSquad, Decoration, unitType);
};
REGISTER_COMPONENT(Decoration_UnitSquad);
