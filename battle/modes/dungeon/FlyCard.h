#pragma once

#include "core/pools/IRecycle.h"
#include "engine/base/Math.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"
#include "engine/time/Tasks.h"

/// A card that is tossed up, lands beside the place where it was won and rests there for a moment, all in
/// real time. It has one child for each grade.
class FlyCard final : public Component, public IRecycle {
public:
    /// Throws the card, unless it has no picture for that grade.
    void SetDisplayGradeCard(int nGrade, Vec2 generatePos);
    void Recycle() override;

    /// The card has landed and may fly on to its counter.
    bool throwDone = true;
    float flySpeed = 9.0f;  // the greater, the slower; below 10

private:
    Routine Throw(Vec2 generatePos, Vec2 dropPoint);
    void Whirl(float seconds);

    Vec2 ellipseSize{1.0f, 1.0f};  // of the ellipse on whose edge it lands
    Vec2 upDistance;
    float upSpeed = 1.0f;      // share of the rise that it makes in a second
    float bezierSpeed = 1.0f;  // share of the arc that it makes in a second
    float bezierHPointRatio = 0.5f;
    float bezierVHeight = 1.0f;
    bool isRotateY = true;

    FIELDS(FlyCard, flySpeed, ellipseSize, upDistance, upSpeed, bezierSpeed, bezierHPointRatio, bezierVHeight,
           isRotateY);
};
REGISTER_COMPONENT(FlyCard);
