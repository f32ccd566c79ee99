#pragma once

#include "battle/traps/types/laser/Projectile_5028_LaserScatter.h"

/// Shows a laser's ray in another of its colours in each frame.
class TestScript final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    Ref<Projectile_5028_LaserScatter> ray;

    FIELDS(TestScript, ray);
};
REGISTER_COMPONENT(TestScript);
