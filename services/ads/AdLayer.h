#pragma once

#include <functional>
#include <string>

#include "engine/base/Singleton.h"
#include "services/ads/Interstitial.h"
#include "services/ads/Reward.h"

struct Ads_RemoteData;

/// Stands between SocialManager and the ad network: keeps ads loaded, shows the one that pays most, and
/// answers when it closes.
class AdLayer final : public Singleton<AdLayer> {
public:
    /// Receives whether the ad was seen to its end, and the reason when it wasn't.
    using Answer = std::function<void(bool, const std::string&)>;

    /// Starts the network and loads the rewarded ads. Interstitials are only loaded after
    /// `loadInterstitialAd`.
    void initMax();
    void initAds(const Ads_RemoteData& remote);
    void loadInterstitialAd() { interstitial.initInterstitial(); }

    void showReward(Answer action, const std::string& ActionName, const std::string& scene);
    void showInterstitial(Answer action, const std::string& placement);

    /// Tells analytics that the ad was displayed, was clicked, has paid, or could not be shown.
    static void ReportStep(const AdEvent& event, const std::string& scene, std::string_view adType);
    /// Tells analytics that the ad was closed, and sends `lostEvent` once for each click that led out of the
    /// game.
    static void ReportClose(const AdEvent& event, const std::string& scene, std::string_view adType,
                            std::string_view lostEvent, const std::string& placement, int clicks);

    Reward reward;
    Interstitial interstitial;
    // The answers are kept after they were called: SocialManager knows which of them still count.
    Answer rewardAction = [](bool, const std::string&) {};
    Answer interstitialAction = [](bool, const std::string&) {};
    std::string senceName;
    std::string reward_action_name;
    std::string InsertedLostStr;
    bool interCache = false;    // an interstitial may take the place of a rewarded ad that pays less
    bool remoteFinish = false;  // the remote settings have named the units of the rewarded ads
};
