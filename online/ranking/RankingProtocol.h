#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/save/OnlineRecords.h"
#include "engine/base/Describe.h"

// What the ranking server is told and what it answers. Names and order as it speaks them.

/// Who a record is about.
struct RankingPlayer {
    std::string playerName;
    std::string playerId;  // the open id
    std::string version;   // of the game that made the save
    bool isCheat = false;
    int headId = 0;
    int frameId = 0;

    FIELDS(RankingPlayer, playerName, playerId, version, isCheat, headId, frameId);
};
/// A won level.
struct ChapterRankingPush : RankingPlayer {
    int level = 0;
    int star = 0;
    std::int64_t passTime = 0;  // milliseconds
    std::int64_t sorting = 0;   // the smaller, the better
    UsedRoleData usedRole;
    std::vector<UsedTrapData> usedTraps;

    DERIVED_FIELDS(ChapterRankingPush, RankingPlayer, level, star, passTime, sorting, usedRole, usedTraps);
};
/// A finished endless run.
struct ChallengeRankingPush : RankingPlayer {
    int difficulty = 0;
    std::int64_t score = 0;
    int kill = 0;
    bool win = false;
    int survival = 0;     // waves reached
    int preSurvival = 0;  // of them called early
    int second = 0;

    DERIVED_FIELDS(ChallengeRankingPush, RankingPlayer, difficulty, score, kill, win, survival, preSurvival,
                   second);
};

struct ChapterRankingRequest {
    std::string playerId;
    std::string version;
    int level = 0;

    FIELDS(ChapterRankingRequest, playerId, version, level);
};
/// A row of a level's ranking.
struct ChapterRankingPull : RankingPlayer {
    int level = 0;
    int ranking = 0;  // from 1; 0: none
    int star = 0;
    std::int64_t passTime = 0;
    std::int64_t sorting = 0;
    std::optional<UsedRoleData> usedRole;
    std::optional<std::vector<UsedTrapData>> usedTraps;

    DERIVED_FIELDS(ChapterRankingPull, RankingPlayer, level, ranking, star, passTime, sorting, usedRole,
                   usedTraps);
};
struct ChapterRankingResponse {
    std::optional<ChapterRankingPull> selfRanking;
    std::vector<ChapterRankingPull> chapterRankings;

    FIELDS(ChapterRankingResponse, selfRanking, chapterRankings);
};
struct PushResponse {
    std::string result;

    FIELDS(PushResponse, result);
};
/// Whether a push was taken.
bool IsAccepted(const std::string& reply);

/// None when the reply is no ranking. Leaves out what couldn't be shown: heroes and traps that this game
/// doesn't know, the ends of overlong names, and rows that nobody would scroll to.
std::optional<ChapterRankingResponse> ReadChapterRanking(const std::string& reply);
