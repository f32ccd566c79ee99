#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Singleton.h"
#include "services/platform/AnswerOnce.h"
#include "services/platform/DICLogEvent.h"

/// Works for SocialManager: starts the services, sends each event to all services that want it, and carries
/// out the steps of signing in.
class SDKManager final : public Singleton<SDKManager> {
public:
    /// Starts the services at the first call; later calls do nothing.
    void initSDK();

    // ---- Analytics. A service that fails never disturbs the game.

    static void logEvent(std::string_view key, std::string_view value);
    static void LogEventDic(std::string_view key, const EventParameters& parameters);
    static void logAdRevenue(const std::string& ad_platform, const std::string& ad_source,
                             const std::string& ad_unit_name, const std::string& ad_format, double revenue);
    static void logIapRevenue(const std::string& itemId, double price, const std::string& currencyCode,
                              const std::string& orderId);
    /// Tells the setting to the product analytics and to the engagement service.
    static void SetForUser(std::string_view setting, const EventParameters& values);

    // ---- The plugin. Only one question of each kind can be open; asking again fails the earlier one.

    static void Call(std::string_view method, const std::string& argument = {});
    void getOpenId(std::function<void(std::string)> action, const std::string& googleId);
    void GetUserNameWithGoogle(std::function<void(std::string)> action);
    void SetZLUrl(const std::string& url);

    /// Signs in unless somebody is signed in already.
    void isLogin(std::function<void(bool)> loginState);
    /// Answers with the JSON of a `ConnectGoogleData`, or with any other text that the plugin sends.
    void bindGoogle(std::function<void(std::string)> action);
    void logout(std::function<void(bool)> logoutAction);

    // The questions that the plugin's messages answer
    AnswerOnce<std::string> openIdAction;
    AnswerOnce<std::string> nameAction;
    AnswerOnce<std::optional<std::string>> loginAction;  // the id token
    AnswerOnce<bool> logoutState;
    bool isConnectGoolge = false;

private:
    bool isStarted = false;
    bool isSendOpen = false;
};
