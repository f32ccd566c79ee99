#pragma once

#include <vector>

#include "battle/units/skills/BaseBomb.h"

/// A cannon whose beam grows up to the first wall, or the map's edge, and hits each enemy once.
class AutoFort final : public BaseBomb {
public:
    void OnFrame() override {}  // it needs no target and has no time limit

private:
    void Init() override;
    Routine Fire();
    float DistanceToWall() const;
    float DistanceToEdge() const;
    void ShowBeam(float length, float strength);
    void HitUnitsWithCast(float length);

    float fireSpeed = 2.0f;  // world units a second
    std::vector<int> hitIds;

    DERIVED_FIELDS(AutoFort, BaseBomb, fireSpeed);
};
REGISTER_COMPONENT(AutoFort);
