#pragma once

#include <optional>
#include <vector>

#include "core/SingletonComponent.h"
#include "data/rewards/Deal.h"
#include "engine/time/Tasks.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/achievements/BattleTallies.h"

struct Achievement;

/// The groups that achievements are shown in, each with a chest.
enum class achievementType { Role, Trap, Equip, PowerBoost, MainLine, Challenge, Trial, Special, Count };

/// Keeps the layers of all achievements. A layer is first open, then complete, then claimed. An achievement
/// completes its layers in order, at most one in each frame.
class AchievementBook final : public SingletonComponent<AchievementBook> {
public:
    struct AchievementProgress {
        int loopLayer = 0;  // the first layer that isn't claimed, or the last one
        float nowProgress = 0.0f;
        float maxProgress = 0.0f;
    };
    struct Group {
        /// Achievements with something to claim come first, finished ones last.
        std::vector<const Achievement*> rows;
        int completeLayers = 0;
        int layers = 0;
        bool hasClaimableLayer = false;
        bool isChestOpened = false;

        bool IsComplete() const { return completeLayers >= layers; }
        bool IsChestReady() const { return layers > 0 && IsComplete() && !isChestOpened; }
        bool HasBadge() const { return hasClaimableLayer || IsChestReady(); }
    };

    /// Gives the save a record for every layer that has none.
    static void MatchSavedLayers();

    /// Completes the achievements of this kind that have reached their target.
    void Check(LogicType type, bool isAtEndOfBattle = false);
    void Check(const Achievement& row);
    void CheckAllAchievements();
    /// Completes the achievement's next layer, in the next frame.
    void Accomplish(const Achievement& row);

    /// The target of the first layer that is not complete.
    static float GetNowCompleteJudgmentValue(const Achievement& row);
    AchievementProgress GetProgress(const Achievement& row) const;
    static bool IsClaimable(const Achievement& row);
    static bool isAllGotAchievement(const Achievement& row);
    static Group GetGroup(achievementType type);

    static ShowRewardData GetReward(const Achievement& row);
    static std::vector<ShowRewardData> GetChestRewards(achievementType type);
    Receipt ClaimLayer(const Achievement& row);
    /// The two halves of a claim, which can also be called alone. The first marks the earliest complete layer
    /// as claimed; the second grants and shows the row's rewards, except chests.
    static void SendAccomplishedToGot(const Achievement& row);
    static Task<> SendReward(const Achievement& row);
    static Receipt OpenChest(achievementType type);

    static float GetLayerTarget(const Achievement& row, int layer);

    void OnFrame() override;

    BattleTallies battle;

private:
    std::vector<const Achievement*> notYetUpdateachievements;
};
