#pragma once

#include "engine/ui/RectTransform.h"

/// Lets its children, coins in the world, fly to a counter.
class GoldFly final : public Component {
public:
    /// Moves them in a straight line, within a second, to the counter's present place.
    void DoFly(const RectTransform& target);

    FIELDS(GoldFly);
};
REGISTER_COMPONENT(GoldFly);
