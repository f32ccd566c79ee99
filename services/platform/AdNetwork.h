#pragma once

#include <cstdint>
#include <functional>
#include <string>

enum class AdKind { Rewarded, Interstitial };

/// What the network tells about an ad.
struct AdInfo {
    std::string AdUnitIdentifier;
    std::string NetworkName{};
    std::string NetworkPlacement{};
    std::string AdFormat{};
    std::string Placement{};
    std::string CreativeIdentifier{};
    std::string DspName{};
    double Revenue = 0.0;  // US dollars for this impression
    std::int64_t LatencyMillis = 0;
};

struct AdEvent {
    enum class Step {
        Loaded,
        LoadFailed,
        Displayed,
        Clicked,
        RewardReceived,
        RevenuePaid,
        DisplayFailed,
        Hidden
    };

    AdKind kind;
    Step step;
    AdInfo info;
    int errorCode = 0;
    std::string error{};
};

/// The service that delivers the ads.
class AdNetwork {
public:
    virtual ~AdNetwork() = default;

    virtual void Start(const std::string& key, std::function<void()> started,
                       std::function<void(const AdEvent&)> listener) = 0;
    virtual void Load(AdKind kind, const std::string& unit) = 0;
    virtual bool IsReady(AdKind kind, const std::string& unit) const = 0;
    virtual void Show(AdKind kind, const std::string& unit) = 0;
};
