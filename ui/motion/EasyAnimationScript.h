#pragma once

#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"

/// Turns an object, moves it up and down, and changes its size. Each can be switched on by itself.
class EasyAnimationScript final : public Component {
public:
    bool isAnimated = false;

    bool isRotating = false;
    float rotationAngle = 0.0f;  // degrees a second, multiplied by `rotationSpeed`
    float rotationSpeed = 1.0f;
    float originAngle = 0.0f;
    int targetCircleNum = 0;  // it is hidden after this many turns; 0: never
    /// Sent after each full turn.
    CallBack<> doneOneAction;

    bool isFloating = false;
    float floatSpeed = 0.0f;
    float floatRate = 1.0f;  // seconds from the middle to the top

    bool isScaling = false;
    Vec2 startScale{1.0f, 1.0f};
    Vec2 endScale{1.0f, 1.0f};
    float enlargeScaleSpeed = 1.0f;
    float lessenScaleSpeed = 1.0f;
    float scaleRate = 1.0f;  // seconds each way

    void OnEnable() override { GetObject().SetLocalRotation(originAngle); }
    void OnFrame() override;

private:
    void Turn(float seconds);
    void Float(float seconds);
    void Breathe(float seconds);

    float rotaer = 0.0f;  // degrees of the running turn so far
    int curCircleNum = 0;
    float floatTimer = 0.0f;
    bool goingUp = true;
    float scaleTimer = 0.0f;
    bool scalingUp = true;

    FIELDS(EasyAnimationScript, isAnimated, isRotating, rotationAngle, rotationSpeed, originAngle,
           targetCircleNum, isFloating, floatSpeed, floatRate, isScaling, startScale, endScale,
           enlargeScaleSpeed, lessenScaleSpeed, scaleRate);
};
REGISTER_COMPONENT(EasyAnimationScript);
