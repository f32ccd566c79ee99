#pragma once

#include "battle/units/skills/BaseBomb.h"

/// A bomb that beeps faster and faster, then blows up.
class DelayBomb final : public BaseBomb {
public:
    void OnFrame() override;

private:
    void SetLaunch() override;
    void Launch() override;
};
REGISTER_COMPONENT(DelayBomb);
