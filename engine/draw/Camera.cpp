#include "engine/draw/Camera.h"

#include <vector>

#include "engine/scene/Object.h"

namespace {
std::vector<Camera*> cameras;  // the enabled ones; the last one is the main camera
Vec2 screenSize{1080.0f, 2340.0f};
}  // namespace

Vec2 ScreenSize() {
    return screenSize;
}
void SetScreenSize(Vec2 pixels) {
    screenSize = pixels;
}

Camera* FindMainCamera() {
    return cameras.empty() ? nullptr : cameras.back();
}

void Camera::OnEnable() {
    cameras.push_back(this);
}
void Camera::OnDisable() {
    std::erase(cameras, this);
}

float Camera::Aspect() const {
    return screenSize.x / screenSize.y;
}
float Camera::PixelsPerUnit() const {
    return screenSize.y / (2.0f * size);
}

Rect Camera::VisibleRect() const {
    const Vec2 center = GetObject().Position(), half{size * Aspect(), size};
    return {center.x - half.x, center.y - half.y, 2.0f * half.x, 2.0f * half.y};
}

Vec2 Camera::ToScreen(Vec2 world) const {
    return (world - GetObject().Position()) * PixelsPerUnit() + screenSize * 0.5f;
}

Vec2 Camera::ToWorld(Vec2 screen) const {
    return (screen - screenSize * 0.5f) / PixelsPerUnit() + GetObject().Position();
}
