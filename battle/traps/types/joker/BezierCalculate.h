#pragma once

#include <array>

#include "battle/map/MapFollower.h"
#include "core/SingletonComponent.h"
#include "engine/base/Recycled.h"

/// Carries objects along curves, by game time.
class BezierCalculate final : public SingletonComponent<BezierCalculate>, public MapFollower {
public:
    using ControlPoints = std::array<Vec2, 3>;

    /// Carries the component's object for that many seconds, or until the component's life ends.
    void AddItem(Component& rider, float seconds, const ControlPoints& points);

    void OnFrame() override;
    void FollowMap(const ShiftAt& shiftAt) override;

private:
    struct BezierItem {
        Ref<Component> rider;
        ControlPoints posList;
        float btime = 1.0f;
        float btimer = 0.0f;
    };

    RecycledVector<BezierItem> items;
};
