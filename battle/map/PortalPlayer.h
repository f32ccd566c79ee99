#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tasks.h"

/// The home portal: shows the hearts and the shield that are left, and the hero who guards it.
class PortalPlayer final : public Component {
public:
    void OnCreate() override;
    void OnStart() override;

private:
    void RefreshHpValue(int change);
    void RefreshShieldValue(int lost);

    int maxHp = 0;
    int maxShield = 0;
    int lastHeart = 0;
};
