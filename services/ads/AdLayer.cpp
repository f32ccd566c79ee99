#include "services/ads/AdLayer.h"

#include "core/remote/RemoteSettingsData.h"
#include "services/analytics/DTManager.h"
#include "services/facade/SDKManager.h"
#include "services/facade/SocialManager.h"
#include "services/platform/Params.h"
#include "services/platform/Platform.h"

void AdLayer::initMax() {
    Platform::Instance().ads->Start(
        Params::Instance().adNetworkKey, [] { Instance().reward.loadAd(0); },
        [](const AdEvent& event) {
            if (event.kind == AdKind::Rewarded) return Instance().reward.OnEvent(event);
            Instance().interstitial.OnEvent(event);
        });
}

void AdLayer::initAds(const Ads_RemoteData& remote) {
    Params& params = Params::Instance();
    interCache = remote.insCache == 1;
    if (!remote.InsAdID.empty()) params.interstitial_ids_android = remote.InsAdID;
    if (remote.RewardAdID.empty()) return;  // with an empty list no ad would ever be loaded again
    params.reward_ids_android = remote.RewardAdID;
    remoteFinish = true;
}

void AdLayer::showReward(Answer action, const std::string& ActionName, const std::string& scene) {
    rewardAction = action;
    senceName = scene;
    reward_action_name.clear();  // an interstitial in its place has no text of its own
    for (;;) {
        const double rival = interCache ? interstitial.units.Ecpm() : 0.0;
        if (reward.units.Ecpm() == 0.0 && rival == 0.0) break;
        if (reward.units.Ecpm() < rival ? interstitial.ShowBest(true) : reward.ShowBest(ActionName)) return;
    }
    reward.loadAd(0);
    if (interCache) interstitial.loadInterstitial(0);
    action(false, "RV ad loading is right now");
}

void AdLayer::showInterstitial(Answer action, const std::string& placement) {
    interstitialAction = action;
    InsertedLostStr = placement;
    while (interstitial.units.FindBest()) {
        if (interstitial.ShowBest(false)) return;
    }
    interstitial.loadInterstitial(0);
    action(false, "IV ad loading is right now");
}

void AdLayer::ReportStep(const AdEvent& event, const std::string& scene, std::string_view adType) {
    using enum AdEvent::Step;
    const AdInfo& ad = event.info;
    const DTManager::Ad report = DTManager::AdOf(ad, scene, adType);
    if (event.step == Displayed) DTManager::OnAdVideoShownEvent(report);
    if (event.step == DisplayFailed)
        DTManager::OnAdVideoShowFailedEvent(report, event.errorCode, event.error);
    if (event.step == Clicked) {
        DTManager::OnAdVideoClickEvent(report);
        DTManager::OnAdVideoClickedEvent(report);
    }
    if (event.step == RevenuePaid)
        SDKManager::logAdRevenue("AppLovin", ad.NetworkName, ad.AdUnitIdentifier, ad.AdFormat, ad.Revenue);
}

void AdLayer::ReportClose(const AdEvent& event, const std::string& scene, std::string_view adType,
                          std::string_view lostEvent, const std::string& placement, int clicks) {
    try {
        for (int click = 0; click < clicks; ++click)
            SocialManager::Instance().LogEvent(lostEvent, placement);
        DTManager::OnAdVideoCloseEvent(DTManager::AdOf(event.info, scene, adType));
    } catch (const std::exception& problem) {  // the player must get the answer all the same
        LogError(std::string("回调出错了:") + problem.what());
        SDKManager::logEvent("maxAdsError",
                             std::string("maxOnRewardedAdHiddenError,error=") + problem.what());
    }
}
