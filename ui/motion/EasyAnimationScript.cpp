#include "ui/motion/EasyAnimationScript.h"

#include "engine/time/FrameTime.h"

void EasyAnimationScript::OnFrame() {
    if (!isAnimated) return;
    if (isFloating) Float(Time().delta);
    if (isScaling) Breathe(Time().delta);
    if (isRotating) Turn(Time().delta);
}

void EasyAnimationScript::Turn(float seconds) {
    const float step = rotationAngle * rotationSpeed * seconds;
    GetObject().SetLocalRotation(GetObject().LocalRotation() + step);
    rotaer += step;
    if (rotaer < 360.0f) return;
    rotaer = 0.0f;
    doneOneAction();
    if (++curCircleNum != targetCircleNum) return;
    curCircleNum = 0;
    GetObject().SetLocalRotation(originAngle);
    GetObject().SetActive(false);
}

/// Moves up and down about the place where it began: the direction changes at the end of every second period.
void EasyAnimationScript::Float(float seconds) {
    GetObject().SetLocalPosition(GetObject().LocalPosition() + Vec2{0.0f, floatSpeed * seconds});
    floatTimer += seconds;
    if (floatTimer < floatRate) return;
    floatTimer = 0.0f;
    if (goingUp) floatSpeed = -floatSpeed;
    goingUp = !goingUp;
}

void EasyAnimationScript::Breathe(float seconds) {
    const float share = Clamp01((scalingUp ? enlargeScaleSpeed : lessenScaleSpeed) * seconds);
    GetObject().SetLocalScale(Lerp(GetObject().LocalScale(), scalingUp ? endScale : startScale, share));
    scaleTimer += seconds;
    if (scaleTimer < scaleRate) return;
    scaleTimer = 0.0f;
    scalingUp = !scalingUp;
}
