#pragma once

#include "battle/units/Unit.h"
#include "battle/units/skills/BaseBomb.h"

/// Throws some enemies back to a start of their route, one after the other.
class Portal final : public BaseBomb {
private:
    void Init() override;
    bool ScoutCallBack(Unit& unit) const override;
    void SetLaunch() override;
    void ThrowBack();
    void ArmAgain();

    int portalCount = 0;
};
REGISTER_COMPONENT(Portal);
