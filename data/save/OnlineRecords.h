#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/OrderedMap.h"

// What the save keeps for the ranking server. Names as it speaks them.

struct UsedRoleData {
    int Id = 0;  // RoleType
    int level = 0;

    bool operator==(const UsedRoleData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, UsedRoleData& record) {
    visitor("Id", record.Id);
    visitor("level", record.level);
}

struct UsedTrapData {
    int Id = 0;  // TrapType
    int level = 0;
    int quality = 0;

    bool operator==(const UsedTrapData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, UsedTrapData& record) {
    visitor("Id", record.Id);
    visitor("level", record.level);
    visitor("quality", record.quality);
}

struct ChapterRankingData {
    int Id = 0;  // level row
    int star = 0;
    std::int64_t passTime = 0;  // milliseconds
    bool isPush = false;        // the server took it
    UsedRoleData usedRole;
    std::vector<UsedTrapData> usedTraps;

    bool operator==(const ChapterRankingData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, ChapterRankingData& record) {
    visitor("Id", record.Id);
    visitor("star", record.star);
    visitor("passTime", record.passTime);
    visitor("isPush", record.isPush);
    visitor("usedRole", record.usedRole);
    visitor("usedTraps", record.usedTraps);
}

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
};
template <class Visitor>
void Describe(Visitor& visitor, ChallengeRankingData& record) {
    visitor("difficulty", record.difficulty);
    visitor("score", record.score);
    visitor("kill", record.kill);
    visitor("win", record.win);
    visitor("survival", record.survival);
    visitor("preSurvival", record.preSurvival);
    visitor("second", record.second);
    visitor("isPush", record.isPush);
}

struct RankingData {
    OrderedMap<int, ChapterRankingData> chapterRankingDic;   // level row
    OrderedMap<int, ChallengeRankingData> challengeModeDic;  // difficulty
    ChallengeRankingData highestChallengeRankingData;
    bool PushPlayerNameSucceed = false;

    bool operator==(const RankingData&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, RankingData& record) {
    visitor("chapterRankingDic", record.chapterRankingDic);
    visitor("challengeModeDic", record.challengeModeDic);
    visitor("highestChallengeRankingData", record.highestChallengeRankingData);
    visitor("PushPlayerNameSucceed", record.PushPlayerNameSucceed);
}
