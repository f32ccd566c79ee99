#pragma once

#include "core/CallBack.h"
#include "core/SingletonComponent.h"

/// Tells which object with a collider was tapped, where no page lies over it.
class ObjectClickTool final : public SingletonComponent<ObjectClickTool> {
public:
    CallBack<Object&> ClickAction;

    /// Places are pixels of the screen.
    void PointDown(Vec2 position);
    /// Without `ignoreTime`, a finger that has rested is no tap.
    void PointUp(Vec2 position, bool ignoreTime);
    void OnFrame() override;

private:
    static Object* FindObjectAt(Vec2 position);

    Ref<Object> downObj;
    Vec2 inputPosition;
    double startTime = 0.0;  // real seconds
};
