#pragma once

#include <cstddef>
#include <vector>

#include "core/CallBack.h"
#include "data/GameTypes.h"
#include "data/rewards/Deal.h"
#include "engine/base/Ref.h"

struct DailyMissionStruct;
struct DailyTasks;

/// A mission's row says which of these it belongs to.
enum class MissionGroup { Normal, Pass, Video, Weekly };

/// One mission of the day or the week: a view of its entry in the save. Lives until the lists are made anew;
/// hold it by `Ref`.
class DailyMission final : public Referable {
public:
    struct Claim {
        Receipt rewards;
        Receipt chest;  // what was in it, when one is among the rewards
    };

    DailyMission(const DailyTasks& row, std::size_t place) : row(&row), place(place) {}

    const DailyTasks& SheetData() const { return *row; }
    DailyMissionType Type() const;
    MissionGroup Group() const;
    /// The pass's experience comes last.
    std::vector<ShowRewardData> RewardList() const;
    bool IsChestReward() const;
    /// The shop's row of the chest among its rewards.
    int GetChestId() const;

    int CurCount() const;
    int DestinationCount() const;
    bool IsComplete() const { return CurCount() >= DestinationCount(); }
    bool IsSendReward() const;
    /// A mission of the pass is only there while a season runs, and only pays with the golden pass.
    bool IsOffered() const;
    bool IsPaid() const;
    bool IsReportRedDot() const { return IsComplete() && !IsSendReward() && IsOffered() && IsPaid(); }
    bool CanChange() const;
    /// The higher, the further up in the list.
    int WeightInUIpanel() const;

    /// False when nothing has changed. Whoever reports saves.
    bool AddProgress(int increment);
    /// Becomes another mission of its group; false, and no change, when there is none.
    bool Change();
    Claim SendReward();
    /// What a video adds to a claim: the same again, but for the activity points.
    static Receipt SendAgain(const Receipt& claimed);

    CallBack<> OnComplete;
    CallBack<> OnDataChange;

private:
    /// None when another save has taken the place of its own.
    DailyMissionStruct* FindEntry() const;
    void Complete();

    const DailyTasks* row;
    std::size_t place;  // in the save's list
};
