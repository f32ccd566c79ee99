#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "engine/scene/Object.h"

/// What the frame of the game asks of features that are built on top of it. Each feature fills in its own
/// lines:
///     struct AchievementFeature {
///         static void Connect(FeatureHooks& hooks) { hooks.InitAchievements = [] { … }; }
///     };
///     REGISTER_FEATURE(AchievementFeature)
/// Until then, what stands here answers for it.
struct FeatureHooks {
    using Step = std::function<void()>;

    // At the start of the game, in this order; the save, the tables and the clock are there.
    Step InitMonthlyCards = [] {};
    Step InitAchievements = [] {};
    Step InitDailyMissions = [] {};
    Step InitCollectStars = [] {};
    Step InitGrowthFund = [] {};
    Step InitBattlePass = [] {};
    Step LaunchAFKBonus = [] {};
    Step InitRanking = [] {};
    Step InitPurchaseLog = [] {};
    Step InitBoardMissions = [] {};
    Step InitSevenDays = [] {};
    Step InitMail = [] {};
    Step MailMonthlyRewards = [] {};
    Step CompleteHandbook = [] {};
    /// The first start leads into the tutorial's battle; without one, to the menu.
    bool hasTutorial = false;
    /// The account's group is known: 0 A, 1 B.
    std::function<void(int group)> SetAnalyticsGroup = [](int) {};
    /// The advertisements' settings have arrived with the remote ones.
    Step InitAds = [] {};

    // Each time the menu begins, in this order
    /// What is unlocked so far needs no announcement.
    Step RecordUnlockedFunctions = [] {};
    /// The home window is open: the shop's offers of the day.
    Step RefreshShop = [] {};
    /// Announces what the last battle has unlocked. Not during a guide.
    Step ShowUnlockedFunctions = [] {};
    Step CheckMonthlyCard = [] {};
    /// Before the mail box opens: fetches what the service has for everybody, and answers whether it came.
    std::function<void(std::function<void(bool)> answer)> LoadMail = [](const auto& answer) { answer(true); };

    // While the game runs
    /// A new local day: counts the sign-in and draws the day's missions.
    Step RenewDailyMissions;
    /// Twice a second: the board event's mission for the time played today.
    Step CheckPlayTimeMission = [] {};
    /// Another save has taken the place of the old one.
    Step ReloadDailyMissions = [] {};
    Step ResetFunctionUnlock = [] {};
    std::function<bool()> HasPaidBattlePass = [] { return false; };
    /// Its season runs.
    std::function<bool()> IsBattlePassOpen = [] { return true; };

    // Battle
    /// Empties the pool of projectiles and tells it their templates.
    Step InitProjectiles = [] {};
    std::function<bool()> IsBattleRunning = [] { return false; };
    std::function<int()> GetWaveNumber = [] { return 0; };
    Step ResetBattleAnalytics = [] {};
    Step CheckUnitAchievements = [] {};
    /// A level begins: what achievements count within one battle starts anew.
    Step ResetAchievementCounters = [] {};
    /// The tutorial's page looks whether its step is done.
    std::function<void(Object& guidePage)> DoGuideStep = [](Object&) {};

    /// A daily mission has come on by so much.
    std::function<void(std::string_view mission, int amount)> ReportMission = [](std::string_view, int) {};
    /// Counts the battle for missions, before its result is shown.
    std::function<void(bool isWin)> ReportBattleEnd = [](bool) {};
    /// A level is won; the ranking wants to know in what time.
    std::function<void(int level, int stars, std::int64_t milliseconds)> RankWonLevel = [](int, int,
                                                                                           std::int64_t) {};

    // Pages of other features that are opened here
    /// 0 gold, 1 gems, 2 cards, 3 blueprints, and how much of it is missing.
    std::function<void(Object& page, int kind, int missing)> SetAcquisitionRoute = [](Object&, int, int) {};
    /// A pushed page has opened; `info` is what it was pushed with.
    std::function<void(Object& page, const struct PushItem& item)> PreparePushedPage = [](Object&,
                                                                                          const PushItem&) {};

    FeatureHooks();
};

FeatureHooks& Features();

#define REGISTER_FEATURE(Type) static_assert(sizeof(Type) > 0)

namespace Register {
template <class Feature>
void FEATURE(std::string_view) {
    Feature::Connect(Features());
}
}  // namespace Register
