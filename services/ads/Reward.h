#pragma once

#include "engine/time/Tasks.h"
#include "services/ads/AdUnits.h"

/// The rewarded ads. The first to load is the primary unit alone, then all units that the remote settings
/// name.
class Reward {
public:
    void loadAd(int delayMilliseconds);
    /// Returns false when the best ad was not ready; another one is then the best.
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
    int clickCount = 0;      // clicks on the ad that is shown
    bool isReceive = false;  // the player has watched enough of it
};
