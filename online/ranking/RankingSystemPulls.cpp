// Fetches the rankings from the server, and says how long they are kept.

#include <algorithm>

#include "core/delog.h"
#include "data/formulas/Globality.h"
#include "data/save/Network.h"
#include "data/save/PlayerData.h"
#include "engine/base/Json.h"
#include "online/ranking/RankingServer.h"
#include "online/ranking/RankingSystem.h"
#include "ui/pages/GUIManager.h"

namespace {

void TellPullFailed(const std::string& warning) {
    delog::Warn(warning);
    GUIManager::Instance().ShowTipViewByI2("Ranking_PullRankingError");
}

std::string PageRequest(int pageIndex, const std::string& version) {
    return ToJsonText(RankingPageRequest{
        Network::openid, version.empty() ? PlayerData::Instance().data.version : version, pageIndex});
}

template <class Row>
KeptRanking<Row>& ForgetWhenOld(KeptRanking<Row>& kept) {
    if (Time().now >= kept.forgetAt) kept = {};
    return kept;
}

/// Adds the rows of a page to those that are kept. When a rank is there already, the row that came first
/// stays.
template <class Row>
void KeepPage(KeptRanking<Row>& kept, const std::vector<Row>& page, const std::optional<Row>& self,
              int minutes) {
    if (ForgetWhenOld(kept).rows.empty()) kept.forgetAt = Time().now + minutes * 60.0;
    kept.self = self.value_or(Row{});
    for (const Row& row : page) {
        if (std::ranges::find(kept.rows, row.ranking, &Row::ranking) == kept.rows.end())
            kept.rows.push_back(row);
    }
}

}  // namespace

Task<std::optional<ChapterRankingResponse>> RankingSystem::PullChapterRanking(int level) {
    constexpr double KeptSeconds = 600.0;
    if (Globality::RankingServerUrl.empty()) co_return std::nullopt;
    if (Time().now >= forgetChaptersAt) chapterRankingDic.Clear();
    if (const ChapterRankingResponse* known = chapterRankingDic.Find(level)) co_return *known;

    const ChapterRankingRequest request{Network::openid, PlayerData::Instance().data.version, level};
    auto response = ReadChapterRanking(
        co_await RankingServer::SendMessage(ToJsonText(request), RankingServer::pullChapterRankingInfo));
    if (response) {
        if (chapterRankingDic.IsEmpty()) forgetChaptersAt = Time().now + KeptSeconds;
        chapterRankingDic[level] = *response;
    } else {
        TellPullFailed("拉取关卡排行,失败");
    }
    co_return response;
}

Task<std::optional<FightRankingResponse>> RankingSystem::PullFightRanking(int pageIndex,
                                                                          std::stop_token cancel,
                                                                          std::string version) {
    co_await Until([this] { return !IsJoining(); });
    const Task<std::string> reply =
        RankingServer::SendMessage(PageRequest(pageIndex, version), RankingServer::pullFightingInfo, cancel);
    auto response = ReadFightRanking(co_await reply);
    if (cancel.stop_requested()) co_return std::nullopt;  // the player has turned to something else
    response ? KeepPage(fightRankings, response->fightRankings, response->selfRanking, FightKeptMinutes)
             : TellPullFailed("拉取总战力 失败");
    co_return response;
}

Task<std::optional<ChallengeRankingResponse>> RankingSystem::PullChallengeRanking(int pageIndex,
                                                                                  std::stop_token cancel,
                                                                                  std::string version) {
    co_await Until([this] { return !IsJoining(); });
    const Task<std::string> reply = RankingServer::SendMessage(
        PageRequest(pageIndex, version), RankingServer::pullChallengeRankingInfo, cancel);
    auto response = ReadChallengeRanking(co_await reply);
    if (cancel.stop_requested()) co_return std::nullopt;
    response ? KeepPage(challengeRankings, response->rankings, response->selfRanking, ChallengeKeptMinutes)
             : TellPullFailed("拉取无尽试炼排行 失败");
    co_return response;
}

const KeptRanking<FightRankingPull>& RankingSystem::KeptFightRanking() {
    return ForgetWhenOld(fightRankings);
}

const KeptRanking<ChallengeRankingPull>& RankingSystem::KeptChallengeRanking() {
    return ForgetWhenOld(challengeRankings);
}
