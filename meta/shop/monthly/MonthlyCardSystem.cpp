#include "meta/shop/monthly/MonthlyCardSystem.h"

void MonthlyCardSystem::Init() {}

void MonthlyCardSystem::CheckNotGetMonthlyReward() {}

void MonthlyCardSystem::CheckTodayMonthlyCard() {}
