#pragma once

#include "engine/draw/Renderer.h"

class Field;

/// The sea, or the lava, in which the battlefield lies; it grows dark with distance.
class Surroundings final : public Renderer {
public:
    void Init(const Field& battlefield, int chapter);
    void Draw(DrawList& list) override;

private:
    void DrawSea(DrawList& list, const Rect& map) const;
    void DrawBoard(DrawList& list, const Rect& map) const;

    const Field* field = nullptr;
    const Sprite* sea = nullptr;
    const Sprite* wave = nullptr;
    Color darkness;
};
