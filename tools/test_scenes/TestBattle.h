#pragma once

#include <vector>

#include "engine/base/Registration.h"

class Unit;

/// Lets the units below its object walk to the right, without a map. The keys up and down change their speed.
class TestBattle final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    void OnFixedStep() override;

private:
    std::vector<Ref<Unit>> units;

    FIELDS(TestBattle);
};
REGISTER_COMPONENT(TestBattle);
