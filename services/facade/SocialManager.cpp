#include "services/facade/SocialManager.h"

#include <algorithm>

#include "core/remote/RemoteSettings.h"
#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "services/account/CloudAccount.h"
#include "services/account/CloudCopy.h"
#include "services/analytics/Attribution.h"
#include "services/analytics/CloudLog.h"
#include "services/facade/SDKManager.h"
#include "services/platform/DateText.h"
#include "services/platform/Params.h"
#include "services/platform/Platform.h"
#include "services/store/IAPLogDataMgr.h"
#include "services/store/IAPManager.h"
#include "ui/pages/GUIManager.h"
#include "ui/rewards/PurchaseResultPopup.h"

// The functions for ads are in SocialManagerAds.cpp.

namespace {

Task<> SendWithAttributes(std::string eventName, EventParameters parameters) {
    while (!IAPLogDataMgr::Instance().IAPInit)
        co_await GameSeconds(1.0f);
    for (DICLogEvent& attribute : IAPLogDataMgr::GetCustomAttribute_DIC()) {
        if (std::ranges::count(parameters, attribute.logKey, &DICLogEvent::logKey) == 0)
            parameters.push_back(std::move(attribute));
    }
    SDKManager::LogEventDic(eventName, parameters);
}

ConnectGoogleData ReadBinding(const std::string& answer) {
    try {
        ConnectGoogleData binding = FromJson<ConnectGoogleData>(answer);
        if (binding.state < 1 || binding.state > 3) binding.state = -1;
        return binding;
    } catch (const std::exception&) {
        LogWarning("the answer to the sign-in can't be read");
        return {};
    }
}

void SetAccountId(const std::string& openId) {
    SDKManager::SetForUser("accountId", {{"id", openId}});
}

}  // namespace

// ---- Analytics

void SocialManager::LogEvent(std::string_view eventName, std::string_view data) {
    SDKManager::logEvent(eventName, data);
}

void SocialManager::LogEvent_DIC(std::string_view eventName, const EventParameters& parameters) {
    if (Platform::Instance().sinks->IsListening())
        static_cast<void>(SendWithAttributes(std::string(eventName), parameters));
}

void SocialManager::LogEventAdjust(const std::string& eventName, const std::string& data) {
    Attribution::LogCallbackEvent({{eventName, data}}, Attribution::TokenOf(eventName));
}

void SocialManager::AnalyticsUserSet(int ab) {
    const std::string group = ab != 0 ? "B" : "A";
    CloudLog::Instance().init(Params::Instance().cloudLogAppId + "_" + group);
    SDKManager::SetForUser("userProperties", {{"versionType", group}});
}

int SocialManager::GetLoginDay() {
    const LocalTime now = DeviceLocalTime();
    const std::optional<LocalTime> first = ReadDateText(Preferences::GetText("FirstLoginDay"));
    if (!first) Preferences::SetText("FirstLoginDay", DateText(now));
    return Saturate32(std::chrono::abs(now - first.value_or(now)) / std::chrono::days(1) + 1);
}

// ---- Purchases

void SocialManager::PaymentById(const PaidOrder& order, std::function<void(bool)> onClose) {
    IAPManager::Instance().pay(order, [onClose](PayResult result) {
        const bool isOnline = Platform::Instance().device->IsReachable();
        GUIManager& pages = GUIManager::Instance();
        if (result == PayResult::Deferred) pages.ShowTipViewByI2("Common_PayDeferred");
        if (result == PayResult::Failed)
            pages.ShowTipViewByI2(isOnline ? "Common_PayItemReady" : "Common_NotNetConnected");
        onClose(result == PayResult::Paid);
    });
}

std::optional<PriceData> SocialManager::GetPriceDataById(std::string_view id) {
    const auto& prices = IAPManager::Instance().Prices();
    if (!prices) return PriceData();
    const auto found = std::ranges::find(*prices, id, &PriceData::productId);
    return found == prices->end() ? std::nullopt : std::optional(*found);
}

// ---- The player's account, and the copy in the cloud

void SocialManager::GetOpenId(std::function<void(std::string)> onOver) {
    if (std::string known = Preferences::GetText(Params::playerPrefs_open_id); !known.empty()) {
        SetAccountId(known);
        return onOver(std::move(known));
    }
    const auto heard = [onOver](std::string openId) {
        if (!openId.empty()) Preferences::SetText(Params::playerPrefs_open_id, openId);
        Instance().LogEvent("isVpn", Preferences::GetText(Params::playerPrefs_isVpn) + "_" +
                                         Platform::Instance().device->Region() + "_" + openId);
        SetAccountId(openId);
        onOver(std::move(openId));
    };
    SDKManager::Instance().getOpenId(heard, "");
}

bool SocialManager::MatchLoginState() const {
    return Preferences::GetText(Params::playerPrefs_isBindGoogle) == "YES";
}

void SocialManager::ConnectToGoogle(std::function<void(ConnectGoogleData)> onOver) {
    CloudCopy::Distrust();
    SDKManager::Instance().bindGoogle([onOver](const std::string& answer) {
        const ConnectGoogleData binding = ReadBinding(answer);
        if (binding.state != -1 && !binding.googleId.empty()) {
            Preferences::SetText(Params::playerPrefs_open_id, binding.googleId);
            CloudAccount::Instance().setUserOpenId(binding.googleId);
        }
        onOver(binding);
    });
}

void SocialManager::CancelGoogle(std::function<void(bool)> onOver) {
    SDKManager::Instance().logout(std::move(onOver));
}

void SocialManager::GetUserNameWithGoogle(std::function<void(std::string)> action) {
    SDKManager::Instance().GetUserNameWithGoogle(std::move(action));
}

void SocialManager::LoadCloudString(std::function<void(std::optional<std::string>)> onClose) {
    CloudCopy::Read(std::move(onClose));
}

void SocialManager::SaveCloudData(std::function<void(bool)> onClose) {
    CloudCopy::Upload(std::move(onClose));
}

// ---- Pages of the platform

void SocialManager::SetChainURL(const std::string& url) {
    SDKManager::Instance().SetZLUrl(url);
}

void SocialManager::OpenChainView() {
    SDKManager::Call("showDeepLinkView");
}

void SocialManager::AddChainRewardCount(int gems) {
    PlayerData& player = PlayerData::Instance();
    player.Init();
    Settle({.source = DTLogEvent::gem_get_source::chain, .rewards = {{ShowRewardType::Gem, 1, gems}}}).Show();
}

bool SocialManager::OpenCommunity() {
    const std::string& link = RemoteGlobality().discordPath;
    return link.starts_with("https://") && Platform::Instance().device->OpenLink(link);
}

void SocialManager::JumpToGoogleStore() {
    SDKManager::Call("jumpToGooglePlay");
}

void SocialManager::Reviews() {
    SDKManager::Call("showGoogleComment");
}

void SocialManager::AddToClipBoard(const std::string& text) {
    SDKManager::Call("SetTextToClip", text);
}
