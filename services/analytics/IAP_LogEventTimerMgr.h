#pragma once

#include "core/SingletonComponent.h"

/// Counts the seconds of play, at the game's speed.
class IAP_LogEventTimerMgr final : public SingletonComponent<IAP_LogEventTimerMgr> {
public:
    void OnFrame() override;

private:
    float interTimer = 0.0f;
};
