#pragma once

#include "core/SingletonComponent.h"
#include "engine/base/CallBack.h"

/// Reports which object with a collider was tapped, unless a page lies over it.
class ObjectClickTool final : public SingletonComponent<ObjectClickTool> {
public:
    CallBack<Object&> ClickAction;

    /// `position` is in pixels of the screen.
    void PointDown(Vec2 position);
    /// Ends a tap. When the finger has rested for too long, it isn't one, unless `ignoreTime` is set.
    void PointUp(Vec2 position, bool ignoreTime);
    void OnFrame() override;

private:
    static Object* FindObjectAt(Vec2 position);

    Ref<Object> downObj;
    Vec2 inputPosition;
    double startTime = 0.0;  // real time
};
