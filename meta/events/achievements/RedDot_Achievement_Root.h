#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the achievements' button: a layer or a group's chest waits.
class RedDot_Achievement_Root final : public RedDotGroup {
public:
    void Init() override;
    static void UpdateAchievementRedDot();
};
REGISTER_COMPONENT(RedDot_Achievement_Root);
