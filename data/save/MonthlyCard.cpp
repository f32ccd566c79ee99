#include "data/save/MonthlyCard.h"

#include <algorithm>

int MonthlyCard::DaysLeft() const {
    return std::max(DaysOfAPurchase * static_cast<int>(purchases.size()) - static_cast<int>(days.Size()), 0);
}

void MonthlyCard::GoOnAfter(int day) {
    if (DaysLeft() > 0) daysFromcheckStartDay = std::max(daysFromcheckStartDay, day + DaysLeft());
}

void MonthlyCard::PassTo(int today) {
    const int lastGoneBy = daysFromcheckStartDay - DaysLeft();
    for (int day = lastGoneBy + 1; day < today && DaysLeft() > 0; ++day)
        days[day];  // nobody came, unless it is known
}

bool MonthlyCard::BeginDay(int today) {
    PassTo(today);
    const bool isKnown = days.Has(today);
    if (DaysLeft() > 0) days[today] = true;
    int& end = daysFromcheckStartDay;  // never an earlier one while the card goes on: the clock may be behind
    end = days.Has(today) ? std::max(end, today + DaysLeft()) : std::min(end, today - 1);
    return isKnown;
}

void MonthlyCard::GoBackTo(int today) {
    for (const auto& [day, isPaid] : OrderedMap(days))
        if (day >= today && !isPaid) days.Remove(day);
    GoOnAfter(today);
}
