#pragma once

#include "engine/base/Registration.h"
#include "engine/draw/Renderer.h"

enum class SpriteFit { Plain, Stretched, Tiled };
template <>
inline constexpr auto EnumNames<SpriteFit> = std::to_array<EnumName<SpriteFit>>(
    {{SpriteFit::Plain, "plain"}, {SpriteFit::Stretched, "stretched"}, {SpriteFit::Tiled, "tiled"}});

/// A picture in the world, its pivot at the object's position.
class SpriteRenderer final : public Renderer {
public:
    const Sprite* sprite = nullptr;
    Color color;
    bool isFlippedX = false;
    bool isFlippedY = false;
    float gray = 0.0f;
    float flash = 0.0f;
    bool isAdditive = false;
    SpriteFit fit = SpriteFit::Plain;
    Vec2 size{1.0f, 1.0f};  // world units, of a stretched or tiled picture

    void Draw(DrawList& list) override;

    DERIVED_FIELDS(SpriteRenderer, Renderer, sprite, color, isFlippedX, isFlippedY, gray, flash, isAdditive,
                   fit, size);
};
REGISTER_COMPONENT(SpriteRenderer);
