#include "data/save/Network.h"

#include "core/state/GameManager.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/system/Http.h"
#include "services/account/CloudCopy.h"

namespace {

/// Takes over the copy in the server's reply when it is newer. Returns false when the reply is unusable.
bool TakeStoredCopy(const std::string& reply) try {
    const Json json = ParseJson(reply);
    if (json.value("code", 0) != 200) return false;
    std::string text;
    const Json& message = json.at("message");
    if (const auto data = message.find("data"); data != message.end() && !data->is_null()) data->get_to(text);
    if (text.empty()) return true;  // a player who has never stored anything

    const auto copy = FromJson<PlayerDataStruct>(text);
    PlayerData& player = PlayerData::Instance();
    const bool isFurther = copy.level >= player.data.level && copy.exp > player.data.exp;
    const bool isCounted = copy.history.IsKnown();
    if (isCounted && player.data.history.HasMoreThan(copy.history))
        return true;  // the player isn't asked here
    return (copy.lastUpdate <= player.data.lastUpdate && !isFurther) || CloudCopy::Adopt(text);
} catch (const std::exception& problem) {
    LogError(std::string("the storage server's answer: ") + problem.what());
    return false;
}

}  // namespace

Task<> Network::Save() {
    if (GameManager::Instance().hasLoginGoogle) CloudCopy::UploadIfOurs();
    if (!Globality::UseCloudStorage || serverUrl.empty() || openid.empty()) co_return;
    const std::string url = serverUrl + "vendrel/setStorage";
    Log("URL: " + url);
    Http::Fields form;
    form.emplace_back("appid", gameId);
    form.emplace_back("openid", openid);
    form.emplace_back("channel", channel);
    form.emplace_back("appName", appName);
    form.emplace_back("data", PlayerData::Instance().ToText());
    const HttpReply reply = co_await Http::PostForm(url, std::move(form));
    Log(reply.IsOk() ? reply.body : reply.error);
}

Task<> Network::Load(std::function<void(bool)> over) {
    constexpr int mostFailures = 3;
    constexpr float reConnectSeconds = 0.5f;
    while (Globality::UseCloudStorage && !serverUrl.empty()) {
        Http::Fields form;
        form.emplace_back("openid", openid);
        const HttpReply reply = co_await Http::PostForm(serverUrl + "vendrel/getStorage", std::move(form));
        if (reply.IsOk()) co_return over(!reply.body.empty() && TakeStoredCopy(reply.body));
        Log(reply.error);
        if (++reConnectCount >= mostFailures) break;
        co_await RealSeconds(reConnectSeconds);
    }
    over(false);
}
