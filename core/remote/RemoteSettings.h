#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/Singleton.h"
#include "core/remote/RemoteSettingsData.h"
#include "engine/base/Json.h"
#include "engine/base/TypeName.h"
#include "engine/time/Tasks.h"

/// The settings that the service holds for an app id, as JSON text; and the copy of the last answer, for
/// starts without a network.
class RemoteSettingsClient {
public:
    /// Where the service is. Without an address it is not asked.
    static inline std::string serviceAddress;

protected:
    /// None when there was no usable answer.
    static Task<std::optional<std::string>> Fetch(std::string appid, float timeOutSeconds);
    static std::string Cached(const std::string& typeName);
    static void Cache(const std::string& typeName, const std::string& text);
    static void LogUnreadable(const std::string& typeName, const std::string& problem);
};

/// One record of settings, `T`, from the service or from the last start that reached it.
template <class T>
class RemoteSettings final : public Singleton<RemoteSettings<T>>, RemoteSettingsClient {
public:
    using RemoteSettingsClient::serviceAddress;

    /// Fills `Data`. `done` hears that a record was taken, `cancel` that there is none. Whoever asks while a
    /// request is under way gets the same answer.
    Task<> Init(std::string appid, std::function<void()> done = {}, std::function<void()> cancel = {}) {
        if (!running || running->IsDone()) running = Take(std::move(appid));
        co_await *running;
        const auto& told = isTaken ? done : cancel;
        if (told) told();
    }
    /// A record has been taken, now or earlier in this run.
    bool IsDone() const { return isDone; }
    const T& Data() const { return data; }

private:
    /// The start gives up the wait long before; a late answer is kept for the next.
    static constexpr float RequestSeconds = 2000.0f;

    Task<> Take(std::string appid) {
        const std::string name = TypeName(typeid(T));
        isTaken = false;
        if (const auto answer = co_await Fetch(std::move(appid), RequestSeconds)) {
            isTaken = Read(name, *answer);
            if (isTaken) Cache(name, *answer);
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
    std::optional<Task<>> running;
    bool isTaken = false;  // by the last request
    bool isDone = false;
};

/// The game's own settings once the start has accepted them; null in a run without, whose readers use their
/// defaults.
const RemoteSettingsData* RemoteConfig();
/// Its global part, or the defaults.
const Remote_GlobalityDefine& RemoteGlobality();
/// Links that are not https are dropped.
void AcceptRemoteConfig(RemoteSettingsData accepted);
void ForgetRemoteConfig();
