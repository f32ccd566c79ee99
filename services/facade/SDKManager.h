#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core/Singleton.h"
#include "services/platform/AnswerOnce.h"
#include "services/platform/DICLogEvent.h"

/// Below the facade: starts the services, hands each event to all who want it, and chains the steps of
/// signing in.
class SDKManager final : public Singleton<SDKManager> {
public:
    /// Once in a process; further calls do nothing.
    void initSDK();

    // ---- Analytics. A service that fails never disturbs the game.

    static void logEvent(std::string_view key, std::string_view value);
    static void LogEventDic(std::string_view key, const EventParameters& parameters);
    static void logAdRevenue(const std::string& ad_platform, const std::string& ad_source,
                             const std::string& ad_unit_name, const std::string& ad_format, double revenue);
    static void logIapRevenue(const std::string& itemId, double price, const std::string& currencyCode,
                              const std::string& orderId);
    /// For the product and engagement analytics alike.
    static void SetForUser(std::string_view setting, const EventParameters& values);

    // ---- The plugin. Of each kind one question is open at a time; the one before is told that it failed.

    static void Call(std::string_view method, const std::string& argument = {});
    void getOpenId(std::function<void(std::string)> action, const std::string& googleId);
    void GetUserNameWithGoogle(std::function<void(std::string)> action);
    void SetZLUrl(const std::string& url);

    /// Signs in unless somebody is.
    void isLogin(std::function<void(bool)> loginState);
    /// Answers with the JSON of a `ConnectGoogleData`, or with whatever else the plugin sends.
    void bindGoogle(std::function<void(std::string)> action);
    void logout(std::function<void(bool)> logoutAction);

    // What the plugin's messages answer
    AnswerOnce<std::string> openIdAction;
    AnswerOnce<std::string> nameAction;
    AnswerOnce<std::optional<std::string>> loginAction;  // the id token
    AnswerOnce<bool> logoutState;
    bool isConnectGoolge = false;

private:
    bool isStarted = false;
    bool isSendOpen = false;
};
