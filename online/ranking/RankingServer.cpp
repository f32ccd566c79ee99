#include "online/ranking/RankingServer.h"

#include "data/formulas/Globality.h"
#include "engine/base/Log.h"
#include "engine/system/Http.h"

Task<std::string> RankingServer::SendMessage(std::string data, std::string path, std::stop_token cancel) {
    constexpr double AnswerSeconds = 5.0;
    if (Globality::RankingServerUrl.empty()) co_return "";
    const Task<HttpReply> sent = Http::Send({.url = Globality::RankingServerUrl + path,
                                             .headers = {{"Content-Type", "application/json;charset=utf-8"}},
                                             .body = std::move(data)});
    const bool isBounded = !cancel.stop_possible();
    const double end = Time().now + AnswerSeconds;
    co_await Until(
        [&] { return sent.IsDone() || cancel.stop_requested() || (isBounded && Time().now >= end); });
    const bool isAnswered = sent.IsDone() && !cancel.stop_requested();
    const HttpReply reply = isAnswered ? sent.Result() : HttpReply{.error = "given up"};
    if (reply.IsOk()) co_return reply.body;
    Log("排行榜--" + path + "\n 信息" + reply.error);
    co_return "";
}
