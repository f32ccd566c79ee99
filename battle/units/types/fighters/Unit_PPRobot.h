#pragma once

#include "battle/units/Unit.h"

/// Runs down when it is beaten, and goes off: that hurts the player's fighters and boxes, not its own.
class Unit_PPRobot final : public Unit {
protected:
    void GetAnimation() override;
    void HandleEvent(std::string_view event) override;
};
REGISTER_COMPONENT(Unit_PPRobot);
