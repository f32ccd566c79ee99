#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/CallBack.h"
#include "core/Singleton.h"
#include "engine/base/Describe.h"
#include "services/ads/AudioViewLogicStruct.h"
#include "services/platform/DICLogEvent.h"
#include "services/store/PriceData.h"

struct Ads_CurrentCountryData;
struct PaidOrder;

/// The answer to a sign-in: bound (1, 2), the account is bound already (3), failed (-1).
struct ConnectGoogleData {
    int state = -1;
    std::string googleId;

    FIELDS(ConnectGoogleData, state, googleId);
};

/// The one door to everything outside of the game: ads, the store, analytics, sign-in and the copy in the
/// cloud. Adds the game's own rules (the video ticket in an ad's place, the wait page, the tips) and answers
/// through callbacks, also when the other side stays silent.
class SocialManager final : public Singleton<SocialManager> {
public:
    using PriceData = ::PriceData;

    // ---- Analytics; the typed events stand in DTLogEvent

    void LogEvent(std::string_view eventName, std::string_view data = {});
    /// With the player's common attributes behind its own, which win. Waits for the purchase log's start.
    void LogEvent_DIC(std::string_view eventName, const EventParameters& parameters);
    /// To the attribution service, under the token that the settings have for the name.
    void LogEventAdjust(const std::string& eventName, const std::string& data = {});
    /// The player's group is settled: 0 A, else B.
    void AnalyticsUserSet(int ab);
    /// 1 in the first 24 hours after the first call.
    int GetLoginDay();

    // ---- Ads

    /// `onClose(true)`: give the reward; of a failure the player has been told. A held video ticket is spent
    /// in the ad's place. An ad that was given up (false) and then ends well after all calls once more, with
    /// true, unless another was asked for or the scene has ended: look whether the offer still stands.
    /// `senceName` is a name out of DTLogEvent::RewardADScene; `ActionName` names the place in the events of
    /// lost players; `audioView` goes to the achievements.
    void RewardAdCheckTicket(std::function<void(bool)> onClose, std::string_view senceName,
                             std::string_view detailInfo = {}, std::string_view ActionName = {},
                             std::optional<AudioViewLogicStruct> audioView = {});
    bool IsRewardedVideoPlaying() const;
    /// Gives up an ad that never answered.
    void CancalAdsTask();
    void ShowInterstitialAd(std::string_view placement, std::function<void()> onClose = {});
    void OnRemoteConfigGet(const Ads_CurrentCountryData& country);
    CallBack<bool> OnCloseADEvent;  // after each rewarded ad, with its success

    // ---- Purchases. Buttons go through PurchaseRoad.

    /// `onClose(true)`: the order has been granted and saved. Of a failure the player has been told.
    void PaymentById(const PaidOrder& order, std::function<void(bool)> onClose);
    /// None when the store has no such product; an empty record while it has not answered.
    std::optional<PriceData> GetPriceDataById(std::string_view id);

    // ---- Who plays, and the copy of the save in the cloud (see CloudCopy)

    /// Empty when the device tells none.
    void GetOpenId(std::function<void(std::string)> onOver);
    bool MatchLoginState() const;
    /// A state that we don't know is told as a failure.
    void ConnectToGoogle(std::function<void(ConnectGoogleData)> onOver);
    void CancelGoogle(std::function<void(bool)> onOver);
    void GetUserNameWithGoogle(std::function<void(std::string)> action);
    /// Empty when there is no copy, nothing when the cloud could not be asked.
    void LoadCloudString(std::function<void(std::optional<std::string>)> onClose);
    /// At the player's wish; the game's own occasions go through `Network::Save`.
    void SaveCloudData(std::function<void(bool)> onClose);
    /// Takes the copy in the place of the save; true when there was one.
    void LoadCloudData(std::function<void(bool)> onClose);

    // ---- Pages of the platform

    void SetChainURL(const std::string& url);
    void OpenChainView();
    /// A friend has followed the player's link.
    void AddChainRewardCount(int gems);
    /// Where the players of the game meet; false when there is no such place or no browser.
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
