#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "services/platform/AdNetwork.h"

/// What the product analytics learn of an ad's life.
namespace DTManager {

struct Ad {
    std::string adUnitId;
    std::string location;
    std::string adType;
    std::string adPlatform;
};
Ad AdOf(const AdInfo& info, const std::string& location, std::string_view adType);

void OnAdVideoLoadBeginEvent(const Ad& ad);
void OnAdVideoLoadEndEvent(const Ad& ad, std::int64_t durationMilliseconds, bool isLoaded);
void OnAdVideoToShownEvent(const Ad& ad);
void OnAdVideoShownEvent(const Ad& ad);
void OnAdVideoShowFailedEvent(const Ad& ad, int errorCode, const std::string& errorMessage);
void OnAdVideoClickEvent(const Ad& ad);
/// The click as a conversion, as the next one is the reward.
void OnAdVideoClickedEvent(const Ad& ad);
void OnAdReceivedRewardEvent(const Ad& ad);
void OnAdVideoCloseEvent(const Ad& ad);

}  // namespace DTManager
