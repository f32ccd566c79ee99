#pragma once

#include <string>

#include "engine/draw/Renderer.h"
#include "engine/draw/TextLayout.h"

class Field;

/// For developers: writes on each cell which way flying units take there on route 0.
class FlowFieldView final : public Renderer {
public:
    void Init(const Field& battlefield);
    void Draw(DrawList& list) override;

private:
    const Field* field = nullptr;
    TextLayout number;
};
