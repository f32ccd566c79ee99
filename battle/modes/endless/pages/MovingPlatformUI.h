#pragma once

#include <vector>

#include "battle/map/format/MapDataStruct.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

/// A platform on the card of a map piece. It moves in real time, because the battle is paused.
class MovingPlatformUI final : public Component {
public:
    /// `corner`: the piece's lower left corner, in page units.
    void Init(const MovingPlatformData& platform, Vec2 corner);

    void OnFrame() override;

private:
    void Advance(float seconds);

    MovingPlatformData data;
    std::vector<Vec2> checkPoints;
    float positionCursor = 0.0f;
    float waitingTimer = 0.0f;
    bool onCounterDirection = false;

    FIELDS(MovingPlatformUI);
};
REGISTER_COMPONENT(MovingPlatformUI);
