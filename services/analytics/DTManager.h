#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "services/platform/AdNetwork.h"

/// What the product analytics are told about each ad, from loading to closing.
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
/// Reports the click a second time, as a conversion; the next function does the same for the reward.
void OnAdVideoClickedEvent(const Ad& ad);
void OnAdReceivedRewardEvent(const Ad& ad);
void OnAdVideoCloseEvent(const Ad& ad);

}  // namespace DTManager
