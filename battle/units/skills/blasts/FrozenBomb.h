#pragma once

#include "battle/units/skills/BaseBomb.h"

/// A bomb that freezes and pushes enemies without hurting them.
class FrozenBomb final : public BaseBomb {
public:
    void OnFrame() override;

private:
    void SetLaunch() override;
    void Launch() override;
};
REGISTER_COMPONENT(FrozenBomb);
