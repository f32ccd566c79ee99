/*
 * Joins the game to its analytics services and to the phone's plugin. Events go through Track,
 * which keeps the failure of one service from stopping the next, and some are also queued in
 * CloudLog. Questions to the plugin take two steps: the callback is put into a member such as
 * openIdAction or loginAction, then Call sends the request. The answer arrives later through
 * SDKListener, which invokes that member. bindGoogle chains two such questions, the sign-in and
 * then the open id.
 */
#include "services/facade/SDKManager.h"

#include "data/save/PlayerData.h"
#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "services/account/CloudAccount.h"
#include "services/account/CloudCopy.h"
#include "services/ads/AdLayer.h"
#include "services/ads/AdsLogDataMgr.h"
#include "services/analytics/Attribution.h"
#include "services/analytics/CloudLog.h"
#include "services/facade/SocialManager.h"
#include "services/platform/DateText.h"
#include "services/platform/Params.h"
#include "services/platform/Platform.h"
#include "services/store/IAPManager.h"

namespace {

// Logs an exception instead of passing it on, so callers can list several services in a row and
// each gets its turn.
void Track(Sink sink, std::string_view event, const EventParameters& parameters) {
    try {
        Platform::Instance().sinks->Track(sink, event, parameters);
    } catch (const std::exception& problem) {
        LogError(std::string(event) + ": " + problem.what());
    }
}

}  // namespace

void SDKManager::initSDK() {
    // The flag is set before the work begins, so a second call returns at once, even if it comes
    // while the first is still running.
    if (std::exchange(isStarted, true)) return;
    AdLayer::Instance().initMax();
    IAPManager::Instance().initIAP();
    Call("setServerCliId", Params::Instance().server_client_id);
    CloudAccount::Instance().Start();
    constexpr int allAutomaticEvents = 127;
    Platform::Instance().sinks->Set(
        Sink::Engagement, "start",
        {{"appKey", Params::Instance().engagementKey}, {"logs", true}, {"autoTrack", allAutomaticEvents}});
    Attribution::Start();
}

// ---- Analytics

void SDKManager::logEvent(std::string_view key, std::string_view value) {
    // Only the direct report depends on whether the services are listening; the queue below takes
    // the event either way. The key serves both as the event's name and as the name of its one
    // parameter.
    if (Platform::Instance().sinks->IsListening())
        Track(Sink::CloudAnalytics, key, {{std::string(key), std::string(value)}});
    CloudLog::Instance().EnQueue(key, value);
}

void SDKManager::LogEventDic(std::string_view key, const EventParameters& parameters) {
    EventParameters texts;
    // Cloud analytics gets every value as text, while the other two services get the values with
    // their types.
    for (const DICLogEvent& parameter : parameters)
        texts.push_back({parameter.logKey, parameter.Text()});
    Track(Sink::CloudAnalytics, key, texts);
    Track(Sink::ProductAnalytics, key, parameters);
    Track(Sink::Engagement, key, parameters);
}

void SDKManager::logAdRevenue(const std::string& ad_platform, const std::string& ad_source,
                              const std::string& ad_unit_name, const std::string& ad_format, double revenue) {
    EventParameters impression{
        {"ad_platform", ad_platform}, {"ad_source", ad_source}, {"ad_unit_name", ad_unit_name},
        {"ad_format", ad_format},     {"value", revenue},       {"currency", "USD"}};
    Track(Sink::CloudAnalytics, Params::cad_impression, impression);
    CloudLog::Instance().EnQueue(Params::cad_impression,
                                 "ad_source=" + ad_source + "ad_unit_name=" + ad_unit_name +
                                     "revenue=" + NumberText(revenue) + "ad_format=" + ad_format);
    // Moves the fourth entry to the front and shifts the first three back by one: platform,
    // source, unit, format becomes format, platform, source, unit. Value and currency stay last.
    // It has to come after the cloud report, which uses the order as built.
    std::rotate(impression.begin(), impression.begin() + 3,
                impression.begin() + 4);  // these two services expect the format first
    Track(Sink::ProductAnalytics, Params::cad_impression, impression);
    Track(Sink::Engagement, Params::cad_impression, impression);
}

// A purchase goes to product analytics and to attribution, each with the same order id.
void SDKManager::logIapRevenue(const std::string& itemId, double price, const std::string& currencyCode,
                               const std::string& orderId) {
    Track(Sink::ProductAnalytics, "purchased",
          {{"order", orderId}, {"sku", itemId}, {"price", price}, {"currency", currencyCode}});
    Attribution::LogIAPRevenue(orderId, itemId, price, currencyCode);
}

void SDKManager::SetForUser(std::string_view setting, const EventParameters& values) {
    for (const Sink sink : {Sink::ProductAnalytics, Sink::Engagement})
        Platform::Instance().sinks->Set(sink, setting, values);
}

// ---- The plugin

void SDKManager::Call(std::string_view method, const std::string& argument) {
    Platform::Instance().bridge->CallStatic(method, argument);
}

// An empty `googleId` asks for an id that isn't tied to an account, as bindGoogle does after a
// failed sign-in.
void SDKManager::getOpenId(std::function<void(std::string)> action, const std::string& googleId) {
    // The callback has to be in place before the request goes out, because the answer "SetMessage"
    // invokes whatever openIdAction holds at that moment.
    openIdAction.Replace({std::move(action), Patience::WithAService});
    try {
        Call("getOpenId", googleId);
    } catch (const std::exception& problem) {
        LogError(std::string("GetOpenId_Exception,:error=") + problem.what());
        // When the request itself throws, no answer can be expected, so the question is closed
        // here.
        openIdAction.GiveUp();
    }
}

void SDKManager::GetUserNameWithGoogle(std::function<void(std::string)> action) {
    nameAction.Replace({std::move(action), Patience::WithAService});
    Call("GetUserNameWithGoogle");
}

void SDKManager::SetZLUrl(const std::string& url) {
    Call("setZLUrl", url);
    // This is a reference into the saved data, so the assignment below changes the save itself. An
    // empty value marks the first open, which is reported as "install"; with a date present,
    // "open" is reported, and isSendOpen keeps further calls from repeating it.
    std::string& firstOpened = AdsLogDataMgr::Ads_data().first_open_date;
    if (firstOpened.empty()) {
        firstOpened = DateText(DeviceLocalTime());
        logEvent("first_open", firstOpened);
        // Saved before the install is reported, so that the next start finds the date and takes
        // the other branch.
        PlayerData::Instance().Save();
        Call("reportZLEvent", "install");
    } else if (!std::exchange(isSendOpen, true)) {
        Call("reportZLEvent", "open");
    }
}

// Answers at once when a user is already signed in. Otherwise the plugin asks for an account,
// `chosen` trades its token for a cloud sign-in, and `authenticated` passes the result to the
// caller.
void SDKManager::isLogin(std::function<void(bool)> loginState) {
    if (CloudAccount::Instance().currentUser) return loginState(true);
    const auto authenticated = [loginState](bool isSignedIn) {
        // Written only on success; a failed attempt leaves the stored value as it was, and logout
        // sets it to "NO".
        if (isSignedIn) Preferences::SetText(Params::playerPrefs_isBindGoogle, "YES");
        loginState(isSignedIn);
    };
    const auto chosen = [authenticated](const std::optional<std::string>& idToken) {
        // No token means that the question ended without an account, so the answer is false and
        // the cloud copy isn't touched.
        if (!idToken) return authenticated(false);
        // Comes before the sign-in, so that it is already in force when `authenticated` runs.
        CloudCopy::Distrust();
        CloudAccount::Instance().googleAuthWithIdToken(authenticated, *idToken);
    };
    loginAction.Replace({chosen, Patience::WithThePlayer});
    Call("loginWithGoogle");
}

// `action` gets text in either case. After a sign-in it is the plugin's answer as it stands;
// otherwise it is JSON built here, with the state -1 and the id that the plugin gave without an
// account.
void SDKManager::bindGoogle(std::function<void(std::string)> action) {
    isLogin([action](bool isSignedIn) {
        const std::optional<CloudUser> user = CloudAccount::Instance().currentUser;
        // Both are checked, because the user is read anew after the sign-in and its id is needed
        // for the request.
        if (isSignedIn && user) return Instance().getOpenId(action, user->userId);
        Instance().getOpenId(
            [action](std::string id) {
                action(ToJsonText(ConnectGoogleData{-1, std::move(id)}));
            },
            "");
    });
}

void SDKManager::logout(std::function<void(bool)> logoutAction) {
    const auto heard = [logoutAction](bool isSignedOut) {
        // The stored mark and the cloud session are cleared only once the plugin has confirmed
        // with "YES". After any other answer the player stays signed in, and the caller hears
        // false.
        if (isSignedOut) {
            Preferences::SetText(Params::playerPrefs_isBindGoogle, "NO");
            CloudAccount::Instance().signOut();
        }
        logoutAction(isSignedOut);
    };
    logoutState.Replace({heard, Patience::WithAService});
    Call("googleLogout");
}
