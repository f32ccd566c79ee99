#pragma once

#include "core/Singleton.h"
#include "engine/base/OrderedMap.h"
#include "engine/time/Tasks.h"
#include "online/ranking/RankingProtocol.h"

/// The players' best results, which the game's ranking server keeps. Sends what the player has done better
/// than before, and fetches the rankings. Its waits count the game's time. Without an address nothing is
/// sent.
class RankingSystem final : public Singleton<RankingSystem> {
public:
    void Init();
    /// Reckons the player's combat power anew, after whatever changes it.
    static void CalcFighting(bool showTip);

    /// Sends a won level (`level`, `star` and `passTime` are filled) unless the server has a better one. The
    /// save remembers what the server has taken.
    Task<> PushChapterRankingProcess(ChapterRankingPush push);
    Task<> PushChallengeRankingProcess(ChallengeRankingPush push);
    /// None when there is no server, or no answer, which the player is told.
    Task<std::optional<ChapterRankingResponse>> PullChapterRanking(int level);

    /// The hero and the traps that are taken into battle now.
    static UsedRoleData GetCurUsedRole();
    static std::vector<UsedTrapData> GetCurUsedTraps();
    /// More stars first, then less time. The smaller, the better.
    static std::int64_t CalcChapterSorting(int star, std::int64_t passTime);

private:
    Task<bool> PushChapterRanking(ChapterRankingPush push);
    /// Empty when there was no answer in time.
    static Task<std::string> SendMessage(std::string data, std::string path);

    OrderedMap<int, ChapterRankingResponse> chapterRankingDic;  // by level
    double forgetAt = 0.0;                                      // game time
};
