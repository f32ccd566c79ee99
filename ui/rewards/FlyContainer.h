#pragma once

#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/Tasks.h"
#include "ui/pages/BaseWindow.h"

/// Lets rewards that have been shown fly to where the player finds them: coins to their counter, equipment to
/// its tab. A node below "targets" bears the name of each type that flies. Dice and vitality have their
/// counters on the pages of their own events; those are told by a message and call `PlayFly` and `AddSound`.
class FlyContainer final : public BaseWindow {
public:
    void FlyRewards(const std::vector<ShowRewardData>& rewards);
    /// Sends as many pieces as the reward's value, one after the other; stops what the particle system was
    /// still sending.
    static void PlayFly(ParticleSystem& flight, const ShowRewardData& reward);
    /// Starts a flight of its own to a counter, which may be anywhere.
    void PlayFly(Object& counter, const ShowRewardData& reward);
    /// Plays jingles for as long as pieces leave.
    void AddSound(const ShowRewardData& reward);

    /// The most pieces that fly for one reward; 10 to 19, drawn anew for each window.
    int MAXPARTICLENUM = 10;
    int NowFlySoundNum = 0;

    void OnCreate() override;
    void OnDisable() override { NowFlySoundNum = 0; }

private:
    /// Returns false when the reward's key is wrong.
    bool Fly(ShowRewardData& reward);
    ParticleSystem& GetIdleFlight();
    Routine PlayFlySound(float seconds, float between);

    Ref<Object> targets;
    Ref<Object> flights;  // its first child is cloned when more are needed

    FIELDS(FlyContainer, targets, flights);
};
REGISTER_COMPONENT(FlyContainer);
