#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/save/OnlineRecords.h"
#include "engine/base/Describe.h"

// The messages to and from the ranking server. The server knows these names, and their order.

/// The player whom a record is about.
struct RankingPlayer {
    std::string playerName;
    std::string playerId;  // the open id
    std::string version;   // the game version that made the save
    bool isCheat = false;
    int headId = 0;
    int frameId = 0;

    FIELDS(RankingPlayer, playerName, playerId, version, isCheat, headId, frameId);
};
/// The result of a won level, as it is sent.
struct ChapterRankingPush : RankingPlayer {
    int level = 0;
    int star = 0;
    std::int64_t passTime = 0;  // milliseconds
    std::int64_t sorting = 0;   // smaller is better
    UsedRoleData usedRole;
    std::vector<UsedTrapData> usedTraps;

    DERIVED_FIELDS(ChapterRankingPush, RankingPlayer, level, star, passTime, sorting, usedRole, usedTraps);
};
/// The result of an endless run, as it is sent.
struct ChallengeRankingPush : RankingPlayer {
    std::int64_t sorting = 0;  // greater is better
    std::string sortingString;
    int difficulty = 0;
    std::int64_t score = 0;
    int kill = 0;
    bool win = false;
    int survival = 0;     // waves reached
    int preSurvival = 0;  // how many of those waves were called early
    int second = 0;

    DERIVED_FIELDS(ChallengeRankingPush, RankingPlayer, sorting, sortingString, difficulty, score, kill, win,
                   survival, preSurvival, second);
};

/// The combat power, with the strongest hero and traps, as it is sent.
struct FightRankingPush : RankingPlayer {
    std::int64_t fighting = 0;
    UsedRoleData highRole;
    std::vector<UsedTrapData> highTraps;

    DERIVED_FIELDS(FightRankingPush, RankingPlayer, fighting, highRole, highTraps);
};
struct UpdateUserNamePush {
    std::string playerId;
    std::string playerName;
    int headId = 0;
    int frameId = 0;
    std::string version;

    FIELDS(UpdateUserNamePush, playerId, playerName, headId, frameId, version);
};

struct ChapterRankingRequest {
    std::string playerId;
    std::string version;
    int level = 0;

    FIELDS(ChapterRankingRequest, playerId, version, level);
};
/// One row of a level's ranking.
struct ChapterRankingPull : RankingPlayer {
    int level = 0;
    int ranking = 0;  // counted from 1; 0 without a rank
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

/// Asks for a page of the ranking of combat power or of endless runs.
struct RankingPageRequest {
    std::string playerId;
    std::string version;
    int pageIndex = 0;  // counted from 1

    FIELDS(RankingPageRequest, playerId, version, pageIndex);
};
struct FightRankingPull : RankingPlayer {
    int ranking = 0;
    std::int64_t fighting = 0;
    std::optional<UsedRoleData> highRole;
    std::vector<UsedTrapData> highTraps;

    DERIVED_FIELDS(FightRankingPull, RankingPlayer, ranking, fighting, highRole, highTraps);
};
struct FightRankingResponse {
    std::optional<FightRankingPull> selfRanking;
    std::vector<FightRankingPull> fightRankings;

    FIELDS(FightRankingResponse, selfRanking, fightRankings);
};
struct ChallengeRankingPull : RankingPlayer {
    int ranking = 0;
    std::int64_t sorting = 0;
    std::string sortingString;
    int difficulty = 0;
    std::int64_t score = 0;
    int kill = 0;
    bool win = false;
    int survival = 0;

    DERIVED_FIELDS(ChallengeRankingPull, RankingPlayer, ranking, sorting, sortingString, difficulty, score,
                   kill, win, survival);
};
struct ChallengeRankingResponse {
    std::optional<ChallengeRankingPull> selfRanking;
    std::vector<ChallengeRankingPull> rankings;

    FIELDS(ChallengeRankingResponse, selfRanking, rankings);
};

struct PushResponse {
    std::string result;

    FIELDS(PushResponse, result);
};
/// Whether the server has accepted what was sent.
bool IsAccepted(const std::string& reply);

/// Empty when the reply is not a ranking. Leaves out what can't be shown: heroes and traps that this game
/// doesn't know, the ends of overlong names, and rows too far down for anybody to scroll to.
std::optional<ChapterRankingResponse> ReadChapterRanking(const std::string& reply);
std::optional<FightRankingResponse> ReadFightRanking(const std::string& reply);
std::optional<ChallengeRankingResponse> ReadChallengeRanking(const std::string& reply);
