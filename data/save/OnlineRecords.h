#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"

// What the save keeps for the ranking server. The names are those of the server's messages.

struct UsedRoleData {
    int Id = 0;  // RoleType
    int level = 0;

    bool operator==(const UsedRoleData&) const = default;

    FIELDS(UsedRoleData, Id, level);
};
struct UsedTrapData {
    int Id = 0;  // TrapType
    int level = 0;
    int quality = 0;

    bool operator==(const UsedTrapData&) const = default;

    FIELDS(UsedTrapData, Id, level, quality);
};
struct ChapterRankingData {
    int Id = 0;  // level row
    int star = 0;
    std::int64_t passTime = 0;  // milliseconds
    bool isPush = false;        // whether the server has accepted it
    UsedRoleData usedRole;
    std::vector<UsedTrapData> usedTraps;

    bool operator==(const ChapterRankingData&) const = default;

    FIELDS(ChapterRankingData, Id, star, passTime, isPush, usedRole, usedTraps);
};
struct ChallengeRankingData {
    int difficulty = 0;
    std::int64_t score = 0;
    int kill = 0;
    bool win = false;
    int survival = 0;
    int preSurvival = 0;
    int second = 0;
    bool isPush = false;

    bool operator==(const ChallengeRankingData&) const = default;

    FIELDS(ChallengeRankingData, difficulty, score, kill, win, survival, preSurvival, second, isPush);
};
struct RankingData {
    OrderedMap<int, ChapterRankingData> chapterRankingDic;   // level row
    OrderedMap<int, ChallengeRankingData> challengeModeDic;  // difficulty
    ChallengeRankingData highestChallengeRankingData;
    bool PushPlayerNameSucceed = false;

    bool operator==(const RankingData&) const = default;

    FIELDS(RankingData, chapterRankingDic, challengeModeDic, highestChallengeRankingData,
           PushPlayerNameSucceed);
};