#pragma once

#include "core/Singleton.h"

/// Tells analytics what the player buys.
class IAPLogDataMgr final : public Singleton<IAPLogDataMgr> {
public:
    void Init();
};
