#pragma once

#include <cstddef>
#include <vector>

#include "data/GameTypes.h"
#include "data/rewards/Deal.h"
#include "engine/base/CallBack.h"
#include "engine/base/Ref.h"

struct DailyMissionStruct;
struct DailyTasks;

/// The values of the column `missionGroup`.
enum class MissionGroup { Normal, Pass, Video, Weekly };

/// One mission of the day or the week, which refers to its entry in the save. It lives until the lists are
/// made anew; hold it by `Ref`.
class DailyMission final : public Referable {
public:
    struct Claim {
        Receipt rewards;
        Receipt chest;  // the contents of a chest that is among the rewards
    };

    DailyMission(const DailyTasks& row, std::size_t place) : row(&row), place(place) {}

    const DailyTasks& SheetData() const { return *row; }
    DailyMissionType Type() const;
    MissionGroup Group() const;
    /// The pass's experience comes last in the list, while a pass is open that can take it.
    std::vector<ShowRewardData> RewardList() const;
    bool IsChestReward() const;
    /// The shop's row of the chest that is among the rewards.
    int GetChestId() const;

    int CurCount() const;
    int DestinationCount() const;
    bool IsComplete() const { return CurCount() >= DestinationCount(); }
    bool IsSendReward() const;
    /// A mission of the pass is offered only while a season runs, and pays only with the golden pass.
    bool IsOffered() const;
    bool IsPaid() const;
    bool IsReportRedDot() const { return IsComplete() && !IsSendReward() && IsOffered() && IsPaid(); }
    bool CanChange() const;
    /// Missions with a higher weight stand further up in the list.
    int WeightInUIpanel() const;

    /// False when nothing has changed. The caller saves.
    bool AddProgress(int increment);
    /// Turns this into another mission of its group. False, without a change, when there is none.
    bool Change();
    Claim SendReward();
    /// Grants the rewards of a claim once more, except the activity points. Called after a video.
    static Receipt SendAgain(const Receipt& claimed);

    CallBack<> OnComplete;
    CallBack<> OnDataChange;

private:
    /// Null when another save has replaced the one that the mission belongs to.
    DailyMissionStruct* FindEntry() const;
    void Complete();

    const DailyTasks* row;
    std::size_t place;  // index in the save's list
};
