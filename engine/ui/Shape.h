#pragma once

#include "engine/base/Registration.h"
#include "engine/ui/Widget.h"

/// A plain box with round corners, a disc, or the outline of either.
class Shape final : public Widget {
public:
    /// The radius of the corners. A large one makes a disc.
    float radius = 0.0f;
    /// Above 0, only the outline is drawn. It is that wide, and lies within the rectangle.
    float lineWidth = 0.0f;

    void Draw(DrawList& list, const Paint& around) override;
};

template <class Visitor>
void Describe(Visitor& visitor, Shape& shape) {
    visitor("radius", shape.radius);
    visitor("lineWidth", shape.lineWidth);
    Describe(visitor, static_cast<Widget&>(shape));
}
REGISTER_COMPONENT(Shape);
