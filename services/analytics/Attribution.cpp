#include "services/analytics/Attribution.h"

#include "engine/system/Preferences.h"
#include "services/platform/Params.h"
#include "services/platform/Platform.h"

namespace {

void TellProductAnalyticsTheIdOf(Sink sink, const char* setting) {
    Platform::Instance().sinks->AskDeviceId(sink, [setting](const std::string& id) {
        Platform::Instance().sinks->Set(Sink::ProductAnalytics, setting, {{"id", id}});
    });
}

void StartWithTokens(const std::string& analyticsId) {
    EventSinks& sinks = *Platform::Instance().sinks;
    const std::string device = Preferences::GetText(Params::playerPrefs_android_id);
    constexpr int shareWithAttribution = 2;
    sinks.Set(Sink::Attribution, "callbackParameters", {{"dt_id", analyticsId}});
    sinks.Set(Sink::Engagement, "dataSync", {{"shareType", shareWithAttribution}});
    sinks.Set(Sink::Engagement, "conversionSyncOnAttributionChange", {{"shareType", shareWithAttribution}});
    sinks.Set(Sink::Attribution, "start",
              {{"appToken", Params::Instance().AJ_APP_TOKEN},
               {"environment", "production"},
               {"logLevel", "verbose"},
               {"externalDeviceId", device},
               {"preinstallTracking", true},
               {"sendsInBackground", true}});
    sinks.Set(Sink::Attribution, "deviceToken", {{"token", device}});
    TellProductAnalyticsTheIdOf(Sink::Attribution, "attributionId");
}

void StartForInstalls() {
    const Params& params = Params::Instance();
    EventParameters settings{{"isDebug", params.af_isDebug}, {"collectsDeviceId", true}};
    if (const std::string user = Preferences::GetText(Params::key_user_id); !user.empty())
        settings.push_back({"customerUserId", user});
    settings.push_back({"developerKey", params.af_sdk_key_android});
    Platform::Instance().sinks->Set(Sink::InstallAttribution, "start", settings);
    TellProductAnalyticsTheIdOf(Sink::InstallAttribution, "installAttributionId");
}

}  // namespace

void Attribution::Start() {
    Platform::Instance().sinks->AskDeviceId(Sink::ProductAnalytics, StartWithTokens);
    StartForInstalls();
}

std::string Attribution::TokenOf(const std::string& event) {
    const std::string* token = Params::Instance().eventTokens.Find(event);
    return token ? *token : "";
}

void Attribution::LogCallbackEvent(const EventParameters& arguments, const std::string& eventToken) {
    const std::vector<EventParameters> told{arguments};
    Platform::Instance().sinks->Track(Sink::Attribution, eventToken, {{"callback", told}, {"partner", told}});
}

void Attribution::LogIAPRevenue(const std::string& orderId, const std::string& itemId, double price,
                                const std::string& code) {
    const EventParameters order{{"orderId", orderId}, {"itemId", itemId}};
    const std::vector<EventParameters> told{order};
    Platform::Instance().sinks->Track(Sink::Attribution, TokenOf("Iap_Revenue"),
                                      {{"callback", told}, {"revenue", price}, {"currency", code}});
}

void Attribution::SetOfflineMode(bool isOffline) {
    Platform::Instance().sinks->Set(Sink::Attribution, "offline", {{"isOffline", isOffline}});
}
