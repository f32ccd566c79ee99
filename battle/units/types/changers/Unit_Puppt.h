#pragma once

#include "battle/units/Unit.h"

/// Comes down from above. Until it stands it does nothing, and nothing hits it.
class Unit_Puppt final : public Unit {
public:
    void Init(const UnitSheet& sheet) override;

protected:
    void GetAnimation() override;
    void UpdateState() override;

private:
    const PuppetClip* create = nullptr;
    bool hasComeDown = false;
};

REGISTER_COMPONENT(Unit_Puppt);
