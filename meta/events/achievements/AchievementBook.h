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

/// The layers of all achievements: each is open, then complete, then claimed. They complete in order, and one
/// of an achievement at most in a frame.
class AchievementBook final : public SingletonComponent<AchievementBook> {
public:
    struct AchievementProgress {
        int loopLayer = 0;  // the first that is not claimed, or the last
        float nowProgress = 0.0f;
        float maxProgress = 0.0f;
    };
    struct Group {
        /// Those with something to claim first, the finished ones last.
        std::vector<const Achievement*> rows;
        int completeLayers = 0;
        int layers = 0;
        bool hasClaimableLayer = false;
        bool isChestOpened = false;

        bool IsComplete() const { return completeLayers >= layers; }
        bool IsChestReady() const { return layers > 0 && IsComplete() && !isChestOpened; }
        bool HasBadge() const { return hasClaimableLayer || IsChestReady(); }
    };

    /// Gives the save a record for every layer.
    static void MatchSavedLayers();

    /// Completes those of the kind that have reached their target.
    void Check(LogicType type, bool isAtEndOfBattle = false);
    void Check(const Achievement& row);
    void CheckAllAchievements();
    /// With the next frame.
    void Accomplish(const Achievement& row);

    /// Of the first layer that is not complete.
    static float GetNowCompleteJudgmentValue(const Achievement& row);
    AchievementProgress GetProgress(const Achievement& row) const;
    static bool IsClaimable(const Achievement& row);
    static bool isAllGotAchievement(const Achievement& row);
    static Group GetGroup(achievementType type);

    static ShowRewardData GetReward(const Achievement& row);
    static std::vector<ShowRewardData> GetChestRewards(achievementType type);
    Receipt ClaimLayer(const Achievement& row);
    /// The halves of a claim, each alone: the first complete layer counts as claimed; the row's rewards, but
    /// for chests, are granted and shown.
    static void SendAccomplishedToGot(const Achievement& row);
    static Task<> SendReward(const Achievement& row);
    static Receipt OpenChest(achievementType type);

    static float GetLayerTarget(const Achievement& row, int layer);

    void OnFrame() override;

    BattleTallies battle;

private:
    std::vector<const Achievement*> notYetUpdateachievements;
};
