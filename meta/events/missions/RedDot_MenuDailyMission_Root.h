#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badges of the mission window's tabs, and of its button.
class RedDot_MenuDailyMission_Root final : public RedDotGroup {
public:
    void Init() override;
    /// Updates the badges for the missions of the day and of the week.
    static void UpdateMissions();
    static void UpdateAll();
};
REGISTER_COMPONENT(RedDot_MenuDailyMission_Root);
