#pragma once

#include "engine/ui/RectTransform.h"

/// Coins in the world, its children, that fly to a counter.
class GoldFly final : public Component {
public:
    /// In a straight line, within a second, to where the counter is now.
    void DoFly(const RectTransform& target);
};

template <class Visitor>
void Describe(Visitor&, GoldFly&) {}
REGISTER_COMPONENT(GoldFly);
