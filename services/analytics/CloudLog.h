#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "core/Singleton.h"
#include "engine/system/Http.h"

/// Sends the simple events to the game's log service, in order and one at a time: each is a GET with
/// everything in its query. What can't be sent waits. Without an address nothing is kept.
class CloudLog final : public Singleton<CloudLog> {
public:
    static constexpr std::size_t MostWaiting = 1000;  // beyond these the oldest are dropped

    CloudLog();

    /// Events from before wait until the first one after this.
    void init(std::string newAppId);
    void EnQueue(std::string_view key, std::string_view value);

    /// Every byte, letters too: "ab" is "%61%62".
    static std::string encodeURI(std::string_view text);

    std::string address;

private:
    struct Event {
        std::string key;
        std::string value;
    };

    static Task<> Pump();
    std::string UrlOf(const Event& event);

    std::deque<Event> queue;
    bool queueStatus = false;  // the pump runs
    bool isInit = false;
    std::string appId;
    std::string sid;  // tells this run from others
    std::string pid;
    std::string loginDays;
};

/// Sends each error of the log to the service's project for errors, at once and only once. For runs with the
/// log switched on.
namespace ErrorReporter {
void Init(const std::string& address);
}
