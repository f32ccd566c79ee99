#pragma once

#include <stop_token>
#include <string>

#include "engine/time/Tasks.h"

/// The way to the ranking server. Neither what is sent nor what is answered is logged: both name players.
namespace RankingServer {

constexpr auto pushFightingInfo = "/vendrel/ranking/setUserInfo";
constexpr auto pullFightingInfo = "/vendrel/ranking/getUserInfo";
constexpr auto pushChapterRankingInfo = "/vendrel/ranking/setUserLevelInfo";
constexpr auto pullChapterRankingInfo = "/vendrel/ranking/getUserLevelInfo";
constexpr auto pushChallengeRankingInfo = "/vendrel/ranking/setUserChallengeInfo";
constexpr auto pullChallengeRankingInfo = "/vendrel/ranking/getUserChallengeInfo";
constexpr auto pushUpdateUserName = "/vendrel/ranking/updateUserName";

/// The reply; empty when there is none within five seconds of the game. Who can cancel waits until he does,
/// or until the connection gives up.
Task<std::string> SendMessage(std::string data, std::string path, std::stop_token cancel = {});

}  // namespace RankingServer
