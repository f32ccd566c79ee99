#pragma once

#include "engine/time/Tasks.h"
#include "services/ads/AdUnits.h"

/// The ads between battles, which may also take the place of a rewarded one. It ignores all events until it
/// is started.
class Interstitial {
public:
    void initInterstitial();
    void loadInterstitial(int delaySeconds);
    /// Returns false when the best ad was not ready; another one is then the best.
    bool ShowBest(bool isForReward);
    void OnEvent(const AdEvent& event);

    AdUnits units;

private:
    static Task<> LoadAfter(int seconds);
    void OnHidden(const AdEvent& event);
    void End(bool isOver, const std::string& error);

    bool isStarted = false;
    int retryAttempt = 0;
    // About the ad that is shown now
    bool isReward = false;
    bool isFailed = false;
    int clickCount = 0;
};
