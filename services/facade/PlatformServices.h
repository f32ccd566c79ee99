#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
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
    std::string title;
    std::string price;

    std::string GetPrice() const { return price.empty() ? "$ xxxx" : price; }
};

/// The answer to a sign-in: bound (1, 2), the account is taken (3), failed (-1).
struct ConnectGoogleData {
    int state = -1;
    std::string googleId;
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
    virtual std::optional<PriceData> FindProduct(std::string_view productId) = 0;

    virtual void RequestOpenId(std::function<void(std::string)> answer) = 0;
    virtual void SignIn(std::function<void(ConnectGoogleData)> answer) = 0;
    /// The player's copy of the save in the cloud; empty when there is none.
    virtual void ReadCloud(std::function<void(std::string)> answer) = 0;
    virtual void WriteCloud(std::string save, std::function<void(bool)> answer) = 0;

    virtual void SetShareLink(std::string_view url) = 0;
    enum class Page { Store, Review, Share };
    virtual void Open(Page page) = 0;
    /// In the device's browser; false when it can't.
    virtual bool OpenLink(const std::string& address) = 0;
};

/// The services of this build.
std::unique_ptr<PlatformServices> MakePlatformServices();
