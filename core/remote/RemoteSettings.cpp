#include "core/remote/RemoteSettings.h"

#include "core/delog.h"
#include "core/time/DeviceClock.h"
#include "data/tables/DataManager.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/system/Http.h"
#include "engine/system/Preferences.h"

namespace {

std::optional<RemoteSettingsData> config;
std::optional<LocalTime> configTime;

LocalTime TimeOf(const HttpReply& reply) {
    const double utc =
        reply.sentAt > 0 ? static_cast<double>(reply.sentAt) * 1000.0 : DeviceClock::UtcMilliseconds();
    return LocalTime(std::chrono::milliseconds(Truncate64(utc + DeviceClock::LocalOffsetMilliseconds(utc))));
}

std::string CacheKey(const std::string& typeName) {
    return "RemoteSettings_" + typeName;
}

}  // namespace

Task<std::optional<RemoteSettingsClient::Answer>> RemoteSettingsClient::Fetch(std::string appid,
                                                                              float timeOutSeconds) {
    if (serviceAddress.empty()) co_return std::nullopt;
    const std::string url = serviceAddress + "events/selectinfo?appid=" + appid;
    delog::ColorLog(LogColor::Green, "获取云控url:" + url);
    const HttpReply reply = co_await Http::Get(url, timeOutSeconds);
    try {
        if (!reply.IsOk()) throw std::runtime_error(reply.error);
        const Json record = ParseJson(reply.body).at("content").at("bannerConfig");
        // Some services store the record as a text.
        co_return Answer{record.is_string() ? record.get<std::string>() : record.dump(), TimeOf(reply)};
    } catch (const std::exception&) {
        delog::ColorLog(LogColor::Red, "云控获取失败:" + url);
        // The log doesn't quote the reply, because that of the mails contains gift codes.
        LogWarning("remote settings: " + (reply.IsOk() ? "the answer can't be read" : reply.error));
    }
    co_return std::nullopt;
}

std::string RemoteSettingsClient::Cached(const std::string& typeName) {
    return Preferences::GetText(CacheKey(typeName));
}

void RemoteSettingsClient::Cache(const std::string& typeName, const std::string& text) {
    Preferences::SetText(CacheKey(typeName), text);
}

void RemoteSettingsClient::LogUnreadable(const std::string& typeName, const std::string& problem) {
    LogWarning("remote settings " + typeName + " can't be read: " + problem);
}

const RemoteSettingsData* RemoteConfig() {
    return config ? &*config : nullptr;
}

const Remote_GlobalityDefine& RemoteGlobality() {
    static const Remote_GlobalityDefine defaults;
    return config ? config->remote_Globality : defaults;
}

std::optional<LocalTime> RemoteConfigTime() {
    return configTime;
}

void AcceptRemoteConfig(RemoteSettingsData accepted, std::optional<LocalTime> answeredAt) {
    for (std::string* link : {&accepted.remote_Globality.discordPath, &accepted.remote_Globality.chainPath}) {
        if (!link->starts_with("https://")) link->clear();
    }
    DataManager::Instance().SetGameLimit(accepted.gameLimit);
    config = std::move(accepted);
    configTime = answeredAt;
}

void ForgetRemoteConfig() {
    DataManager::Instance().SetGameLimit({});
    config.reset();
    configTime.reset();
}
