#pragma once

#include "core/Singleton.h"

/// The newcomer's seven days. Hears what happens through the `NoobSevenDays_…` keys of `UIEvent`.
class NoobSevenDaysSystem final : public Singleton<NoobSevenDaysSystem> {
public:
    void InitSystem();
};
