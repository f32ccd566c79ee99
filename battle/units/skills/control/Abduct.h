#pragma once

#include <vector>

#include "battle/units/Unit.h"
#include "battle/units/skills/BaseBomb.h"
#include "engine/base/Ref.h"

/// A saucer lifts enemies off the field. Who is too heavy to get there in time falls back.
class Abduct final : public BaseBomb {
public:
    struct Lift {
        Ref<Unit> unit;
        Vec2 origin;
        Vec2 scale;  // of its figure on the ground
        float height = 0.0f;
    };

    void OnFrame() override;
    void OnFixedStep() override;

private:
    void Launch() override;
    void Seize(Unit& unit);
    void Move(Lift& lift);
    void Release(Lift& lift);

    static constexpr float LiftHeight = 1.8f;

    std::vector<Lift> lifts;
    float abductDuration = 0.0f;  // seconds left
};
REGISTER_COMPONENT(Abduct);
