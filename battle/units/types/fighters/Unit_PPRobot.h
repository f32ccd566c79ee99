#pragma once

#include "battle/units/Unit.h"

/// A robot that explodes when it is beaten. The blast hurts the player's fighters and boxes, not its own
/// side.
class Unit_PPRobot final : public Unit {
protected:
    void GetAnimation() override;
    void HandleEvent(std::string_view event) override;
};
REGISTER_COMPONENT(Unit_PPRobot);
