/*
 * Turns the steps of an ad's life, from the start of loading to closing, into product analytics
 * events. AdOf first condenses what the mediator knows about an ad into an Ad, which the event
 * functions then take. Load events go straight to ReportLoad, which builds the fields common to
 * all of them; the later steps go through ReportAd, which adds the place in the game and then
 * calls ReportLoad. Nothing is stored between calls, so the order of the events is up to the
 * caller.
 */
#include "services/analytics/DTManager.h"

#include <algorithm>
#include <array>
#include <cctype>

#include "services/platform/Platform.h"

namespace {

/// The numbers by which analytics knows the ad networks; all others are -1.
constexpr auto maxAdPlatformToDT = std::to_array<std::pair<std::string_view, int>>({
    {"Google AdMob", 0},
    {"AdColony", 2},
    {"AppLovin", 3},
    {"Chartboost", 4},
    {"Facebook", 5},
    {"InMobi", 6},
    {"ironSource", 7},
    {"Pangle", 8},
    {"APPLOVIN_EXCHANGE", 18},
});

// The match is exact and minds the case: "ironSource" gives 7, while "ironsource" gives -1.
int PlatformCodeOf(std::string_view network) {
    for (const auto& [name, code] : maxAdPlatformToDT) {
        if (name == network) return code;
    }
    return -1;
}

// The common fields come first and `more` follows in its own order. `seq` joins unit, network and
// location with underscores, so unit "u1" of AdColony at "shop" gives "u1_AdColony_shop".
void ReportLoad(std::string_view step, const DTManager::Ad& ad, const EventParameters& more = {}) {
    EventParameters report{{"id", ad.adUnitId},
                           {"type", ad.adType},
                           {"platform", PlatformCodeOf(ad.adPlatform)},
                           {"seq", ad.adUnitId + "_" + ad.adPlatform + "_" + ad.location}};
    report.insert(report.end(), more.begin(), more.end());
    Platform::Instance().sinks->Track(Sink::ProductAnalytics, step, report);
}

/// Reports a step of a loaded ad, which also has a place in the game.
void ReportAd(std::string_view step, const DTManager::Ad& ad, EventParameters more = {}) {
    // Goes in front of the caller's own fields, so a failed show ends with its error code and
    // message. Both keys carry the same location.
    more.insert(more.begin(), {{"location", ad.location}, {"entrance", ad.location}});
    ReportLoad(step, ad, more);
}

}  // namespace

DTManager::Ad DTManager::AdOf(const AdInfo& info, const std::string& location, std::string_view adType) {
    std::string network = info.NetworkName;
    // Only this copy is lowered, because PlatformCodeOf needs the network's name as it was
    // spelled. The letter is taken as unsigned, since std::tolower is undefined for negative
    // values.
    std::ranges::transform(network, network.begin(),
                           [](unsigned char letter) { return std::tolower(letter); });
    // Holds for both "AppLovin" and "APPLOVIN_EXCHANGE". These report the mediator's ad unit,
    // while "Chartboost", for example, reports the placement within its own network.
    const bool isTheMediatorsOwn = network.find("applovin") != std::string::npos;
    return {isTheMediatorsOwn ? info.AdUnitIdentifier : info.NetworkPlacement, location, std::string(adType),
            info.NetworkName};
}

void DTManager::OnAdVideoLoadBeginEvent(const Ad& ad) {
    ReportLoad("ad_load_begin", ad);
}

void DTManager::OnAdVideoLoadEndEvent(const Ad& ad, std::int64_t durationMilliseconds, bool isLoaded) {
    ReportLoad(
        "ad_load_end", ad,
        {{"duration", durationMilliseconds}, {"result", isLoaded}, {"errorCode", 0}, {"errorMessage", ""}});
}

void DTManager::OnAdVideoToShownEvent(const Ad& ad) {
    ReportAd("ad_to_show", ad);
}

void DTManager::OnAdVideoShownEvent(const Ad& ad) {
    ReportAd("ad_shown", ad);
}

void DTManager::OnAdVideoShowFailedEvent(const Ad& ad, int errorCode, const std::string& errorMessage) {
    ReportAd("ad_show_failed", ad, {{"errorCode", errorCode}, {"errorMessage", errorMessage}});
}

void DTManager::OnAdVideoClickEvent(const Ad& ad) {
    ReportAd("ad_clicked", ad);
}

void DTManager::OnAdVideoClickedEvent(const Ad& ad) {
    ReportAd("ad_conversion_by_click", ad);
}

void DTManager::OnAdReceivedRewardEvent(const Ad& ad) {
    ReportAd("ad_conversion_by_reward", ad);
}

void DTManager::OnAdVideoCloseEvent(const Ad& ad) {
    ReportAd("ad_closed", ad);
}
