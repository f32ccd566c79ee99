#pragma once

#include "engine/draw/ParticleSystem.h"

/// Moves the children of `items` in a spiral to their parent's middle, where they burst. Begins whenever it
/// appears.
class RotateItem final : public Component {
public:
    Ref<Object> items;
    Ref<ParticleSystem> effetPurple;
    float speed = 1.0f;      // radians a second
    float progress = 0.0f;   // the angle of the first one at the beginning
    float radius = 3.0f;     // in the units of `items`
    float distance = 70.0f;  // towards the middle, a second

    void OnEnable() override;
    void OnFrame() override;

private:
    void Place(bool isShown);

    bool open = false;
    float Radiu = 0.0f;
    float Progress = 0.0f;

    FIELDS(RotateItem, items, effetPurple, speed, progress, radius, distance);
};
REGISTER_COMPONENT(RotateItem);
