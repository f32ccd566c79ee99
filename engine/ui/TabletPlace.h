#pragma once

#include "engine/ui/RectTransform.h"

/// Gives its element another place on screens that are nearly as wide as high, as those of tablets are.
class TabletPlace final : public Component {
public:
    using Needs = RectTransform;
    static constexpr LatePhase Late = LatePhase::Canvas;

    /// The upper left corner there, counted from the parent's, and the size.
    Vec2 corner;
    Vec2 size;
    float scale = 1.0f;

    void OnEnable() override { Match(); }
    void OnLateFrame() override { Match(); }

private:
    struct Usual {
        Vec2 anchorMin, anchorMax, position, sizeDelta, scale;
    };

    void Match();
    void MoveThere(const RectTransform& parent);
    void MoveBack();

    bool isThere = false;
    Vec2 parentSize;  // when it was placed
    Usual usual;

    FIELDS(TabletPlace, corner, size, scale);
};
REGISTER_COMPONENT(TabletPlace);
