#pragma once

#include <string>

#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

/// On a bubble with a `tail`: puts it beside what it speaks of, and keeps it on the screen.
class BuffBubble final : public Component {
public:
    void PointAt(const Object& cell);
    /// In its `info`.
    void Show(const Object& cell, std::string text);
    void Hide() { GetObject().SetActive(false); }

private:
    bool isBelow = false;

    FIELDS(BuffBubble, isBelow);
};
REGISTER_COMPONENT(BuffBubble);
