#pragma once

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

/// Looks straight at the plane of the game, from its object's position. Screen points are pixels from the
/// lower left corner of the picture.
class Camera final : public Component {
public:
    float size = 5.0f;  // half the visible height, in world units
    Color background{0.118f, 0.106f, 0.18f, 1.0f};

    Vec2 ToScreen(Vec2 world) const;
    Vec2 ToWorld(Vec2 screen) const;
    Rect VisibleRect() const;
    float PixelsPerUnit() const;
    /// Returns the width of what is seen divided by its height.
    float Aspect() const;

    void OnEnable() override;
    void OnDisable() override;

    FIELDS(Camera, size, background);
};

/// Returns the camera that was enabled last; null in a scene without one.
Camera* FindMainCamera();

/// Returns the picture's size in pixels. The picture fills the window; a headless run behaves as a phone of
/// that size.
Vec2 ScreenSize();
void SetScreenSize(Vec2 pixels);
REGISTER_COMPONENT(Camera);
