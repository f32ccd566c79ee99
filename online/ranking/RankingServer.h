#pragma once

#include <stop_token>
#include <string>

#include "engine/time/Tasks.h"

/// Talks to the ranking server. Messages and replies are not logged, because they name players.
namespace RankingServer {

constexpr auto pushFightingInfo = "/vendrel/ranking/setUserInfo";
constexpr auto pullFightingInfo = "/vendrel/ranking/getUserInfo";
constexpr auto pushChapterRankingInfo = "/vendrel/ranking/setUserLevelInfo";
constexpr auto pullChapterRankingInfo = "/vendrel/ranking/getUserLevelInfo";
constexpr auto pushChallengeRankingInfo = "/vendrel/ranking/setUserChallengeInfo";
constexpr auto pullChallengeRankingInfo = "/vendrel/ranking/getUserChallengeInfo";
constexpr auto pushUpdateUserName = "/vendrel/ranking/updateUserName";

/// Returns the server's reply, or an empty text when there is none. Gives up after five seconds of game time;
/// with a `cancel` token it waits until that is used or the connection fails.
Task<std::string> SendMessage(std::string data, std::string path, std::stop_token cancel = {});

}  // namespace RankingServer
