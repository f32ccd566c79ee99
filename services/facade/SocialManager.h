#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "core/CallBack.h"
#include "core/Singleton.h"
#include "services/facade/PlatformServices.h"

/// The answer to a sign-in: bound (1, 2), the account is taken (3), failed (-1).
struct ConnectGoogleData {
    int state = 0;
    std::string googleId;
};

/// The one door to everything outside of the game: ads, the store, analytics, sign-in and the copy in the
/// cloud. Adds the game's own rules (the video ticket in an ad's place, the wait page, the tips) and answers
/// through callbacks, each once.
class SocialManager final : public Singleton<SocialManager> {
public:
    using PriceData = ::PriceData;

    SocialManager();

    // Analytics
    void LogEvent(std::string_view eventName, std::string_view data = {});
    void LogEvent_DIC(std::string_view eventName, std::vector<DICLogEvent> list);
    void InitAliyunFunc(int ab);
    void AnalyticsUserSet(int ab);

    // Ads. `senceName` is a name out of DTLogEvent::RewardADScene.
    /// `onClose(true)`: give the reward. A held video ticket is spent in the ad's place.
    void RewardAdCheckTicket(std::function<void(bool)> onClose, std::string_view ActionName,
                             std::string_view senceName, std::string_view detailInfo = {});
    void RewardAd(std::function<void(bool)> onClose, std::string_view ActionName, std::string_view senceName,
                  std::string_view detailInfo = {});
    /// Gives up an ad that never answered.
    void CancalAdsTask();
    void ShowInterstitialAd(std::string_view InsertedLostStr, std::function<void()> onClose = {});
    CallBack<bool> OnCloseADEvent;  // after each rewarded ad, with its success

    // Purchases
    void PaymentById(std::string_view id, std::function<void(bool)> onClose,
                     std::string_view product_type = {}, std::string_view source = {});
    /// None when the store has no such product; without a price while it hasn't told them yet.
    const PriceData* GetPriceDataById(std::string_view id);

    // Who plays, and the copy of the save in the cloud
    void GetOpenId(std::function<void(std::string)> onOver);
    bool MatchLoginState() const;
    void ConnectToGoogle(std::function<void(ConnectGoogleData)> onOver);
    void CancelGoogle(std::function<void(bool)> onOver);
    void GetUserNameWithGoogle(std::function<void(std::string)> action);
    void LoadCloudString(std::function<void(std::string)> onClose);
    void SaveCloudData(std::function<void(bool)> onClose);
    void LoadCloudData(std::function<void(bool)> onClose);

    // The device
    void SetChainURL(std::string_view url);
    void OpenChainView();
    void JumpToGoogleStore();
    void Reviews(std::function<void(bool)> OnClose);
    void AddToClipBoard(std::string_view msg);

    /// Other services, as for tests.
    void Use(std::unique_ptr<PlatformServices> other) { services = std::move(other); }

private:
    std::unique_ptr<PlatformServices> services;
    bool isRewardedVideoPlaying = false;
    std::function<void(bool)> doneAction;
};
