#pragma once

#include "engine/scene/Object.h"

class Camera;
class Field;

/// The right mouse button pulls the map about, the wheel zooms.
class MapEditorCamera final : public Component {
public:
    static constexpr LatePhase Late = LatePhase::Camera;

    /// The whole map, in the room that the bars leave.
    void Frame(const Field& field);
    void Target(Vec2 world);
    void Zoom(float increment);

    void OnLateFrame() override;

private:
    Camera& Lens() const;

    std::optional<Vec2> touchStart;  // the point of the world that is held
};
