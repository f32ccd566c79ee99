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
    /// Width through height of what is seen.
    float Aspect() const;

    void OnEnable() override;
    void OnDisable() override;

    FIELDS(Camera, size, background);
};

/// The camera that was enabled last; none in a scene without one.
Camera* FindMainCamera();

/// Pixels of the picture, which fills the window; in a headless run, of the phone that it stands for.
Vec2 ScreenSize();
void SetScreenSize(Vec2 pixels);
REGISTER_COMPONENT(Camera);
