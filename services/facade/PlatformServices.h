#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// One parameter of an analytics event.
struct DICLogEvent {
    std::string logKey;
    std::variant<std::string, std::int64_t, double, bool> logValue;
};

/// A product as the store describes it, in the player's language and money.
struct PriceData {
    std::string productId;
    std::string type;
    std::string title;
    std::string name;
    std::string description;
    std::string price;
    std::string price_amount_micros = "0";
    std::string price_currency_code;
    std::string skuDetailsToken;

    std::string GetPrice() const { return price.empty() ? "$ xxxx" : price; }
};

/// What a platform offers behind SocialManager, which alone calls it. Answers come on the game's thread, at
/// once or later, each once.
class PlatformServices {
public:
    virtual ~PlatformServices() = default;

    virtual void SendEvent(std::string_view name, const std::vector<DICLogEvent>& parameters) = 0;
    /// Answers whether the ad was watched to its end, else why not.
    virtual void ShowRewardedAd(std::string_view scene, std::function<void(bool, std::string)> answer) = 0;
    virtual void ShowInterstitialAd(std::function<void(bool, std::string)> answer) = 0;
    virtual void Pay(std::string_view productId, std::function<void(bool)> answer) = 0;
    /// Empty until the store has answered.
    virtual std::vector<PriceData> Products() = 0;
    virtual void RequestOpenId(std::function<void(std::string)> answer) = 0;
    virtual bool IsOnline() = 0;
    virtual void OpenLink(std::string_view link) = 0;
};

/// The services of this build.
std::unique_ptr<PlatformServices> MakePlatformServices();
