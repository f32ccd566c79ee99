#pragma once

#include "engine/scene/Object.h"

class Camera;
class Field;

/// Moves the map with the right mouse button and zooms with the wheel.
class MapEditorCamera final : public Component {
public:
    static constexpr LatePhase Late = LatePhase::Camera;

    /// Shows the whole map in the space between the bars.
    void Frame(const Field& field);
    void Target(Vec2 world);
    void Zoom(float increment);

    void OnLateFrame() override;

private:
    Camera& Lens() const;

    std::optional<Vec2> touchStart;  // the point of the world that the mouse holds
};
