#pragma once

#include <vector>

#include "battle/units/skills/BaseBomb.h"

/// Fires a beam that grows up to the first wall, or the map's edge, and hits everybody once.
class AutoFort final : public BaseBomb {
public:
    void OnFrame() override;

private:
    void Init() override;
    void HitUnitsWithCast(float length);

    float age = 0.0f;  // seconds
    float fireDistance = 0.0f;
    std::vector<int> hitIds;
};
REGISTER_COMPONENT(AutoFort);
