#include "services/facade/SocialManager.h"

#include <utility>

#include "core/remote/RemoteSettings.h"
#include "data/save/PlayerData.h"
#include "engine/system/Preferences.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"

// ---- Analytics

void SocialManager::LogEvent(std::string_view eventName, std::string_view data) {
    services->SendEvent(eventName, {{"data", std::string(data)}});
}

void SocialManager::LogEvent_DIC(std::string_view eventName, const std::vector<DICLogEvent>& parameters) {
    services->SendEvent(eventName, parameters);
}

// ---- Ads

void SocialManager::RewardAdCheckTicket(std::function<void(bool)> onClose, std::string_view senceName,
                                        std::string_view detailInfo) {
    PlayerData& player = PlayerData::Instance();
    if (player.data.videoTicketCount >= 1 && player.MinusVideoTicket(1, senceName)) return onClose(true);
    RewardAd(std::move(onClose), senceName, detailInfo);
}

void SocialManager::RewardAd(std::function<void(bool)> onClose, std::string_view senceName,
                             std::string_view detailInfo) {
    if (doneAction) return;  // one ad at a time
    GUIManager::Instance().ShowUI(UIName::WaitView);
    doneAction = std::move(onClose);
    services->ShowRewardedAd(senceName,
                             [this, request = ++adRequest, scene = std::string(senceName),
                              detail = std::string(detailInfo)](bool isOver, const std::string& error) {
                                 if (request == adRequest && doneAction)
                                     EndRewardAd(isOver, scene, detail, error);
                             });
}

void SocialManager::EndRewardAd(bool isOver, std::string_view senceName, std::string_view detailInfo,
                                const std::string& error) {
    std::vector<DICLogEvent> report{
        {"adtype", "RV"}, {"scene", std::string(senceName)}, {"detailInfo", std::string(detailInfo)}};
    if (isOver) {
        PlayerDataStruct& data = PlayerData::Instance().data;
        ++data.videoCount;
        ++data.dailyMission.dailyVideoCount;
        ++data.IAP_LogEventData.online_videoCount;
        report.push_back({"result", "success"});
    } else {
        report.push_back({"result", "fail"});
        report.push_back({"error", error});
        GUIManager::Instance().ShowTipViewByI2("Common_VideoItemReady");
    }
    GUIManager::Instance().CloseUI(UIName::WaitView);
    LogEvent_DIC("cad_show", report);
    std::exchange(doneAction, nullptr)(isOver);
    OnCloseADEvent(isOver);
}

void SocialManager::CancalAdsTask() {
    if (!doneAction) return;
    LogEvent("maxAdsError", "maxIsNotCallback,info=");
    GUIManager::Instance().CloseUI(UIName::WaitView);
    std::exchange(doneAction, nullptr)(false);
    OnCloseADEvent(false);
}

void SocialManager::ShowInterstitialAd(std::string_view placement, std::function<void()> onClose) {
    services->ShowInterstitialAd(
        [this, where = std::string(placement), onClose](bool isOver, const std::string&) {
            LogEvent(isOver ? "BP_InsertedShow" : "BP_InsertedLost", where);
            if (onClose) onClose();
        });
}

// ---- Purchases

namespace {

/// Days with a purchase bring gifts, each day once.
void CountPurchaseDay() {
    PlayerDataStruct& data = PlayerData::Instance().data;
    if (!data.isPurchase && data.purchaseCount < data.maxPurchaseDay) {
        data.isPurchase = true;
        ++data.purchaseCount;
        SocialManager::Instance().LogEvent("Game_TimeShop",
                                           "RechargeDay" + std::to_string(data.purchaseCount));
    }
    RedDotSystem::Instance().UpdateRedDotState("Menu_PeriodicGift");
}

}  // namespace

void SocialManager::PaymentById(std::string_view id, std::function<void(bool)> onClose, std::string_view,
                                std::string_view) {
    services->Pay(id, [onClose = std::move(onClose)](bool isPaid) {
        if (!isPaid) GUIManager::Instance().ShowTipViewByI2("Common_PayItemReady");
        onClose(isPaid);
        if (!isPaid) return;
        CountPurchaseDay();
        PlayerData::Instance().SaveNow();
    });
}

// ---- Who plays, and the copy in the cloud

void SocialManager::GetOpenId(std::function<void(std::string)> onOver) {
    if (std::string known = Preferences::GetText("OpenId"); !known.empty()) return onOver(std::move(known));
    services->RequestOpenId([onOver = std::move(onOver)](std::string openId) {
        if (!openId.empty()) Preferences::SetText("OpenId", openId);
        onOver(std::move(openId));
    });
}

bool SocialManager::MatchLoginState() const {
    return Preferences::GetText("isBindGoogle") == "YES";
}

void SocialManager::ConnectToGoogle(std::function<void(ConnectGoogleData)> onOver) {
    services->SignIn([onOver = std::move(onOver)](ConnectGoogleData answer) {
        if (answer.state != -1) Preferences::SetText("isBindGoogle", "YES");
        if (!answer.googleId.empty()) Preferences::SetText("OpenId", answer.googleId);
        onOver(std::move(answer));
    });
}

void SocialManager::CancelGoogle(std::function<void(bool)> onOver) {
    Preferences::SetText("isBindGoogle", "NO");
    onOver(true);
}

void SocialManager::SaveCloudData(std::function<void(bool)> onClose) {
    services->WriteCloud(PlayerData::Instance().ToText(), std::move(onClose));
}

void SocialManager::LoadCloudData(std::function<void(bool)> onClose) {
    services->ReadCloud([onClose = std::move(onClose)](const std::string& save) {
        onClose(!save.empty() && PlayerData::Instance().Adopt(save));
    });
}

// ---- Pages of the platform

bool SocialManager::OpenCommunity() {
    const std::string& link = RemoteGlobality().discordPath;
    return !link.empty() && services->OpenLink(link);
}

void SocialManager::AnalyticsUserSet(int) {}

void SocialManager::InitAds() {}
