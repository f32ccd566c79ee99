#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/time/Tasks.h"

struct HttpRequest {
    std::string url;                                             // http or https
    std::vector<std::pair<std::string, std::string>> headers{};  // name, value
    /// A request with a body, even an empty one, is a POST.
    std::optional<std::string> body{};
    float timeOutSeconds = 30.0f;
};

struct HttpReply {
    int status = 0;  // 0 when there was no answer at all
    std::string body{};
    std::string error{};  // in words, when there was no answer or the status is no success

    bool IsOk() const { return status >= 200 && status < 300; }
};

/// Requests run beside the frames. They never fail towards the caller: the reply says what happened. None
/// completes within the call that sends it.
namespace Http {

using Fields = std::vector<std::pair<std::string, std::string>>;

Task<HttpReply> Get(std::string url, float timeOutSeconds = 30.0f);
Task<HttpReply> PostForm(std::string url, Fields fields, float timeOutSeconds = 30.0f);
Task<HttpReply> PostJson(std::string url, std::string body, float timeOutSeconds = 30.0f);
Task<HttpReply> Send(HttpRequest request);

/// From now on requests to "local://…" are answered by this function and never leave the program.
void AnswerLocally(HttpReply (*server)(const HttpRequest&));

/// "a b&c" -> "a%20b%26c".
std::string EncodeForUrl(std::string_view text);

/// For the frame loop: takes what has arrived.
void Update();

}  // namespace Http
