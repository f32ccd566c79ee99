#pragma once

#include "battle/units/skills/BaseBomb.h"

/// Beeps ever faster, then blows up.
class DelayBomb final : public BaseBomb {
public:
    void OnFrame() override;

private:
    void SetLaunch() override;
    void Launch() override;
};
REGISTER_COMPONENT(DelayBomb);
