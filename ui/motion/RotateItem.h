#pragma once

#include "engine/draw/ParticleSystem.h"

/// The children of `items` spiral into their parent's middle, and burst there. Begins whenever it appears.
class RotateItem final : public Component {
public:
    Ref<Object> items;
    Ref<ParticleSystem> effetPurple;
    float speed = 1.0f;      // radians a second
    float progress = 0.0f;   // where the first one begins
    float radius = 3.0f;     // in the units of `items`
    float distance = 70.0f;  // inwards, a second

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
