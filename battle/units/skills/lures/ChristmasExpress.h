#pragma once

#include <vector>

#include "battle/units/skills/lures/LureBomb.h"

/// A parcel whose blast leaves a trouble on each victim, drawn for each anew. No hero has it.
class ChristmasExpress final : public LureBomb {
public:
    int AllureValue() const override;

private:
    void OnHit(IHittable& target) override;
    float ValueOf(StateType state) const;

    std::vector<StateType> statePool;

    DERIVED_FIELDS(ChristmasExpress, BaseBomb, statePool);
};
REGISTER_COMPONENT(ChristmasExpress);
