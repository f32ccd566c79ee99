#pragma once

#include <chrono>
#include <vector>

#include "core/SingletonComponent.h"
#include "core/Tools.h"
#include "data/rewards/Deal.h"
#include "meta/events/sevendays/SevenDayGoals.h"

struct NoobSevenDayStepRewards;
struct NoobSevenDaysStruct;

/// The newcomers' seven pages of missions. Each day on which the player comes unlocks one more. The missions
/// pay vitality, which leads to the step rewards. The system listens to the `NoobSevenDays_…` keys of
/// `UIEvent`, also before the event begins, and uses the device's own clock.
class NoobSevenDaysSystem final : public SingletonComponent<NoobSevenDaysSystem> {
public:
    static constexpr int DayCount = 7;
    static constexpr std::chrono::days NOOBSEVENDAYSSYSTEMDURATION{10};
    static constexpr float CHECKTIME = 10.0f;  // real seconds between two checks of all missions

    void InitSystem();
    /// Begins the event, once, when the campaign has come far enough.
    bool TryUnlockSystem();
    static bool IsRunning();
    static std::chrono::milliseconds GetTimeLeft();
    /// Don't keep the reference.
    static NoobSevenDaysStruct& Record();

    void CheckAllMissionStates(NoobSevenDaysMissionType type = NoobSevenDaysMissionType::All);
    /// The day's missions in the order of the table, with their progress at the last check.
    std::vector<MissionProgress> GetMissionsOf(int day) const;
    static ShowRewardItemState GetState(const MissionProgress& mission);
    static std::vector<ShowRewardData> GetRewards(const NoobSevenDayMissions& mission);
    Receipt Claim(const NoobSevenDayMissions& mission);

    static ShowRewardItemState GetState(const NoobSevenDayStepRewards& step);
    static std::vector<ShowRewardData> GetRewards(const NoobSevenDayStepRewards& step);
    static Receipt Claim(const NoobSevenDayStepRewards& step);

    bool HasRewardOn(int day) const;
    bool HasReward() const;

    void OnFrame() override;

private:
    void Listen();
    template <NoobSevenDaysMissionType Type>
    void OnChange();
    template <NoobSevenDaysMissionType Type, auto Counter>
    void OnCount();
    void OnGainGem(int amount);

    std::vector<MissionProgress> missions;
    bool isEnterIconOnshow = false;  // whether it listens to the events
    float nowCheckTime = 0.0f;
};
