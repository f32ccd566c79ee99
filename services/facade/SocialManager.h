#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/CallBack.h"
#include "core/Singleton.h"
#include "services/facade/PlatformServices.h"

/// The one door to everything outside of the game: ads, the store, analytics, sign-in and the copy in the
/// cloud. Adds the game's own rules (the video ticket in an ad's place, the wait page, the tips) and answers
/// through callbacks, each once.
class SocialManager final : public Singleton<SocialManager> {
public:
    /// The account's group is known: 0 A, 1 B.
    void AnalyticsUserSet(int group);
    /// Their settings have arrived with the remote ones.
    void InitAds();

    using PriceData = ::PriceData;

    // ---- Analytics

    void LogEvent(std::string_view eventName, std::string_view data = {});
    void LogEvent_DIC(std::string_view eventName, const std::vector<DICLogEvent>& parameters);

    // ---- Ads. `senceName` is a name out of DTLogEvent::RewardADScene.

    /// `onClose(true)`: give the reward. A held video ticket is spent in the ad's place.
    void RewardAdCheckTicket(std::function<void(bool)> onClose, std::string_view senceName,
                             std::string_view detailInfo = {});
    void RewardAd(std::function<void(bool)> onClose, std::string_view senceName,
                  std::string_view detailInfo = {});
    /// Gives up an ad that never answered.
    void CancalAdsTask();
    void ShowInterstitialAd(std::string_view placement, std::function<void()> onClose = {});
    CallBack<bool> OnCloseADEvent;  // after each rewarded ad, with its success

    // ---- Purchases

    /// `onClose(true)`: hand out what was bought. Refusals have been shown already.
    void PaymentById(std::string_view id, std::function<void(bool)> onClose,
                     std::string_view product_type = {}, std::string_view source = {});
    /// None when the store has no such product.
    std::optional<PriceData> GetPriceDataById(std::string_view id) { return services->FindProduct(id); }

    // ---- Who plays, and the copy of the save in the cloud

    void GetOpenId(std::function<void(std::string)> onOver);
    bool MatchLoginState() const;
    void ConnectToGoogle(std::function<void(ConnectGoogleData)> onOver);
    void CancelGoogle(std::function<void(bool)> onOver);
    void LoadCloudString(std::function<void(std::string)> onClose) {
        services->ReadCloud(std::move(onClose));
    }
    void SaveCloudData(std::function<void(bool)> onClose);
    /// Takes the copy in the place of the save; true when there was one.
    void LoadCloudData(std::function<void(bool)> onClose);

    // ---- Pages of the platform

    void SetChainURL(std::string_view url) { services->SetShareLink(url); }
    void OpenChainView() { services->Open(PlatformServices::Page::Share); }
    /// Where the players of the game meet; false when there is no such place or no browser.
    bool OpenCommunity();
    void JumpToGoogleStore() { services->Open(PlatformServices::Page::Store); }
    void Reviews() { services->Open(PlatformServices::Page::Review); }

    /// Other services, as for tests.
    void Use(std::unique_ptr<PlatformServices> others) { services = std::move(others); }

private:
    void EndRewardAd(bool isOver, std::string_view senceName, std::string_view detailInfo,
                     const std::string& error);

    std::unique_ptr<PlatformServices> services = MakePlatformServices();
    std::function<void(bool)> doneAction;  // of the ad that runs
    int adRequest = 0;                     // answers to older ones come too late
};
