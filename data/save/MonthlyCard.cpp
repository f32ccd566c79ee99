#include "data/save/MonthlyCard.h"

#include <algorithm>
#include <utility>

int MonthlyCard::DaysLeft() const {
    return std::max(DaysOfAPurchase * static_cast<int>(purchases.size()) - static_cast<int>(days.Size()), 0);
}

bool MonthlyCard::HasPaid(int day) const {
    const bool* const isPaid = days.Find(day);
    return isPaid && *isPaid;
}

int MonthlyCard::FirstLeft() const {
    return daysFromcheckStartDay - DaysLeft() + 1;
}

void MonthlyCard::GoOnAfter(int day) {
    if (DaysLeft() > 0) daysFromcheckStartDay = std::max(daysFromcheckStartDay, day + DaysLeft());
}

void MonthlyCard::UseUp(int day) {
    if (DaysLeft() > 0 && !days.Has(day)) days[day] = false;
}

void MonthlyCard::GiveBackFrom(int day) {
    for (const auto& [used, isPaid] : OrderedMap(days))
        if (used >= day && !isPaid) days.Remove(used);
}

void MonthlyCard::PassTo(int today) {
    GiveBackFrom(today);
    for (int day = FirstLeft(); day < today && DaysLeft() > 0; ++day)
        UseUp(day);
}

bool MonthlyCard::BeginDay(int today) {
    PassTo(today);
    UseUp(today);
    int& end = daysFromcheckStartDay;
    if (!days.Has(today)) {
        end = std::min(end, today - 1);  // none is left: it is over, whenever it was to end
        return false;
    }
    end = std::max(end, today + DaysLeft());  // never sooner: today may be too early a date
    return std::exchange(days[today], true);
}
