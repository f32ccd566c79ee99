#pragma once

#include "engine/time/Tasks.h"
#include "services/ads/AdUnits.h"

/// The rewarded ads: first the primary unit alone, then all that the remote settings name.
class Reward {
public:
    void loadAd(int delayMilliseconds);
    /// False when it was not ready, and is no longer the best.
    bool ShowBest(const std::string& ActionName);
    void OnEvent(const AdEvent& event);

    AdUnits units;

private:
    static Task<> LoadAfter(float seconds);
    static Task<> LoadWhenTheListHasCome();
    void OnLoaded(const AdInfo& ad);
    void OnHidden(const AdEvent& event);

    int retryAttempt = 0;
    bool isFirstLoaded = false;
    int clickCount = 0;      // on the ad that is shown
    bool isReceive = false;  // it has earned its reward
};
