#pragma once

#include "data/GameTypes.h"
#include "engine/base/Registration.h"

/// Starts the trap on its own object, without a map.
class TestInitTrap final : public Component {
public:
    void OnStart() override;

private:
    Direction direction = Direction::Down;
    TrapType trapType = TrapType::Dart;

    FIELDS(TestInitTrap, direction, trapType);
};
REGISTER_COMPONENT(TestInitTrap);
