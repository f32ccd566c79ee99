#pragma once

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

/// A button that follows a place of the map but stays on the screen.
class MapCellButton final : public Component {
public:
    static constexpr LatePhase Late = LatePhase::Canvas;

    Vec2 place;

    void OnLateFrame() override;

private:
    float offset = 0.0f;  // page units to the right of the place

    FIELDS(MapCellButton, offset);
};
REGISTER_COMPONENT(MapCellButton);
