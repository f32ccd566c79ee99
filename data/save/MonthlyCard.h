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

/// The purchases of a card, thirty days each, and the days that are used up. What is left follows from both,
/// so they are all that has to be put together when one copy of a game takes another one's place.
struct MonthlyCard {
    static constexpr int DaysOfAPurchase = 30;

    MonthlyCardBonusValue _monthlyCardBonusValue;
    int daysFromcheckStartDay = 0;       // the date of the last active day; the days left lead up to it
    std::vector<std::string> purchases;  // by names that are the same in all copies of the game
    OrderedMap<int, bool> days;          // date that is used up -> whether it has paid into this purse

    /// Returns how many days are still to begin.
    int DaysLeft() const;
    /// Returns the first date that is used up even if nobody comes.
    int FirstLeft() const;
    bool HasPaid(int day) const;
    /// Puts the end off until all days left fit in after that one.
    void GoOnAfter(int day);
    /// Uses up that day unpaid, unless it is used up already or none is left.
    void UseUp(int day);
    /// Unpaid days from that one on are left again: a clock that was wrong has used them up.
    void GiveBackFrom(int day);
    /// Uses up the days before today on which nobody came.
    void PassTo(int today);
    /// Uses up today, if one is left, and the card pays: what isn't claimed comes by letter. Returns whether
    /// it had paid for today before.
    bool BeginDay(int today);

    bool operator==(const MonthlyCard&) const = default;

    FIELDS(MonthlyCard, _monthlyCardBonusValue, daysFromcheckStartDay, purchases, days);
};

/// A mail that brings what the cards paid on days on which it wasn't claimed.
struct CardLetter {
    std::vector<ShowRewardData> rewards;
    bool isClaimed = false;
    bool isDateWrong = false;  // it was written while the clock was wrong, or waited then

    bool operator==(const CardLetter&) const = default;

    FIELDS(CardLetter, rewards, isClaimed, isDateWrong);
};
