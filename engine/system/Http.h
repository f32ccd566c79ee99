#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/time/Tasks.h"

struct HttpRequest {
    std::string url;                                             // http or https
    std::vector<std::pair<std::string, std::string>> headers{};  // names and values
    /// A request with a body, even an empty one, is a POST.
    std::optional<std::string> body{};
    float timeOutSeconds = 30.0f;
};

struct HttpReply {
    int status = 0;  // 0 when there was no answer
    std::string body{};
    std::string error{};      // a sentence, when there was no answer or the status is no success
    std::int64_t sentAt = 0;  // UTC seconds by the server's clock; 0 when it doesn't tell

    bool IsOk() const { return status >= 200 && status < 300; }
};

/// Sends requests while the frames go on. A failed request throws nothing: the reply says what happened. No
/// request is finished when the call that sends it returns.
namespace Http {

/// A longer reply is an error, so that a faulty server can't fill the memory.
constexpr std::int64_t LargestReply = 64 << 20;

using Fields = std::vector<std::pair<std::string, std::string>>;

Task<HttpReply> Get(std::string url, float timeOutSeconds = 30.0f);
Task<HttpReply> PostForm(std::string url, Fields fields, float timeOutSeconds = 30.0f);
Task<HttpReply> Send(HttpRequest request);

/// Lets a function answer all requests to "local://…", which then never leave the program.
void AnswerLocally(HttpReply (*server)(const HttpRequest&));

/// Writes a text so that it can be a part of an address: "a b&c" -> "a%20b%26c".
std::string EncodeForUrl(std::string_view text);

/// Called by the frame loop. Takes what has arrived, and finishes requests.
void Update();

}  // namespace Http
