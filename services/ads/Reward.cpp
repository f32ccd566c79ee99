#include "services/ads/Reward.h"

#include <utility>

#include "services/ads/AdLayer.h"
#include "services/ads/AdsLog.h"
#include "services/analytics/DTManager.h"
#include "services/facade/SocialManager.h"
#include "services/platform/Params.h"
#include "services/platform/Platform.h"

void Reward::loadAd(int delayMilliseconds) {
    static_cast<void>(LoadAfter(static_cast<float>(delayMilliseconds) / 1000.0f));
}

Task<> Reward::LoadAfter(float seconds) {
    co_await RealSeconds(seconds);
    const AdLayer& layer = AdLayer::Instance();
    std::vector<std::string> wanted{Params::Instance().reward_id_android};
    if (layer.reward.isFirstLoaded && layer.remoteFinish) wanted = Params::Instance().reward_ids_android;
    AdNetwork& network = *Platform::Instance().ads;
    for (const std::string& unit : wanted) {
        if (!network.IsReady(AdKind::Rewarded, unit)) network.Load(AdKind::Rewarded, unit);
    }
}

Task<> Reward::LoadWhenTheListHasCome() {
    for (int look = 0; look < 10 && !AdLayer::Instance().remoteFinish; ++look)
        co_await RealSeconds(0.3f);
    AdLayer::Instance().reward.loadAd(0);
}

bool Reward::ShowBest(const std::string& ActionName) {
    AdNetwork& network = *Platform::Instance().ads;
    const std::string unit = units.FindBest()->AdUnitIdentifier;
    if (!network.IsReady(AdKind::Rewarded, unit)) {
        units.DropBest();
        return false;
    }
    // Is reset here and not at the next load: while this ad runs, another unit may load again, and that must
    // not cost the player the reward.
    isReceive = false;
    clickCount = 0;
    AdLayer::Instance().reward_action_name = ActionName;
    network.Show(AdKind::Rewarded, unit);
    return true;
}

void Reward::OnEvent(const AdEvent& event) {
    using enum AdEvent::Step;
    AdLayer& layer = AdLayer::Instance();
    if (event.step == RevenuePaid) AdsLog::Instance().logEcpm(event.info.Revenue * 1000.0);
    AdLayer::ReportStep(event, layer.senceName, "REWARDED");
    switch (event.step) {
        case Loaded:
            return OnLoaded(event.info);
        case LoadFailed:
            return loadAd(++retryAttempt * 1000);
        case Clicked:
            ++clickCount;
            return;
        case RewardReceived:
            isReceive = true;
            AdsLog::Instance().logRewardCount();
            return DTManager::OnAdReceivedRewardEvent(
                DTManager::AdOf(event.info, layer.senceName, "REWARDED"));
        case DisplayFailed:
            loadAd(0);
            return AdLayer::Answer(layer.rewardAction)(false, event.error);
        case Hidden:
            return OnHidden(event);
        case Displayed:
        case RevenuePaid:
            return;
    }
}

void Reward::OnLoaded(const AdInfo& ad) {
    retryAttempt = 0;
    units.Note(ad);
    const bool isFirst = !isFirstLoaded && ad.AdUnitIdentifier == Params::Instance().reward_id_android;
    SocialManager::Instance().LogEvent_DIC("BP_RewardCacheTime", {{"adUnitId", ad.AdUnitIdentifier},
                                                                  {"loadType", isFirst ? "first" : "normal"},
                                                                  {"loadTime", ad.LatencyMillis}});
    if (!isFirst) return;
    isFirstLoaded = true;
    static_cast<void>(LoadWhenTheListHasCome());
}

void Reward::OnHidden(const AdEvent& event) {
    AdLayer& layer = AdLayer::Instance();
    AdLayer::ReportClose(event, layer.senceName, "REWARDED", "BP_RewardLost", layer.reward_action_name,
                         std::exchange(clickCount, 0));
    loadAd(0);
    // Calls a copy, because the answer may request the next ad.
    AdLayer::Answer(layer.rewardAction)(std::exchange(isReceive, false), {});
}
