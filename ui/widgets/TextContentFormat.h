#pragma once

#include "engine/ui/Text.h"

/// Keeps the text on its object from breaking its lines at spaces.
class TextContentFormat final : public Component {
public:
    using Needs = Text;

    void OnLateFrame() override;

    FIELDS(TextContentFormat);
};
REGISTER_COMPONENT(TextContentFormat);
