#pragma once

#include "battle/UnitDeathReason.h"
#include "engine/base/Describe.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

class Unit;

/// The bar at the home portal that fills with dead enemies, and gives hearts back when it is full.
class HavestOfSoulDetect final : public Component {
public:
    void OnStart() override;
    void OnDestroy() override;

private:
    void OnUnitDie(Unit& unit, UnitDeathReason reason);
    void DrawBar();

    int currentTick = 0;

    FIELDS(HavestOfSoulDetect, currentTick);
};
REGISTER_COMPONENT(HavestOfSoulDetect);
