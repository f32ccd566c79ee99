#pragma once

#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/Tasks.h"
#include "ui/pages/BaseWindow.h"

/// Rewards that have been shown fly to where the player finds them: coins to their counter, equipment to its
/// tab. A node below "targets" bears the name of each type that flies. Dice and vitality have their counters
/// on their events' own pages, which are told and call `PlayFly` and `AddSound`.
class FlyContainer final : public BaseWindow {
public:
    void FlyRewards(const std::vector<ShowRewardData>& rewards);
    /// As many pieces as the reward's value, one after the other; cuts short what the system was sending.
    static void PlayFly(ParticleSystem& flight, const ShowRewardData& reward);
    /// A flight of its own, to a counter anywhere.
    void PlayFly(Object& counter, const ShowRewardData& reward);
    /// Jingles for as long as the pieces leave.
    void AddSound(const ShowRewardData& reward);

    /// However much it is; 10 to 19.
    int MAXPARTICLENUM = 10;
    int NowFlySoundNum = 0;

    void OnCreate() override;
    void OnDisable() override { NowFlySoundNum = 0; }

private:
    /// False for a key that names nothing.
    bool Fly(ShowRewardData& reward);
    ParticleSystem& GetIdleFlight();
    Routine PlayFlySound(float seconds, float between);

    Ref<Object> targets;
    Ref<Object> flights;  // the first is copied as needed

    FIELDS(FlyContainer, targets, flights);
};
REGISTER_COMPONENT(FlyContainer);
