#pragma once

#include <vector>

#include "battle/map/field/Spot.h"
#include "battle/units/Unit.h"
#include "battle/units/skills/BaseBomb.h"
#include "engine/base/Ref.h"

/// A saucer that lifts enemies off the field. Those that are too heavy to get there in time fall back.
class Abduct final : public BaseBomb {
public:
    /// A unit that is being lifted.
    struct AbductUnitControll {
        Ref<Unit> unit;
        Spot origin;
        Vec2 scale;  // of its figure on the ground
        float height = 0.0f;
    };

    void OnFrame() override;
    void OnFixedStep() override;

private:
    void Launch() override;
    void Seize(Unit& unit);
    void Move(AbductUnitControll& lift);
    void Release(AbductUnitControll& lift);

    static constexpr float LiftHeight = 1.8f;

    std::vector<AbductUnitControll> lifts;
    float abductDuration = 0.0f;  // seconds left
    bool hasLeft = false;         // the saucer has flown off
};
REGISTER_COMPONENT(Abduct);
