#pragma once

#include "core/Singleton.h"

/// The monthly cards and their daily rewards.
class MonthlyCardSystem final : public Singleton<MonthlyCardSystem> {
public:
    void Init();
    /// Mails the rewards of past days that were not claimed.
    void CheckNotGetMonthlyReward();
    /// Each time the menu begins.
    void CheckTodayMonthlyCard();
};
