#pragma once

#include <vector>

#include "battle/units/Unit.h"
#include "battle/units/skills/BaseBomb.h"
#include "engine/base/Ref.h"
#include "engine/time/Tasks.h"

/// A wheel that catches an enemy and rolls on with them, cutting all others that it touches, until it crushes
/// them at a wall.
class BleedWheel final : public BaseBomb {
public:
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    void SetLaunchAnimation() override {}  // not before it has caught an enemy
    void Launch() override;
    Vec2 WayAhead() const;
    Routine AwaitRunWheel();
    void Roll();
    void Cut();
    bool IsOpen(Vec2 next) const;
    void LetGo() override;

    Ref<Unit> bindingUnit;
    Vec2 runWheelDirection;
    std::vector<int> hitIds;
    float caughtScale = 1.0f;  // of the caught figure: when that falls, the wheel shrinks with it
    int bindingSound = -1;
    bool runWheel = false;
};
REGISTER_COMPONENT(BleedWheel);
