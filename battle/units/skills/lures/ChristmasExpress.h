#pragma once

#include <vector>

#include "battle/units/skills/lures/LureBomb.h"

/// A parcel whose blast puts each victim into a random state, drawn for each anew. No hero has this skill.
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
