#pragma once

#include "core/pools/IRecycle.h"
#include "engine/base/Math.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"
#include "engine/time/Tasks.h"

/// A card that is tossed up, lands beside the place where it was won and rests there for a moment; in real
/// time. It has one child for each grade.
class FlyCard final : public Component, public IRecycle {
public:
    /// A grade that it has no picture of is not thrown.
    void SetDisplayGradeCard(int nGrade, Vec2 generatePos);
    void Recycle() override;

    /// It may fly on to its counter.
    bool throwDone = true;
    float flySpeed = 9.0f;  // the greater, the slower; below 10

private:
    Routine Throw(Vec2 generatePos, Vec2 dropPoint);
    void Whirl(float seconds);

    Vec2 ellipseSize{1.0f, 1.0f};  // it lands on the edge
    Vec2 upDistance;
    float upSpeed = 1.0f;      // rises a second
    float bezierSpeed = 1.0f;  // arcs a second
    float bezierHPointRatio = 0.5f;
    float bezierVHeight = 1.0f;
    bool isRotateY = true;

    FIELDS(FlyCard, flySpeed, ellipseSize, upDistance, upSpeed, bezierSpeed, bezierHPointRatio, bezierVHeight,
           isRotateY);
};
REGISTER_COMPONENT(FlyCard);
