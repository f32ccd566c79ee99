#include "data/save/Network.h"

#include "core/state/GameManager.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "engine/base/Log.h"
#include "engine/system/Http.h"
#include "services/facade/SocialManager.h"

Task<> Network::Save() {
    if (GameManager::Instance().hasLoginGoogle) SocialManager::Instance().SaveCloudData([](bool) {});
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
