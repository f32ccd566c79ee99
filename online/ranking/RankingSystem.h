#pragma once

#include <functional>
#include <stop_token>

#include "core/Singleton.h"
#include "engine/base/OrderedMap.h"
#include "engine/time/Tasks.h"
#include "online/ranking/RankingProtocol.h"

struct VersionConfig;

/// What the server has said of a ranking, until that is old.
template <class Row>
struct KeptRanking {
    std::vector<Row> rows;
    std::optional<Row> self;  // the player's; with no rank when the server doesn't know him
    double forgetAt = 0.0;    // game time
};

/// The player's combat power, and the players' best results, which the game's ranking server keeps. Sends
/// what the player has done better than before, and fetches the rankings. Its waits count the game's time.
class RankingSystem final : public Singleton<RankingSystem> {
public:
    static constexpr int FightKeptMinutes = 10;
    static constexpr int ChallengeKeptMinutes = 30;
    static constexpr std::int64_t MaxChallengeScore = 9'999'999'999;

    /// Sends what the last run could not, and from now on the combat power every ten minutes.
    void Init();
    /// For another save in the old one's place.
    void Reset();

    // ---- Combat power

    /// Reckons it anew, after whatever changes it, and tells the event bus.
    static std::int64_t CalcFighting(bool showTip);
    /// As it was last reckoned.
    static std::int64_t CombatPower() { return Instance().fightingValueCache; }
    /// For a change that was kept back until its cause had been shown.
    static void ShowFightValueTips(std::int64_t from, std::int64_t to);

    // ---- Sending. Results go out only for a player who is signed in; the save remembers what was taken.

    /// A won level (`level`, `star` and `passTime` are filled), unless the server has a better one.
    Task<> PushChapterRankingProcess(ChapterRankingPush push);
    /// An endless run (`difficulty` to `second` are filled), likewise, or by `force`.
    Task<> PushChallengeRankingProcess(ChallengeRankingPush push, bool force = false);
    /// Name, avatar and frame, unless the server has them.
    static Task<> PushUpdateUserName();
    /// Signs the player in, behind the wait page.
    static void SignIn(std::function<void()> onSignedIn);

    // ---- Fetching. None when there is no answer, which the player is told.

    Task<std::optional<ChapterRankingResponse>> PullChapterRanking(int level);
    Task<std::optional<FightRankingResponse>> PullFightRanking(int pageIndex, std::stop_token cancel,
                                                               std::string version = {});
    Task<std::optional<ChallengeRankingResponse>> PullChallengeRanking(int pageIndex, std::stop_token cancel,
                                                                       std::string version = {});
    /// What those two have brought.
    const KeptRanking<FightRankingPull>& KeptFightRanking();
    const KeptRanking<ChallengeRankingPull>& KeptChallengeRanking();

    // ---- The player as the server hears of him

    static RankingPlayer GetCurPlayer();
    /// The hero and the traps that are taken into battle now.
    static UsedRoleData GetCurUsedRole();
    static std::vector<UsedTrapData> GetCurUsedTraps();
    /// The strongest, by grade and then by level: one hero, six traps.
    static UsedRoleData GetCurHighRole();
    static std::vector<UsedTrapData> GetCurHighTraps();
    static FightRankingPush GetSelfFightingData();
    /// What the remote settings say of this game on this device, if anything.
    static const VersionConfig* GetCurVersionConfig();

    /// More stars first, then less time. The smaller, the better.
    static std::int64_t CalcChapterSorting(int star, std::int64_t passTime);
    /// The greater, the better: difficulty and score as a number; as a text also kills, victory and wave.
    static std::int64_t CalcChallengeSorting(const ChallengeRankingData& run);
    static std::string CalcChallengeSorting_String(const ChallengeRankingData& run);

private:
    static Task<> AutoPushFight(bool force);
    static Task<> PushFightRanking(bool force);
    void PushBestChallengeLeft();

    std::int64_t fightingValueCache = 0;
    std::optional<Task<>> fightPushes;

    OrderedMap<int, ChapterRankingResponse> chapterRankingDic;  // by level
    double forgetChaptersAt = 0.0;                              // game time
    KeptRanking<FightRankingPull> fightRankings;
    KeptRanking<ChallengeRankingPull> challengeRankings;
};
