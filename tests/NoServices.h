#pragma once

#include "services/facade/PlatformServices.h"

/// A platform that offers nothing and never answers. Tests override what they ask.
struct NoServices : PlatformServices {
    void SendEvent(std::string_view, const std::vector<DICLogEvent>&) override {}
    void ShowRewardedAd(std::string_view, std::function<void(bool, std::string)>) override {}
    void ShowInterstitialAd(std::function<void(bool, std::string)>) override {}
    void Pay(std::string_view, std::function<void(bool)>) override {}
    std::optional<PriceData> FindProduct(std::string_view) override { return {}; }
    void RequestOpenId(std::function<void(std::string)>) override {}
    void SignIn(std::function<void(ConnectGoogleData)>) override {}
    void ReadCloud(std::function<void(std::string)>) override {}
    void WriteCloud(std::string, std::function<void(bool)>) override {}
    void SetShareLink(std::string_view) override {}
    void Open(Page) override {}
    bool OpenLink(const std::string&) override { return false; }
};
