#pragma once

#include "core/Singleton.h"

/// The rewards of the growth fund and what has been claimed of them.
class GrowthFundSystem final : public Singleton<GrowthFundSystem> {
public:
    void Init();
};
