/*
 * Runs the sign-in calendar on the save. signInCount holds the claimed days of this cycle,
 * signInDic what was claimed and doubled, and lastSignInTime prevents a second claim on the same
 * day. StateOf derives a day's state from them, while Claim and ClaimAgain pay through Settle with
 * a check, a draw and a mark. After the seventh claim MatchCycle must run before anything can be
 * claimed again, because the next day would be 8.
 */
#include "meta/events/signin/SignInCalendar.h"

#include "core/EventCenter.h"
#include "core/time/TimerSvc.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "engine/base/Numbers.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"

namespace {

constexpr int CalendarDays = 7;

SignInData& Calendar() {
    return PlayerData::Instance().data.signInData;
}

std::vector<ShowRewardData> OpenTotalRewards(int day) {
    std::vector<ShowRewardData> rewards;
    // The row is dereferenced untested, so the day must be in the table; Claim makes sure of that
    // in its check.
    for (const ShowRewardData& reward :
         SignInCalendar::GetRewards(*DataManager::Instance().GetData<SignIn>(day))) {
        if (reward.rewardType == ShowRewardType::Chest) {
            std::ranges::copy(Tools::GetChestRewardByShopSheetId(reward.rdKey), std::back_inserter(rewards));
        } else {
            rewards.push_back(reward);
        }
    }
    return Tools::FormatRewards(rewards);
}

}  // namespace

bool SignInCalendar::IsNewDay() {
    const auto day = static_cast<std::int64_t>(TimerSvc::DayMilliseconds);
    // Compares whole day numbers, not elapsed hours: a claim at 2.9 days and a look at 3.1 give 3
    // > 2, a new day. Without a checked server time no day is new, so nothing can be claimed.
    return TimerSvc::CheckServerTime() &&
           TimerSvc::GetTodayMillisecond() / day > Calendar().lastSignInTime / day;
}

int SignInCalendar::SignInDay() {
    return Calendar().signInCount + 1;
}

ShowRewardItemState SignInCalendar::StateOf(int day) {
    const SignInItemData* claimed = Calendar().signInDic.Find(day);
    // An entry alone doesn't prove a claim, since MatchCycle leaves one for the seventh day;
    // isSign decides.
    if (claimed && claimed->isSign) return ShowRewardItemState::Done;
    return IsNewDay() && day == SignInDay() ? ShowRewardItemState::Claim : ShowRewardItemState::Lock;
}

std::vector<ShowRewardData> SignInCalendar::GetRewards(const SignIn& row) {
    return RewardsOfColumns(row.rdTypeList, row.rdValueKey, row.rdValueList);
}

void SignInCalendar::MatchCycle() {
    // On the day of the seventh claim the full calendar stays as it is. The reset waits for the
    // next day.
    if (Calendar().signInCount < CalendarDays || !IsNewDay()) return;
    // Midnight may have passed during the video that doubles the last day.
    const bool isDoubled = Calendar().signInDic[CalendarDays].isVideo;
    Calendar().signInCount = 0;
    Calendar().signInDic.Clear();
    // This entry lets ClaimAgain still find the seventh day after the reset, and refuse it if it
    // was already doubled. Without isSign the day doesn't show as done.
    Calendar().signInDic[CalendarDays].isVideo = isDoubled;
}

Receipt SignInCalendar::Claim(int day) {
    const Receipt receipt = Settle({.source = DTLogEvent::common_source::signIn,
                                    .check =
                                        [day] {
                                            // The state is asked again here, so a cell drawn
                                            // earlier can't claim a day whose turn has passed.
                                            return StateOf(day) == ShowRewardItemState::Claim &&
                                                   DataManager::Instance().GetData<SignIn>(day);
                                        },
                                    .draw = [day] { return OpenTotalRewards(day); },
                                    .mark =
                                        [day] {
                                            // These three writes belong together: the count moves
                                            // on to the next day, the time closes today, and the
                                            // entry makes this day done. Without the time, the
                                            // next day could be claimed at once.
                                            ++Calendar().signInCount;
                                            Calendar().lastSignInTime = Truncate64(TimerSvc::serverTime);
                                            // Replaces the whole entry, so isVideo falls back to
                                            // false and the new claim can be doubled.
                                            Calendar().signInDic[day] = {.isSign = true};
                                        }});
    if (!receipt) return receipt;
    SocialManager::Instance().LogEvent_DIC("sign_in", {{"signin_day", std::to_string(day)}});
    SocialManager::Instance().LogEvent("Game_SignIN", "Day" + std::to_string(Calendar().totalSignInCount));
    EventCenter::Broadcast(UIEvent::UPDATE_DAILY_LIVENESS_GUI);
    // The badges depend on what the mark has just written, so they are updated after it.
    RedDotSystem::Instance().UpdateRedDotState("Menu_SignIn_Root");
    RedDotSystem::Instance().UpdateRedDotState("DailyMission_SignIn_Root");
    return receipt;
}

Receipt SignInCalendar::ClaimAgain(int day) {
    const Receipt receipt = Settle({.source = DTLogEvent::common_source::signIn,
                                    .check =
                                        [day] {
                                            const SignInItemData* claimed = Calendar().signInDic.Find(day);
                                            // Doesn't ask for a new day, because the claim itself
                                            // has already used up today. isVideo limits the repeat
                                            // to one.
                                            return claimed && !claimed->isVideo;
                                        },
                                    .draw = [day] { return OpenTotalRewards(day); },
                                    .mark = [day] { Calendar().signInDic[day].isVideo = true; }});
    if (receipt)
        SocialManager::Instance().LogEvent("Game_SignIN",
                                           "videoDay" + std::to_string(Calendar().totalSignInCount));
    return receipt;
}
