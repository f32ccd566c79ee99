#include "services/standins/StandInBridge.h"

#include <SDL.h>

#include <random>

#include "engine/base/Json.h"
#include "engine/system/Languages.h"
#include "engine/system/Preferences.h"
#include "engine/system/Window.h"
#include "services/facade/SDKListener.h"
#include "services/facade/SocialManager.h"
#include "services/platform/Params.h"
#include "services/standins/StandInDialog.h"

namespace {

void AnswerOpenId(const std::string& userId) {
    std::string openId = Preferences::GetText(Params::playerPrefs_open_id);
    if (openId.empty()) {
        // The game's own random source won't do: with the same seed two players would get the same id.
        std::random_device device;
        openId = "local-" + std::to_string(device());
        openId += std::to_string(device());
    }
    SDKListener::Receive("SetMessage", userId.empty() ? openId : ToJsonText(ConnectGoogleData{1, openId}));
}

void OfferLocalAccount() {
    using Languages::Translate;
    StandInDialog::Ask(
        {Translate("StandIn_SignInTitle"), Translate("StandIn_SignInText"), Translate("StandIn_SignIn")},
        [](bool isYes) {
            SDKListener::Receive(isYes ? "loginSuccessCallback" : "loginFailCallback", "local");
        });
}

void ShowInPlaceOf(std::string_view page) {
    using Languages::Translate;
    StandInDialog::Ask({Translate(page), Translate("StandIn_NotHere"), Translate("Button_Confirm"), false},
                       [](bool) {});
}

}  // namespace

void StandInBridge::CallStatic(std::string_view method, const std::string& argument) {
    if (method == "getOpenId") AnswerOpenId(argument);
    if (method == "loginWithGoogle") OfferLocalAccount();
    if (method == "googleLogout") SDKListener::Receive("GoogleLogout", "YES");
    if (method == "GetUserNameWithGoogle")
        SDKListener::Receive("SetUserNameWithGoogle", Languages::Translate("StandIn_SignInTitle"));
    if (method == "showDeepLinkView") ShowInPlaceOf("StandIn_Invite");
    if (method == "jumpToGooglePlay") ShowInPlaceOf("StandIn_StorePage");
    if (method == "showGoogleComment") ShowInPlaceOf("StandIn_Review");
    if (method == "SetTextToClip" && Window::IsOpen()) SDL_SetClipboardText(argument.c_str());
}
