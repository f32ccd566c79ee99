#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/CallBack.h"
#include "engine/base/Describe.h"
#include "engine/base/Singleton.h"
#include "services/ads/AudioViewLogicStruct.h"
#include "services/platform/DICLogEvent.h"
#include "services/store/PriceData.h"

struct Ads_CurrentCountryData;
struct PaidOrder;

/// The answer to a sign-in. The state is 1 or 2: connected, 3: the account is already connected, -1: failed.
struct ConnectGoogleData {
    int state = -1;
    std::string googleId;

    FIELDS(ConnectGoogleData, state, googleId);
};

/// The game reaches everything outside of itself through this class: ads, the store, analytics, sign-in and
/// the copy in the cloud. It adds the game's own rules (a video ticket instead of an ad, the wait page, the
/// tips) and always calls back, even when the other side never answers.
class SocialManager final : public Singleton<SocialManager> {
public:
    using PriceData = ::PriceData;

    // ---- Analytics; DTLogEvent has a function for each event with fixed parameters

    void LogEvent(std::string_view eventName, std::string_view data = {});
    /// Adds the player's common attributes, except those that the event has itself. The event is sent once
    /// the purchase log has started.
    void LogEvent_DIC(std::string_view eventName, const EventParameters& parameters);
    /// Reports to the attribution service, under the token that the settings have for the event's name.
    void LogEventAdjust(const std::string& eventName, const std::string& data = {});
    /// Tells analytics the player's test group: 0 is A, all others are B.
    void AnalyticsUserSet(int ab);
    /// Gives 1 during the first 24 hours after the first call, then 2, and so on.
    int GetLoginDay();

    // ---- Ads

    /// Shows a rewarded ad, or spends a video ticket instead when the player has one. `onClose(true)` means:
    /// give the reward. After `onClose(false)` the player has already been told of the failure. An ad that
    /// was given up may still end well later: `onClose` is then called again, with true, unless another ad
    /// was requested or the scene has ended. So check that the offer still stands. `senceName` is a name from
    /// DTLogEvent::RewardADScene; `ActionName` names the place in the events about players who left through
    /// an ad; `audioView` is for the achievements.
    void RewardAdCheckTicket(std::function<void(bool)> onClose, std::string_view senceName,
                             std::string_view detailInfo = {}, std::string_view ActionName = {},
                             std::optional<AudioViewLogicStruct> audioView = {});
    bool IsRewardedVideoPlaying() const;
    /// Gives up waiting for an ad that doesn't answer.
    void CancalAdsTask();
    void ShowInterstitialAd(std::string_view placement, std::function<void()> onClose = {});
    void OnRemoteConfigGet(const Ads_CurrentCountryData& country);
    CallBack<bool> OnCloseADEvent;  // called after each rewarded ad with its success

    // ---- Purchases. Buttons use PurchaseRoad instead.

    /// `onClose(true)` means that the order has been granted and saved. After `onClose(false)` the player has
    /// already been told of the failure.
    void PaymentById(const PaidOrder& order, std::function<void(bool)> onClose);
    /// Gives nullopt when the store doesn't know the product, and an empty record while the store hasn't
    /// answered.
    std::optional<PriceData> GetPriceDataById(std::string_view id);

    // ---- The player's account, and the copy of the save in the cloud (see CloudCopy)

    /// Answers with an empty text when the device has no open id.
    void GetOpenId(std::function<void(std::string)> onOver);
    bool MatchLoginState() const;
    /// Answers an unknown state as a failure.
    void ConnectToGoogle(std::function<void(ConnectGoogleData)> onOver);
    void CancelGoogle(std::function<void(bool)> onOver);
    void GetUserNameWithGoogle(std::function<void(std::string)> action);
    /// Answers with an empty text when there is no copy, with nullopt when the cloud could not be asked.
    void LoadCloudString(std::function<void(std::optional<std::string>)> onClose);
    /// Uploads because the player asked for it; the game's own uploads go through `Network::Save`.
    void SaveCloudData(std::function<void(bool)> onClose);

    // ---- Pages of the platform

    void SetChainURL(const std::string& url);
    void OpenChainView();
    /// Gives the gems for a friend who has followed the player's link.
    void AddChainRewardCount(int gems);
    /// Opens the page where the game's players meet; returns false when there is no page or no browser.
    bool OpenCommunity();
    void JumpToGoogleStore();
    void Reviews();
    void AddToClipBoard(const std::string& text);

private:
    struct AdRequest;

    void RewardAd(std::shared_ptr<AdRequest> request, const std::string& ActionName);
    void EndRewardAd(AdRequest& request, bool isOver, const std::string& error);

    std::shared_ptr<AdRequest> adRequest;  // the latest
};
