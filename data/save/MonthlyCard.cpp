#include "data/save/MonthlyCard.h"

#include <algorithm>
#include <utility>

int MonthlyCard::DaysLeft() const {
    return std::max(DaysOfAPurchase * static_cast<int>(purchases.size()) - static_cast<int>(days.Size()), 0);
}

void MonthlyCard::GoOnAfter(int day) {
    if (DaysLeft() > 0) daysFromcheckStartDay = std::max(daysFromcheckStartDay, day + DaysLeft());
}

void MonthlyCard::UseUp(int day) {
    if (DaysLeft() > 0 && !days.Has(day)) days[day] = false;
}

void MonthlyCard::GiveBackFrom(int today) {
    for (const auto& [day, isPaid] : OrderedMap(days))
        if (day >= today && !isPaid) days.Remove(day);
}

void MonthlyCard::PassTo(int today) {
    GiveBackFrom(today);
    const int lastUsed = daysFromcheckStartDay - DaysLeft();
    for (int day = lastUsed + 1; day < today && DaysLeft() > 0; ++day)
        UseUp(day);
}

bool MonthlyCard::BeginDay(int today) {
    PassTo(today);
    UseUp(today);
    int& end = daysFromcheckStartDay;
    if (!days.Has(today)) {
        end = std::min(end, today - 1);  // sooner than planned, if it has paid for other dates
        return false;
    }
    end = std::max(end, today + DaysLeft());  // never sooner while it goes on: the clock may be behind
    return std::exchange(days[today], true);
}
