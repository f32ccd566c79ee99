#pragma once

#include "engine/base/Registration.h"
#include "ui/badges/RedDotRoot.h"

/// The badge of the achievements' button. It shows while a layer or a group's chest can be claimed.
class RedDot_Achievement_Root final : public RedDotGroup {
public:
    void Init() override;
    static void UpdateAchievementRedDot();
};
REGISTER_COMPONENT(RedDot_Achievement_Root);
