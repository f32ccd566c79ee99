#pragma once

#include "engine/time/Tasks.h"
#include "services/ads/AdUnits.h"

/// The ads between battles, which may also take the place of a rewarded one. Deaf until it is started.
class Interstitial {
public:
    void initInterstitial();
    void loadInterstitial(int delaySeconds);
    /// False when it was not ready, and is no longer the best.
    bool ShowBest(bool isForReward);
    void OnEvent(const AdEvent& event);

    AdUnits units;

private:
    static Task<> LoadAfter(int seconds);
    void OnHidden(const AdEvent& event);
    void End(bool isOver, const std::string& error);

    bool isStarted = false;
    int retryAttempt = 0;
    // Of the ad that is shown
    bool isReward = false;
    bool isFailed = false;
    int clickCount = 0;
};
