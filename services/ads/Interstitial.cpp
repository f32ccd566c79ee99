#include "services/ads/Interstitial.h"

#include <algorithm>

#include "services/ads/AdLayer.h"
#include "services/analytics/DTManager.h"
#include "services/platform/Params.h"
#include "services/platform/Platform.h"

void Interstitial::initInterstitial() {
    isStarted = true;
    loadInterstitial(retryAttempt);
}

void Interstitial::loadInterstitial(int delaySeconds) {
    static_cast<void>(LoadAfter(delaySeconds));
}

Task<> Interstitial::LoadAfter(int seconds) {
    co_await RealSeconds(static_cast<float>(seconds));
    AdNetwork& network = *Platform::Instance().ads;
    for (const std::string& unit : Params::Instance().interstitial_ids_android) {
        if (!network.IsReady(AdKind::Interstitial, unit)) network.Load(AdKind::Interstitial, unit);
    }
}

bool Interstitial::ShowBest(bool isForReward) {
    AdNetwork& network = *Platform::Instance().ads;
    const std::string unit = units.FindBest()->AdUnitIdentifier;
    if (!network.IsReady(AdKind::Interstitial, unit)) {
        units.DropBest();
        return false;
    }
    isReward = isForReward;
    isFailed = false;
    clickCount = 0;
    network.Show(AdKind::Interstitial, unit);
    return true;
}

void Interstitial::OnEvent(const AdEvent& event) {
    using enum AdEvent::Step;
    if (!isStarted) return;
    AdLayer::ReportStep(event, isReward ? AdLayer::Instance().senceName : "",
                        isReward ? "REWARDED" : "INTERSTITIAL");
    switch (event.step) {
        case Loaded:
            retryAttempt = 0;
            return units.Note(event.info);
        case LoadFailed:
            return loadInterstitial(1 << std::min(++retryAttempt, 6));
        case Clicked:
            ++clickCount;
            return;
        case DisplayFailed:
            isFailed = true;
            return End(false, event.error);
        case Hidden:
            return OnHidden(event);
        case Displayed:
        case RewardReceived:
        case RevenuePaid:
            return;
    }
}

void Interstitial::OnHidden(const AdEvent& event) {
    const AdLayer& layer = AdLayer::Instance();
    if (isReward && isFailed) return loadInterstitial(retryAttempt);
    if (isReward) {
        DTManager::OnAdReceivedRewardEvent(DTManager::AdOf(event.info, layer.senceName, "REWARDED"));
        AdLayer::ReportClose(event, layer.senceName, "REWARDED", "BP_RewardLost", layer.reward_action_name,
                             clickCount);
    } else {
        AdLayer::ReportClose(event, "", "INTERSTITIAL", "BP_InsertedLost", layer.InsertedLostStr, clickCount);
    }
    End(true, {});
}

void Interstitial::End(bool isOver, const std::string& error) {
    const AdLayer& layer = AdLayer::Instance();
    loadInterstitial(retryAttempt);
    const AdLayer::Answer answer = isReward ? layer.rewardAction : layer.interstitialAction;
    answer(isOver, error);
}
