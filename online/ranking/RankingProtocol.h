#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/save/OnlineRecords.h"

// What the ranking server is told and what it answers. Names and order as it speaks them.

/// Who a record is about.
struct RankingPlayer {
    std::string playerName;
    std::string playerId;  // the open id
    std::string version;   // of the game that made the save
    bool isCheat = false;
    int headId = 0;
    int frameId = 0;
};
template <class Visitor>
void Describe(Visitor& visitor, RankingPlayer& player) {
    visitor("playerName", player.playerName);
    visitor("playerId", player.playerId);
    visitor("version", player.version);
    visitor("isCheat", player.isCheat);
    visitor("headId", player.headId);
    visitor("frameId", player.frameId);
}

/// A won level.
struct ChapterRankingPush : RankingPlayer {
    int level = 0;
    int star = 0;
    std::int64_t passTime = 0;  // milliseconds
    std::int64_t sorting = 0;   // the smaller, the better
    UsedRoleData usedRole;
    std::vector<UsedTrapData> usedTraps;
};
template <class Visitor>
void Describe(Visitor& visitor, ChapterRankingPush& push) {
    Describe(visitor, static_cast<RankingPlayer&>(push));
    visitor("level", push.level);
    visitor("star", push.star);
    visitor("passTime", push.passTime);
    visitor("sorting", push.sorting);
    visitor("usedRole", push.usedRole);
    visitor("usedTraps", push.usedTraps);
}

struct ChapterRankingRequest {
    std::string playerId;
    std::string version;
    int level = 0;
};
template <class Visitor>
void Describe(Visitor& visitor, ChapterRankingRequest& request) {
    visitor("playerId", request.playerId);
    visitor("version", request.version);
    visitor("level", request.level);
}

/// A row of a level's ranking.
struct ChapterRankingPull : RankingPlayer {
    int level = 0;
    int ranking = 0;  // from 1; 0: none
    int star = 0;
    std::int64_t passTime = 0;
    std::int64_t sorting = 0;
    std::optional<UsedRoleData> usedRole;
    std::optional<std::vector<UsedTrapData>> usedTraps;
};
template <class Visitor>
void Describe(Visitor& visitor, ChapterRankingPull& row) {
    Describe(visitor, static_cast<RankingPlayer&>(row));
    visitor("level", row.level);
    visitor("ranking", row.ranking);
    visitor("star", row.star);
    visitor("passTime", row.passTime);
    visitor("sorting", row.sorting);
    visitor("usedRole", row.usedRole);
    visitor("usedTraps", row.usedTraps);
}

struct ChapterRankingResponse {
    std::optional<ChapterRankingPull> selfRanking;
    std::vector<ChapterRankingPull> chapterRankings;
};
template <class Visitor>
void Describe(Visitor& visitor, ChapterRankingResponse& response) {
    visitor("selfRanking", response.selfRanking);
    visitor("chapterRankings", response.chapterRankings);
}

struct PushResponse {
    std::string result;
};
template <class Visitor>
void Describe(Visitor& visitor, PushResponse& response) {
    visitor("result", response.result);
}

/// Whether a push was taken.
bool IsAccepted(const std::string& reply);

/// None when the reply is no ranking. Leaves out what couldn't be shown: heroes and traps that this game
/// doesn't know, the ends of overlong names, and rows that nobody would scroll to.
std::optional<ChapterRankingResponse> ReadChapterRanking(const std::string& reply);
