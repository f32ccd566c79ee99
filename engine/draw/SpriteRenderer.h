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
};

template <class Visitor>
void Describe(Visitor& visitor, SpriteRenderer& renderer) {
    Describe(visitor, static_cast<Renderer&>(renderer));
    visitor("sprite", renderer.sprite);
    visitor("color", renderer.color);
    visitor("isFlippedX", renderer.isFlippedX);
    visitor("isFlippedY", renderer.isFlippedY);
    visitor("gray", renderer.gray);
    visitor("flash", renderer.flash);
    visitor("isAdditive", renderer.isAdditive);
    visitor("fit", renderer.fit);
    visitor("size", renderer.size);
}
REGISTER_COMPONENT(SpriteRenderer);
