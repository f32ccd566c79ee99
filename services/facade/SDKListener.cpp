/*
 * Maps each named message of the phone's plugin to a handler through the table Messages. Receive
 * looks the name up and hands the text on. Many handlers complete a question that SDKManager has
 * asked, such as the sign-in or the open id; others store a setting, pass on the network state or
 * credit gems. A return to the game, whether told by OnForeground or by the message
 * "CancalAdsTask", starts the wait after which a rewarded ad is given up.
 */
#include "services/facade/SDKListener.h"

#include <array>
#include <charconv>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/system/Preferences.h"
#include "services/ads/AdsLog.h"
#include "services/ads/AdsLogDataMgr.h"
#include "services/analytics/Attribution.h"
#include "services/facade/SDKManager.h"
#include "services/facade/SocialManager.h"
#include "services/platform/Params.h"

namespace {

using MessageText = const std::string&;

// Takes a whole number with optional space around it and one leading plus: " +25\n" is cut to "25"
// and adds 25 gems. Empty text, "12a" and numbers too large for an int are logged and add nothing;
// zero and negative numbers are dropped without a log line.
void GiveReferralGems(MessageText text) {
    std::string_view digits = text;
    // For text of nothing but space the search gives npos, which std::min cuts to the length, as
    // remove_prefix must not go past the end. In the next line npos + 1 wraps to 0 and leaves the
    // text empty.
    digits.remove_prefix(std::min(digits.find_first_not_of(" \t\r\n"), digits.size()));
    digits = digits.substr(0, digits.find_last_not_of(" \t\r\n") + 1);
    if (digits.starts_with('+')) digits.remove_prefix(1);
    int gems = 0;
    const auto [end, fault] = std::from_chars(digits.data(), digits.data() + digits.size(), gems);
    // std::from_chars stops at the first character that isn't part of the number, so the end has
    // to be compared too, or "12a" would count as 12.
    if (fault != std::errc() || end != digits.data() + digits.size())
        return LogError("发放钻石接口错误:err=not a number");
    if (gems > 0) SocialManager::Instance().AddChainRewardCount(gems);
}

/// Waits in real time, because the game's own time stands still while a revive is offered.
Task<> GiveUpASilentAd() {
    // Without a rewarded ad on screen there is nothing to give up, so most returns to the game end
    // here.
    if (!SocialManager::Instance().IsRewardedVideoPlaying()) co_return;
    co_await RealSeconds(2.0f);
    SocialManager::Instance().CancalAdsTask();
}

#ifndef NDEBUG
void PretendAds(MessageText) {
    for (int i = 0; i < 5; ++i) {
        AdsLog::Instance().logEcpm(GameRandom().Range(20, 61));
        AdsLog::Instance().logRewardCount();
    }
}

void PretendPurchases(MessageText) {
    for (int i = 0; i < 5; ++i) {
        AdsLog::Instance().logPayCost(GameRandom().Range(3, 10));
        AdsLog::Instance().logPayCounts();
    }
}
#endif

struct Message {
    std::string_view name;
    void (*hear)(MessageText);
};

// The lambdas capture nothing, so they convert to plain function pointers and the table can be
// constexpr. Flags come as text in differing forms: "YES" for a logout, "0" for a connected
// account, "true" for the network, where any other text means offline. `af_isDebug` is joined with
// |=, so a later "false" doesn't clear it.
constexpr auto Messages = std::to_array<Message>({
    {"loginSuccessCallback", [](MessageText token) { SDKManager::Instance().loginAction(token); }},
    {"loginFailCallback", [](MessageText) { SDKManager::Instance().loginAction.GiveUp(); }},
    {"GoogleLogout", [](MessageText state) { SDKManager::Instance().logoutState(state == "YES"); }},
    {"SetMessage", [](MessageText text) { SDKManager::Instance().openIdAction(text); }},
    {"SetUserNameWithGoogle", [](MessageText name) { SDKManager::Instance().nameAction(name); }},
    {"refreshGoogleState", [](MessageText state) { SDKManager::Instance().isConnectGoolge = state == "0"; }},
    {"SetAndroidID", [](MessageText id) { Preferences::SetText(Params::playerPrefs_android_id, id); }},
    {"SetVpnFlag", [](MessageText flag) { Preferences::SetText(Params::playerPrefs_isVpn, flag); }},
    {"NetworkCHange", [](MessageText state) { Attribution::SetOfflineMode(state != "true"); }},
    {"setAFdebug", [](MessageText text) { Params::Instance().af_isDebug |= text == "true"; }},
    {"SetZLReward", GiveReferralGems},
    {"CancalAdsTask", [](MessageText) { SDKListener::OnForeground(); }},
#ifndef NDEBUG
    {"Test1", PretendAds},
    {"Test2", PretendPurchases},
    {"AdsTestLog", [](MessageText) { AdsLogDataMgr::Ads_AllAdsLogEvent(); }},
#endif
});

}  // namespace

// Names are compared exactly, including their case. An unknown one is logged and its text is
// dropped.
void SDKListener::Receive(std::string_view message, const std::string& text) {
    const auto known = std::ranges::find(Messages, message, &Message::name);
    if (known == Messages.end()) return LogWarning("unknown message of the plugin: " + std::string(message));
    known->hear(text);
}

void SDKListener::OnForeground() {
    static_cast<void>(GiveUpASilentAd());
}
