#include <utility>

#include "core/remote/RemoteSettings.h"
#include "data/rewards/OneWrite.h"
#include "data/save/PlayerData.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "services/ads/AdLayer.h"
#include "services/ads/AdsLog.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SDKManager.h"
#include "services/facade/SocialManager.h"
#include "services/platform/AnswerOnce.h"
#include "services/platform/Params.h"
#include "ui/common/TurnedPrice.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

struct SocialManager::AdRequest {
    enum class State { Running, GivenUp, Answered };

    std::function<void(bool)> doneAction;
    std::string senceName;
    std::string detailInfo;
    std::optional<AudioViewLogicStruct> audioView;
    Ref<UIManager> pages;  // those of the scene in which the ad was offered
    State state = State::Running;
    AnswerOnce<bool> patience{};
};

namespace {

EventParameters ShowReport(const char* adtype, const std::string& scene, const EventParameters& details,
                           bool isOver, const std::string& error) {
    EventParameters report{{"adtype", adtype}, {"scene", scene}};
    report.insert(report.end(), details.begin(), details.end());
    report.push_back({"result", isOver ? "success" : "fail"});
    if (!isOver) report.push_back({"error", error});
    return report;
}

void CountWatchedAd() {
    PlayerDataStruct& data = PlayerData::Instance().data;
    ++data.videoCount;
    ++data.dailyMission.dailyVideoCount;
    ++data.IAP_LogEventData.online_videoCount;
}

/// The missions that ask for videos count only those that were watched: there a ticket would be spent for
/// nothing.
bool CanTicketReplace(std::string_view senceName) {
    return senceName != DTLogEvent::RewardADScene::dailyMission_WayBtn.name;
}

std::string DescribeAd(const AdInfo* ad) {
    if (!ad) return {};
    return "广告id= " + ad->AdUnitIdentifier + " adInfo.Placement = " + ad->Placement +
           " adInfo.CreativeIdentifier = " + ad->CreativeIdentifier + " adInfo.DspName = " + ad->DspName +
           " adInfo.AdUnitIdentifier = " + ad->AdUnitIdentifier +
           " adInfo.NetworkPlacement = " + ad->NetworkPlacement + " adInfo.NetworkName = " + ad->NetworkName;
}

}  // namespace

void SocialManager::RewardAdCheckTicket(std::function<void(bool)> onClose, std::string_view senceName,
                                        std::string_view detailInfo, std::string_view ActionName,
                                        std::optional<AudioViewLogicStruct> audioView) {
    if (IsRewardedVideoPlaying()) return;  // the player has tapped twice
    const auto watch = [=, scene = std::string(senceName), detail = std::string(detailInfo),
                        action = std::string(ActionName)] {
        Instance().RewardAd(
            std::make_shared<AdRequest>(AdRequest{onClose, scene, detail, audioView, &UIManager::Instance()}),
            action);
    };
    if (!CanTicketReplace(senceName) || PlayerData::Instance().data.videoTicketCount < 1) return watch();
    const auto spendTicket = [=, scene = std::string(senceName)] {
        if (!PlayerData::Instance().MinusVideoTicket(1, scene)) return watch();
        Instance().adRequest.reset();
        onClose(true);
    };
    TurnedPrice::Confirm(ConfirmModel::Ticket, 1, spendTicket, [onClose] { onClose(false); });
}

bool SocialManager::IsRewardedVideoPlaying() const {
    return adRequest && adRequest->state == AdRequest::State::Running;
}

void SocialManager::RewardAd(std::shared_ptr<AdRequest> request, const std::string& ActionName) {
    GUIManager::Instance().ShowUI(UIName::WaitView);
    adRequest = request;
    request->patience = {[](bool hasEnded) {
                             if (!hasEnded) Instance().CancalAdsTask();
                         },
                         Patience::WithThePlayer};
    const auto heard = [request](bool isOver, const std::string& error) {
        using enum AdRequest::State;
        const bool isOwed =
            request->state == GivenUp && isOver && request->pages && request == Instance().adRequest;
        if (request->state == Running || isOwed) Instance().EndRewardAd(*request, isOver, error);
    };
    AdLayer::Instance().showReward(heard, ActionName, request->senceName);
}

void SocialManager::EndRewardAd(AdRequest& request, bool isOver, const std::string& error) {
    if (std::exchange(request.state, AdRequest::State::Answered) == AdRequest::State::Running)
        GUIManager::Instance().CloseUI(UIName::WaitView);
    request.patience(true);
    if (isOver) {
        CountWatchedAd();
        AchievementSystem::Report report;
        if (request.audioView) report = *request.audioView;
        AchievementSystem::CheckAchievements(LogicType::audioView, report);
    } else {
        GUIManager::Instance().ShowTipViewByI2("Common_VideoItemReady");
    }
    LogEvent_DIC(Params::cad_show,
                 ShowReport("RV", request.senceName, {{"detailInfo", request.detailInfo}}, isOver, error));
    const OneWrite withItsCount;
    request.doneAction(isOver);
    OnCloseADEvent(isOver);
}

void SocialManager::CancalAdsTask() {
    if (!IsRewardedVideoPlaying()) return;
    const std::shared_ptr<AdRequest> request = adRequest;
    SDKManager::logEvent("maxAdsError",
                         "maxIsNotCallback,info=" + DescribeAd(AdLayer::Instance().reward.units.FindBest()));
    request->state = AdRequest::State::GivenUp;
    request->patience(true);
    GUIManager::Instance().CloseUI(UIName::WaitView);
    request->doneAction(false);
    OnCloseADEvent(false);
}

void SocialManager::ShowInterstitialAd(std::string_view placement, std::function<void()> onClose) {
    using Outcome = std::pair<bool, std::string>;
    const auto ended = [where = std::string(placement), onClose](const Outcome& outcome) {
        const auto& [isOver, error] = outcome;
        if (isOver) {
            Instance().LogEvent("BP_InsertedShow", where);
            AchievementSystem::CheckAchievements(LogicType::audioView);
        }
        Instance().LogEvent_DIC(Params::cad_show, ShowReport("IV", "", {}, isOver, error));
        if (onClose) onClose();
    };
    const AnswerOnce<Outcome> answer(ended, Patience::WithThePlayer, {false, "no answer"});
    AdLayer::Instance().showInterstitial(
        [answer](bool isOver, const std::string& error) {
            answer({isOver, error});
        },
        std::string(placement));
}

void SocialManager::OnRemoteConfigGet(const Ads_CurrentCountryData& country) {
    AdsLog::Instance().setParams(country);
    if (RemoteConfig()) AdLayer::Instance().initAds(RemoteConfig()->ads_remote_data);
}
