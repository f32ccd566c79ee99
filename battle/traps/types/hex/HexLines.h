#pragma once

#include "battle/map/MapFollower.h"
#include "engine/base/Math.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

class LineRenderer;

/// Shows a spell for a moment: ribbons that wind from the wand to its victim and on along the chain, and a
/// swirl on each unit that was struck.
class HexLines final : public Component, public MapFollower {
public:
    enum class LineType { None, Blue, Red, Orange, Yellow };

    void SetLineType(LineType type) { lineType = type; }
    void Begin(Vec2 wand, Vec2 victim);
    void LeapTo(Vec2 victim);

    void OnCreate() override;
    void OnFrame() override;
    void FollowMap(const ShiftAt& shiftAt) override;

private:
    void Wind(LineRenderer& ribbon, float phase) const;

    LineType lineType = LineType::None;
    RecycledVector<Vec2> stations;
    RecycledVector<LineRenderer*> ribbons;  // its children
    float seconds = 0.0f;
    float atkEndTime = 0.3f;

    FIELDS(HexLines, atkEndTime);
};
REGISTER_COMPONENT(HexLines);
