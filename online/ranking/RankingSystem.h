#pragma once

#include <functional>
#include <stop_token>

#include "engine/base/OrderedMap.h"
#include "engine/base/Singleton.h"
#include "engine/time/Tasks.h"
#include "online/ranking/RankingProtocol.h"

struct VersionConfig;

/// The rows of a ranking that have been fetched. They are forgotten when they are old.
template <class Row>
struct KeptRanking {
    std::vector<Row> rows;
    std::optional<Row> self;  // the player's own row; its rank is 0 when the server doesn't know them
    double forgetAt = 0.0;    // game time
};

/// Calculates the player's combat power, sends their best results to the game's ranking server, and fetches
/// the rankings from there. All waiting times are game time.
class RankingSystem final : public Singleton<RankingSystem> {
public:
    static constexpr int FightKeptMinutes = 10;
    static constexpr int ChallengeKeptMinutes = 30;
    static constexpr std::int64_t MaxChallengeScore = 9'999'999'999;

    /// Sends what the last run of the game couldn't, and from now on the combat power every ten minutes.
    void Init();
    /// Forgets the rankings after another save has replaced the old one.
    void Reset();

    // ---- Combat power

    /// Calculates the combat power and tells the event bus. Call it after every change that affects it.
    static std::int64_t CalcFighting(bool showTip);
    /// The combat power as it was last calculated.
    static std::int64_t CombatPower() { return Instance().fightingValueCache; }
    /// Shows a change of the combat power. Called directly when the change had to wait until its cause was
    /// shown.
    static void ShowFightValueTips(std::int64_t from, std::int64_t to);

    // ---- Sending. Only for a player who is signed in. The save remembers what the server has accepted.

    /// Sends a won level, unless the server has a better result. The caller fills `level`, `star` and
    /// `passTime`.
    Task<> PushChapterRankingProcess(ChapterRankingPush push);
    /// Sends an endless run, if it is the best so far or `force` is set. The caller fills `difficulty` to
    /// `second`.
    Task<> PushChallengeRankingProcess(ChallengeRankingPush push, bool force = false);
    /// Sends the name, avatar and frame, unless the server has them already.
    static Task<> PushUpdateUserName();
    /// Signs the player in while the wait page is shown.
    static void SignIn(std::function<void()> onSignedIn);
    /// Lets a player who has just signed in take part at once: sends what was held back until then.
    void Join();

    // ---- Fetching. Empty when no answer came; the player is told then. Who has just joined is in it.

    Task<std::optional<ChapterRankingResponse>> PullChapterRanking(int level);
    Task<std::optional<FightRankingResponse>> PullFightRanking(int pageIndex, std::stop_token cancel,
                                                               std::string version = {});
    Task<std::optional<ChallengeRankingResponse>> PullChallengeRanking(int pageIndex, std::stop_token cancel,
                                                                       std::string version = {});
    /// The rows that those two functions have fetched.
    const KeptRanking<FightRankingPull>& KeptFightRanking();
    const KeptRanking<ChallengeRankingPull>& KeptChallengeRanking();

    // ---- What the server is told about the player

    static RankingPlayer GetCurPlayer();
    /// The hero and the traps that the player currently takes into battle.
    static UsedRoleData GetCurUsedRole();
    static std::vector<UsedTrapData> GetCurUsedTraps();
    /// The strongest hero and the six strongest traps, by grade and then by level.
    static UsedRoleData GetCurHighRole();
    static std::vector<UsedTrapData> GetCurHighTraps();
    static FightRankingPush GetSelfFightingData();
    /// What the remote settings say about this version of the game on this device; null when they say
    /// nothing.
    static const VersionConfig* GetCurVersionConfig();

    /// Smaller is better: more stars first, then less time.
    static std::int64_t CalcChapterSorting(int star, std::int64_t passTime);
    /// Greater is better. The number is made of difficulty and score; the text also has kills, victory and
    /// waves.
    static std::int64_t CalcChallengeSorting(const ChallengeRankingData& run);
    static std::string CalcChallengeSorting_String(const ChallengeRankingData& run);

private:
    static Task<> AutoPushFight(bool force);
    static Task<> PushFightRanking(bool force);
    Task<> PushBestChallengeLeft();
    Task<> PushWhatWasHeldBack();
    bool IsJoining() const { return joining && joining->IsRunning(); }

    std::int64_t fightingValueCache = 0;
    std::optional<Task<>> fightPushes;
    std::optional<Task<>> joining;

    OrderedMap<int, ChapterRankingResponse> chapterRankingDic;  // by level
    double forgetChaptersAt = 0.0;                              // game time
    KeptRanking<FightRankingPull> fightRankings;
    KeptRanking<ChallengeRankingPull> challengeRankings;
};
