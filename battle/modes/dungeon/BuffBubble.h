#pragma once

#include <string>

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

/// Places a bubble with a `tail` beside the thing that it explains, and keeps it on the screen.
class BuffBubble final : public Component {
public:
    void PointAt(const Object& cell);
    /// Shows the text in the bubble's `info`.
    void Show(const Object& cell, std::string text);
    void Hide() { GetObject().SetActive(false); }

private:
    bool isBelow = false;

    FIELDS(BuffBubble, isBelow);
};
REGISTER_COMPONENT(BuffBubble);
