#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/remote/RemoteSettingsData.h"
#include "core/time/KvTimer.h"
#include "engine/base/Json.h"
#include "engine/base/Singleton.h"
#include "engine/base/TypeName.h"
#include "engine/time/Tasks.h"

/// Fetches the settings of an app id from the service, as JSON text, and keeps a copy of the last answer for
/// starts without a network.
class RemoteSettingsClient {
public:
    /// The address of the service. When it is empty, nothing is requested.
    static inline std::string serviceAddress;

protected:
    struct Answer {
        std::string text;
        LocalTime time;  // by the service's clock if it tells it, so that a wrong one here doesn't matter
    };
    /// Returns nothing when there was no usable answer.
    static Task<std::optional<Answer>> Fetch(std::string appid, float timeOutSeconds);
    static std::string Cached(const std::string& typeName);
    static void Cache(const std::string& typeName, const std::string& text);
    static void LogUnreadable(const std::string& typeName, const std::string& problem);
};

/// A record of settings of the type `T`. It comes from the service, or else from the last answer that was
/// kept.
template <class T>
class RemoteSettings final : public Singleton<RemoteSettings<T>>, RemoteSettingsClient {
public:
    using RemoteSettingsClient::serviceAddress;

    /// Fills `Data`, then calls `done`, or `cancel` when there are no settings. A call during a running
    /// request gets that one's answer.
    Task<> Init(std::string appid, std::function<void()> done = {}, std::function<void()> cancel = {}) {
        if (!running || running->IsDone()) running = Take(std::move(appid));
        co_await *running;
        const auto& told = isTaken ? done : cancel;
        if (told) told();
    }
    /// Returns whether `Data` was ever filled in this run.
    bool IsDone() const { return isDone; }
    const T& Data() const { return data; }
    /// Returns when the service gave `Data`; nothing when they are those of an earlier run.
    std::optional<LocalTime> AnsweredAt() const { return answeredAt; }

private:
    /// The start stops waiting long before this. A late answer is kept for the next start.
    static constexpr float RequestSeconds = 2000.0f;

    Task<> Take(std::string appid) {
        const std::string name = TypeName(typeid(T));
        isTaken = false;
        if (const auto answer = co_await Fetch(std::move(appid), RequestSeconds)) {
            isTaken = Read(name, answer->text);
            if (isTaken) Cache(name, answer->text);
            if (isTaken) answeredAt = answer->time;
        }
        if (!isTaken) isTaken = Read(name, Cached(name));
        isDone = isDone || isTaken;
    }
    bool Read(const std::string& name, const std::string& text) {
        if (text.empty()) return false;
        try {
            data = FromJson<T>(text);
            return true;
        } catch (const std::exception& problem) {
            LogUnreadable(name, problem.what());
            return false;
        }
    }

    T data;
    std::optional<LocalTime> answeredAt;
    std::optional<Task<>> running;
    bool isTaken = false;  // whether the last request has filled `data`
    bool isDone = false;
};

/// Returns the game's settings once the start has accepted them. It is null in a run without any; defaults
/// then hold.
const RemoteSettingsData* RemoteConfig();
/// Returns the global part of the settings, or its defaults.
const Remote_GlobalityDefine& RemoteGlobality();
/// Returns when the service gave the game's settings; nothing when they are those of an earlier run.
std::optional<LocalTime> RemoteConfigTime();
/// Makes these the game's settings. Links that aren't https are dropped.
void AcceptRemoteConfig(RemoteSettingsData accepted, std::optional<LocalTime> answeredAt = {});
void ForgetRemoteConfig();
