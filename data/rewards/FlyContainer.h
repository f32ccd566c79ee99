#pragma once

#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/Tasks.h"
#include "ui/pages/BaseWindow.h"

/// Rewards that have been shown fly to where the player finds them: coins to their counter, equipment to its
/// tab. A node below "targets" bears the name of each type that flies.
class FlyContainer final : public BaseWindow {
public:
    void FlyRewards(std::vector<ShowRewardData> rewards);

private:
    ParticleSystem& GetIdleFlight();
    Routine PlayFlySound(int pieces);

    Ref<Object> targets;
    Ref<Object> flights;  // the first is copied as needed

    FIELDS(FlyContainer, targets, flights);
};
REGISTER_COMPONENT(FlyContainer);
