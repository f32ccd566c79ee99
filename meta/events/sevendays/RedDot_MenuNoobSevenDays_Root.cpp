/*
 * Builds a tree of badges with the event's button above and the seven days below it, each with its
 * own condition asked of the system. The tree must be handed over before the first update, which
 * starts from the button's badge.
 */
#include "meta/events/sevendays/RedDot_MenuNoobSevenDays_Root.h"

#include <array>

#include "meta/events/sevendays/NoobSevenDaysSystem.h"
#include "ui/badges/RedDotSystem.h"

namespace {

constexpr auto SevenDaysBadge = "Menu_NoobSevenDaysButton";
// In the order of the days, index 0 being day 1. A larger DayCount needs more names here, or `at`
// throws.
constexpr std::array DayBadges{"NoobSevenDays_DayOne",  "NoobSevenDays_DayTwo",  "NoobSevenDays_DayThree",
                               "NoobSevenDays_DayFour", "NoobSevenDays_DayFive", "NoobSevenDays_DaySix",
                               "NoobSevenDays_DaySeven"};

}  // namespace

void RedDot_MenuNoobSevenDays_Root::Init() {
    std::vector badges{
        BadgeWhen(SevenDaysBadge, "", [] { return NoobSevenDaysSystem::Instance().HasReward(); })};
    for (int day = 1; day <= NoobSevenDaysSystem::DayCount; ++day)
        badges.push_back(BadgeWhen(DayBadges.at(static_cast<std::size_t>(day - 1)), SevenDaysBadge,
                                   [day] { return NoobSevenDaysSystem::Instance().HasRewardOn(day); }));
    RedDotSystem::Instance().InitlizateRedDotTree(std::move(badges));
    UpdateNoobSevenDaysRedDot();
}

void RedDot_MenuNoobSevenDays_Root::UpdateNoobSevenDaysRedDot() {
    RedDotSystem::Instance().UpdateParentToChildNode(SevenDaysBadge);
}
