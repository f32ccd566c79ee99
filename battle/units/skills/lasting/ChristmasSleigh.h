#pragma once

#include "battle/units/skills/BaseBomb.h"

/// A sleigh that drives over the field and out of sight, hurting and pushing the enemies that it passes.
class ChristmasSleigh final : public BaseBomb {
public:
    void OnFrame() override;
    void OnDestroy() override;

private:
    void Init() override;
    void PushAll();

    float outToRangeDis = 0.0f;
    float untilPush = 0.0f;  // seconds
    int soundId = -1;
    bool isRelative = false;  // pushes away from itself instead of ahead

    DERIVED_FIELDS(ChristmasSleigh, BaseBomb, isRelative);
};
REGISTER_COMPONENT(ChristmasSleigh);
