#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the seven days: one for each day, and one for the event's button.
class RedDot_MenuNoobSevenDays_Root final : public RedDotGroup {
public:
    void Init() override;
    static void UpdateNoobSevenDaysRedDot();
};
REGISTER_COMPONENT(RedDot_MenuNoobSevenDays_Root);
