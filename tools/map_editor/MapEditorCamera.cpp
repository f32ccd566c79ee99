#include "tools/map_editor/MapEditorCamera.h"

#include <algorithm>

#include "battle/map/field/Field.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/ui/PointerEvents.h"

namespace {

// The part of the window that the bars leave free, as shares of its size.
constexpr Vec2 RoomMiddle{0.382f, 0.535f};
constexpr Vec2 RoomSize{0.5f, 0.66f};

constexpr float ZoomSpeed = 2.0f;
constexpr float ZoomPerNotch = 0.25f;
constexpr float NearestSize = 1.5f;
constexpr float FarthestSize = 300.0f;
constexpr int RightButton = 1;

}  // namespace

Camera& MapEditorCamera::Lens() const {
    return *GetObject().Find<Camera>();
}

void MapEditorCamera::Frame(const Field& field) {
    const Vec2 size =
        Vec2{static_cast<float>(field.Width()), static_cast<float>(field.Height())} * MapConstants::TileSize;
    const Vec2 numbered = size + Vec2{MapConstants::TileSize, MapConstants::TileSize};
    Lens().size = 0.5f * std::max(numbered.y / RoomSize.y, numbered.x / RoomSize.x / Lens().Aspect());
    Target(size * 0.5f);
}

void MapEditorCamera::Target(Vec2 world) {
    const Vec2 middle = Lens().ToWorld({RoomMiddle.x * ScreenSize().x, RoomMiddle.y * ScreenSize().y});
    GetObject().SetPosition(GetObject().Position() + world - middle);
}

void MapEditorCamera::Zoom(float increment) {
    Lens().size = std::clamp(Lens().size - ZoomSpeed * increment, NearestSize, FarthestSize);
}

void MapEditorCamera::OnLateFrame() {
    for (const InputEvent& event : Input::Events()) {
        const Vec2 world = Lens().ToWorld(event.position);
        if (event.kind == InputKind::PointerDown && event.button == RightButton) touchStart = world;
        if (event.kind == InputKind::PointerUp && event.button == RightButton) touchStart.reset();
        if (event.kind == InputKind::PointerMove && touchStart)
            GetObject().SetPosition(GetObject().Position() + *touchStart - world);
        if (event.kind == InputKind::Wheel && !FindElementAt(event.position))
            Zoom(event.wheel.y * ZoomPerNotch);
    }
}
