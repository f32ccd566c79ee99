#pragma once

#include <string>

#include "engine/draw/Renderer.h"
#include "engine/draw/TextLayout.h"

class Field;

/// Writes on each cell which way those who fly take on route 0, for developers.
class FlowFieldView final : public Renderer {
public:
    void Init(const Field& battlefield);
    void Draw(DrawList& list) override;

private:
    const Field* field = nullptr;
    TextLayout number;
};
