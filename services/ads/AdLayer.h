#pragma once

#include <functional>
#include <string>

#include "core/Singleton.h"
#include "services/ads/Interstitial.h"
#include "services/ads/Reward.h"

struct Ads_RemoteData;

/// Between the facade and the ad network: keeps ads loaded, shows the one that pays most, and answers when it
/// closes.
class AdLayer final : public Singleton<AdLayer> {
public:
    /// Whether the ad was seen to its end, else why not.
    using Answer = std::function<void(bool, const std::string&)>;

    /// Starts the network and the rewarded ads. Interstitials are left alone until `loadInterstitialAd`.
    void initMax();
    void initAds(const Ads_RemoteData& remote);
    void loadInterstitialAd() { interstitial.initInterstitial(); }

    void showReward(Answer action, const std::string& ActionName, const std::string& scene);
    void showInterstitial(Answer action, const std::string& placement);

    /// Tells analytics that the ad was displayed, clicked, has paid, or could not be shown.
    static void ReportStep(const AdEvent& event, const std::string& scene, std::string_view adType);
    /// Tells them that it was closed, and `lostEvent` once for each click that led out of the game.
    static void ReportClose(const AdEvent& event, const std::string& scene, std::string_view adType,
                            std::string_view lostEvent, const std::string& placement, int clicks);

    Reward reward;
    Interstitial interstitial;
    // They stay after they have answered: the facade knows which answers still count.
    Answer rewardAction = [](bool, const std::string&) {};
    Answer interstitialAction = [](bool, const std::string&) {};
    std::string senceName;
    std::string reward_action_name;
    std::string InsertedLostStr;
    bool interCache = false;    // an interstitial may take the place of a rewarded ad that pays less
    bool remoteFinish = false;  // the remote list of rewarded units has come
};
