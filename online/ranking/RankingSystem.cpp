#include "online/ranking/RankingSystem.h"

#include <algorithm>

#include "core/delog.h"
#include "core/state/GameManager.h"
#include "data/formulas/Globality.h"
#include "data/save/Network.h"
#include "data/save/PlayerData.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/system/Http.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr auto PushChapterPath = "/vendrel/ranking/setUserLevelInfo";
constexpr auto PullChapterPath = "/vendrel/ranking/getUserLevelInfo";
constexpr double AnswerSeconds = 5.0;
constexpr double KeepSeconds = 600.0;

RankingPlayer GetCurPlayer() {
    PlayerData& player = PlayerData::Instance();
    const PlayerProfile& profile = player.GetProfile();
    return {.playerName = player.data.playerName,
            .playerId = Network::openid,
            .version = player.data.version,
            .headId = profile.avatarId,
            .frameId = profile.avatarFrameId};
}

}  // namespace

void RankingSystem::Init() {}

void RankingSystem::CalcFighting(bool) {}

// ---- What the player has done

UsedRoleData RankingSystem::GetCurUsedRole() {
    const PlayerData& player = PlayerData::Instance();
    const RoleType hero = player.GetCurRoleType();
    return {static_cast<int>(hero), player.GetRoleLv(hero)};
}

std::vector<UsedTrapData> RankingSystem::GetCurUsedTraps() {
    const PlayerData& player = PlayerData::Instance();
    std::vector<UsedTrapData> traps;
    for (const TrapType trap : player.data.equipTraps)
        traps.push_back({static_cast<int>(trap), player.GetTrapLv(trap), player.GetCardQuality(trap)});
    return traps;
}

std::int64_t RankingSystem::CalcChapterSorting(int star, std::int64_t passTime) {
    constexpr std::int64_t MissingStar = 100'000'000, NoResult = 1'000'000'000;
    const std::int64_t sorting = (3 - star) * MissingStar + std::min(passTime, MissingStar - 1);
    return sorting < 0 ? NoResult : sorting;
}

Task<> RankingSystem::PushChallengeRankingProcess(ChallengeRankingPush) {
    co_return;
}

Task<> RankingSystem::PushChapterRankingProcess(ChapterRankingPush push) {
    if (push.star == 0 || push.passTime == 0) {
        delog::Warn("关卡排行 上传通关数据失败");
        co_return;
    }
    static_cast<RankingPlayer&>(push) = GetCurPlayer();
    push.usedRole = GetCurUsedRole();
    push.usedTraps = GetCurUsedTraps();
    push.sorting = CalcChapterSorting(push.star, push.passTime);

    auto& taken = PlayerData::Instance().data.rankingData.chapterRankingDic;
    const ChapterRankingData* best = taken.Find(push.level);
    if (best && push.sorting >= CalcChapterSorting(best->star, best->passTime)) co_return;
    if (!co_await PushChapterRanking(push)) co_return;
    taken[push.level] = {push.level, push.star, push.passTime, true, push.usedRole, push.usedTraps};
    chapterRankingDic.Remove(push.level);
    PlayerData::Instance().Save();
}

Task<bool> RankingSystem::PushChapterRanking(ChapterRankingPush push) {
    if (!co_await GameManager::Instance().MatchIsPushRank()) co_return false;
    const bool isTaken = IsAccepted(co_await SendMessage(ToJsonText(push), PushChapterPath));
    if (!isTaken) delog::Warn("关卡排行 上传通关数据失败");
    co_return isTaken;
}

// ---- What the others have done

Task<std::optional<ChapterRankingResponse>> RankingSystem::PullChapterRanking(int level) {
    if (Globality::RankingServerUrl.empty()) co_return std::nullopt;
    if (Time().now >= forgetAt) chapterRankingDic.Clear();
    if (const ChapterRankingResponse* known = chapterRankingDic.Find(level)) co_return *known;

    const ChapterRankingRequest request{Network::openid, PlayerData::Instance().data.version, level};
    auto response = ReadChapterRanking(co_await SendMessage(ToJsonText(request), PullChapterPath));
    if (response) {
        if (chapterRankingDic.IsEmpty()) forgetAt = Time().now + KeepSeconds;
        chapterRankingDic[level] = *response;
    } else {
        delog::Warn("拉取关卡排行,失败");
        GUIManager::Instance().ShowTipViewByI2("Ranking_PullRankingError");
    }
    co_return response;
}

Task<std::string> RankingSystem::SendMessage(std::string data, std::string path) {
    if (Globality::RankingServerUrl.empty()) co_return "";
    const std::string url = Globality::RankingServerUrl + path;
    const Task<HttpReply> sent = Http::Send({.url = url,
                                             .headers = {{"Content-Type", "application/json;charset=utf-8"}},
                                             .body = std::move(data)});
    const double end = Time().now + AnswerSeconds;
    co_await Until([&] { return sent.IsDone() || Time().now >= end; });
    const HttpReply reply = sent.IsDone() ? sent.Result() : HttpReply{.error = "timed out"};
    if (!reply.IsOk()) {
        Log("排行榜--" + path + "\n 信息" + reply.error);
        co_return "";
    }
    delog::ColorLog(LogColor::Green, "网址:" + url + " \n 获取成功:" + reply.body);
    co_return reply.body;
}
