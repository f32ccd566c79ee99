#pragma once

#include <string>
#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"

/// What an active monthly card adds.
struct MonthlyCardBonusValue {
    float afkBounsRate = 0.0f;
    int quickAfkCountPlus = 0;
    int powerLimitUp = 0;
    bool unLockSpeedFour = false;
    int dailyGemCount = 0;
    int dailyVideoTicketCount = 0;

    bool operator==(const MonthlyCardBonusValue&) const = default;

    FIELDS(MonthlyCardBonusValue, afkBounsRate, quickAfkCountPlus, powerLimitUp, unLockSpeedFour,
           dailyGemCount, dailyVideoTicketCount);
};

/// What was bought of a card, and the days that have gone by since. What is left follows from both, so they
/// are all that has to be put together when one copy of a game takes another one's place.
struct MonthlyCard {
    static constexpr int DaysOfAPurchase = 30;

    MonthlyCardBonusValue _monthlyCardBonusValue;
    int daysFromcheckStartDay = 0;       // the last day on which the card is active
    std::vector<std::string> purchases;  // by the names of their deeds
    OrderedMap<int, bool> days;          // day that has gone by -> whether it paid, or nobody came

    /// Returns how many days are still to begin.
    int DaysLeft() const;
    /// They begin after that day at the earliest.
    void GoOnAfter(int day);
    /// The days before that one have gone by, whether or not anybody came.
    void PassTo(int today);
    /// The card pays for that day, if any are left. Returns whether it has done so before.
    bool BeginDay(int today);
    /// The clock was turned back: days ahead on which nobody came are still to begin, after today.
    void GoBackTo(int today);

    bool operator==(const MonthlyCard&) const = default;

    FIELDS(MonthlyCard, _monthlyCardBonusValue, daysFromcheckStartDay, purchases, days);
};

/// A mail that brings what the cards paid on days on which it wasn't claimed.
struct CardLetter {
    std::vector<ShowRewardData> rewards;
    bool isClaimed = false;

    bool operator==(const CardLetter&) const = default;

    FIELDS(CardLetter, rewards, isClaimed);
};
