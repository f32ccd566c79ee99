// Sends the player's results to the ranking server.

#include "battle/modes/endless/ChallengeRun.h"
#include "core/Tools.h"
#include "core/delog.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "online/ranking/RankingServer.h"
#include "online/ranking/RankingSystem.h"
#include "services/platform/StoredRecord.h"

namespace {

constexpr auto StartRecordKey = "CheckRankingPush_Save";

/// Stored at each start of the game, for the next one.
struct CheckRankingPushData {
    std::int64_t lastTime_fight = 0;  // UTC milliseconds
    std::int64_t lastTime_challenge = 0;
    std::string playerName;  // the name, avatar and frame as of that start
    int avatarId = 0;
    int avatarFrameId = 0;

    FIELDS(CheckRankingPushData, lastTime_fight, lastTime_challenge, playerName, avatarId, avatarFrameId);
};

RankingData& SavedResults() {
    return PlayerData::Instance().data.rankingData;
}

/// Whether the last start was at least a second ago. Then notes the time of this one.
bool TakeTurn(std::int64_t& lastTime) {
    const std::int64_t now = Tools::GetTimestamp();
    if (lastTime > now - 1000 && lastTime < now + 1000) return false;
    lastTime = now;
    return true;
}

Task<bool> PushResult(std::string record, std::string path, std::string failure) {
    const bool isSignedIn = co_await GameManager::Instance().MatchIsPushRank();
    if (!isSignedIn) co_return false;
    const bool isTaken = IsAccepted(co_await RankingServer::SendMessage(record, path));
    if (!isTaken) delog::Warn(failure);
    co_return isTaken;
}

bool IsNewBest(const ChapterRankingPush& push) {
    const ChapterRankingData* best = SavedResults().chapterRankingDic.Find(push.level);
    return !best || push.sorting < RankingSystem::CalcChapterSorting(best->star, best->passTime);
}

bool IsBetterRun(const ChallengeRankingData& run, const ChallengeRankingData& other) {
    return RankingSystem::CalcChallengeSorting_String(run) >
           RankingSystem::CalcChallengeSorting_String(other);
}

/// In an endless run the cards have levels of their own, which must not count for the combat power.
bool IsEndlessRunUnderWay() {
    const GameManager& game = GameManager::Instance();
    return game.gameMode == GameMode::Challenge && game.IsInLevel();
}

}  // namespace

void RankingSystem::Init() {
    auto record = ReadStoredRecord<CheckRankingPushData>(StartRecordKey);
    CalcFighting(false);
    if (fightPushes && fightPushes->IsRunning()) fightPushes->Cancel();
    fightPushes = AutoPushFight(TakeTurn(record.lastTime_fight));
    if (TakeTurn(record.lastTime_challenge)) (void)PushBestChallengeLeft();
    const RankingPlayer player = GetCurPlayer();
    if (player.playerName != record.playerName || player.headId != record.avatarId ||
        player.frameId != record.avatarFrameId)
        SavedResults().PushPlayerNameSucceed = false;
    WriteStoredRecord(StartRecordKey, record);
    (void)PushUpdateUserName();
}

void RankingSystem::Join() {
    GameManager::Instance().hasLoginGoogle = true;
    DailyMissionManager::ReportProgress(DailyMissionType::BindingGoogle, 1);
    fightRankings = {};
    challengeRankings = {};
    joining = PushWhatWasHeldBack();
}

Task<> RankingSystem::PushWhatWasHeldBack() {
    co_await PushFightRanking(true);
    co_await PushBestChallengeLeft();
    (void)PushUpdateUserName();
    if (fightPushes && fightPushes->IsRunning()) fightPushes->Cancel();
    fightPushes = AutoPushFight(false);
}

// ---- Combat power

/// Sends the combat power every ten minutes. Stops until the next start once the player isn't signed in.
Task<> RankingSystem::AutoPushFight(bool force) {
    constexpr float CycleSeconds = 600.0f;
    while (co_await GameManager::Instance().MatchIsPushRank()) {
        co_await Until([] { return !IsEndlessRunUnderWay(); });
        try {
            co_await PushFightRanking(std::exchange(force, false));
        } catch (const std::exception&) {
            LogError("自动上报总战力 崩溃");
        }
        co_await GameSeconds(CycleSeconds);
    }
}

Task<> RankingSystem::PushFightRanking(bool force) {
    PlayerData& player = PlayerData::Instance();
    const FightRankingPush push = GetSelfFightingData();
    if (push.fighting == player.data.curFightVlue && !force) co_return;
    const bool isTaken =
        co_await PushResult(ToJsonText(push), RankingServer::pushFightingInfo, "上报总战力值 出错");
    if (!isTaken) co_return;
    player.data.curFightVlue = push.fighting;
    player.Save();
}

// ---- Levels

Task<> RankingSystem::PushChapterRankingProcess(ChapterRankingPush push) {
    const std::string failure = "关卡排行 上传通关数据失败";
    if (push.star == 0 || push.passTime == 0) {
        delog::Warn(failure);
        co_return;
    }
    static_cast<RankingPlayer&>(push) = GetCurPlayer();
    push.usedRole = GetCurUsedRole();
    push.usedTraps = GetCurUsedTraps();
    push.sorting = CalcChapterSorting(push.star, push.passTime);
    if (!IsNewBest(push)) co_return;
    const bool isTaken =
        co_await PushResult(ToJsonText(push), RankingServer::pushChapterRankingInfo, failure);
    if (!isTaken) co_return;
    chapterRankingDic.Remove(push.level);
    if (!IsNewBest(push)) co_return;  // a better result was sent in the meantime
    SavedResults().chapterRankingDic[push.level] = {push.level, push.star,     push.passTime,
                                                    true,       push.usedRole, push.usedTraps};
    PlayerData::Instance().Save();
}

// ---- Endless runs

Task<> RankingSystem::PushChallengeRankingProcess(ChallengeRankingPush push, bool force) {
    ChallengeRankingData run{push.difficulty, push.score,       push.kill,  push.win,
                             push.survival,   push.preSurvival, push.second};
    static_cast<RankingPlayer&>(push) = GetCurPlayer();
    push.sorting = CalcChallengeSorting(run);
    push.sortingString = CalcChallengeSorting_String(run);

    // The run is noted before it is sent, so that the next start can send it if this fails.
    const ChallengeRankingData* best = SavedResults().challengeModeDic.Find(run.difficulty);
    if (!best || IsBetterRun(run, *best)) SavedResults().challengeModeDic[run.difficulty] = run;
    PlayerData::Instance().Save();

    const auto isDue = [&] { return force || IsBetterRun(run, SavedResults().highestChallengeRankingData); };
    if (!isDue()) co_return;
    const bool isTaken = co_await PushResult(ToJsonText(push), RankingServer::pushChallengeRankingInfo,
                                             "无尽试炼排行 上传通关数据失败");
    if (!isTaken) co_return;
    challengeRankings = {};
    if (!isDue()) co_return;  // a better result was sent in the meantime
    run.isPush = true;
    SavedResults().highestChallengeRankingData = run;
    PlayerData::Instance().Save();
}

Task<> RankingSystem::PushBestChallengeLeft() {
    const ChallengeRankingData& taken = SavedResults().highestChallengeRankingData;
    const ChallengeRankingData* best = &taken;
    for (const auto& [difficulty, run] : SavedResults().challengeModeDic) {
        if (IsBetterRun(run, *best)) best = &run;
    }
    if (best == &taken) co_return;
    ChallengeRankingPush push;
    push.difficulty = best->difficulty;
    push.score = ChallengeRun::CalcScoreValue(best->second, best->kill, best->survival, best->preSurvival);
    push.kill = best->kill;
    push.win = best->win;
    push.survival = best->survival;
    push.preSurvival = best->preSurvival;
    push.second = best->second;
    co_await PushChallengeRankingProcess(std::move(push));
}

// ---- Name, avatar and frame

Task<> RankingSystem::PushUpdateUserName() {
    const RankingPlayer player = GetCurPlayer();
    if (player.playerId.empty() || SavedResults().PushPlayerNameSucceed) co_return;
    const UpdateUserNamePush push{player.playerId, player.playerName, player.headId, player.frameId,
                                  player.version};
    if (!IsAccepted(co_await RankingServer::SendMessage(ToJsonText(push), RankingServer::pushUpdateUserName)))
        co_return;
    SavedResults().PushPlayerNameSucceed = true;
    PlayerData::Instance().Save();

    auto record = ReadStoredRecord<CheckRankingPushData>(StartRecordKey);
    record.playerName = push.playerName;
    record.avatarId = push.headId;
    record.avatarFrameId = push.frameId;
    WriteStoredRecord(StartRecordKey, record);
}
