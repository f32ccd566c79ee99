#pragma once

#include "battle/units/skills/BaseBomb.h"

/// Freezes and pushes, and hurts nobody.
class FrozenBomb final : public BaseBomb {
public:
    void OnFrame() override;

private:
    void SetLaunch() override;
    void Launch() override;
};
REGISTER_COMPONENT(FrozenBomb);
