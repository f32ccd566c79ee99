#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "engine/base/Singleton.h"
#include "engine/system/Http.h"

/// Sends the simple events to the game's log service, in order and one at a time. Each is a GET request with
/// all its data in the query. Events that can't be sent wait. Without an address none are kept.
class CloudLog final : public Singleton<CloudLog> {
public:
    static constexpr std::size_t MostWaiting = 1000;  // when there are more, the oldest are dropped

    CloudLog();

    /// Begins to send. Events that came earlier are sent together with the next one.
    void init(std::string newAppId);
    void EnQueue(std::string_view key, std::string_view value);

    /// Encodes every byte, letters too: "ab" becomes "%61%62".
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
    bool queueStatus = false;  // `Pump` is running
    bool isInit = false;
    std::string appId;
    std::string sid;  // a different text for each run of the game
    std::string pid;
    std::string loginDays;
};

/// Sends each error in the log to the error project of the log service, at once and without trying again.
/// Only used when the log is switched on.
namespace ErrorReporter {
void Init(const std::string& address);
}
