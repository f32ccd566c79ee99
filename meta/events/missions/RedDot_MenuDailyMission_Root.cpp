/*
 * Registers the badges of the mission button and of its three tabs, and updates them on request.
 * Each tab has its own test, and the button's test joins all three, so a reward on any tab also
 * marks the button. Init must run first, as it builds the tree that the updates refer to by name.
 */
#include "meta/events/missions/RedDot_MenuDailyMission_Root.h"

#include "data/save/PlayerData.h"
#include "meta/events/missions/ActivityChests.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/signin/SignInCalendar.h"
#include "ui/badges/RedDotSystem.h"

namespace {

// Serves both as the button's own name and as the parent of the tabs, so the two must stay the
// same.
constexpr auto MissionsButtonBadge = "Menu_DailyMission_Root";

bool HasDailyReward() {
    return ActivityChests::HasReadyChest(ActivityChests::Track::DailyMission) ||
           DailyMissionManager::Instance().CheckDailyMissionRedDot();
}
bool HasWeeklyReward() {
    return ActivityChests::HasReadyChest(ActivityChests::Track::WeeklyMission) ||
           DailyMissionManager::Instance().CheckWeeklyMissionRedDot();
}
bool HasSignInReward() {
    // Lights for a new day to sign in, or for a chest of that track that is ready.
    return SignInCalendar::IsNewDay() || ActivityChests::HasReadyChest(ActivityChests::Track::SignIn);
}

}  // namespace

void RedDot_MenuDailyMission_Root::Init() {
    RedDotSystem::Instance().InitlizateRedDotTree({
        BadgeWhen("DailyMission_Daily_Root", MissionsButtonBadge, HasDailyReward),
        BadgeWhen("DailyMission_Weekly_Root", MissionsButtonBadge, HasWeeklyReward),
        BadgeWhen("DailyMission_SignIn_Root", MissionsButtonBadge, HasSignInReward),
        BadgeWhen(MissionsButtonBadge, "",
                  [] {
                      // Also lit without any reward, until the player has opened the feature for
                      // the first time and it counts as read.
                      return HasDailyReward() || HasWeeklyReward() || HasSignInReward() ||
                             !PlayerData::Instance().IsReadFunc(Feature::DailyMissions);
                  }),
    });
    UpdateAll();
}

// Updates the two mission tabs only. A change in the sign-in calendar needs UpdateAll.
void RedDot_MenuDailyMission_Root::UpdateMissions() {
    RedDotSystem::Instance().UpdateRedDotState("DailyMission_Daily_Root");
    RedDotSystem::Instance().UpdateRedDotState("DailyMission_Weekly_Root");
}

void RedDot_MenuDailyMission_Root::UpdateAll() {
    RedDotSystem::Instance().UpdateParentToChildNode(MissionsButtonBadge);
}
