#include "online/ranking/pages/LevelRankingPanel.h"

#include "data/save/PlayerData.h"
#include "online/ranking/RankingSystem.h"
#include "online/ranking/pages/RankingDesc.h"
#include "online/ranking/pages/RankingRows.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"

namespace {

LevelRankingInfo InfoOf(const ChapterRankingPull& row) {
    LevelRankingInfo info;
    info.ranking = row.ranking;
    info.player = RankingRows::ShownPlayer(row, row.usedRole);
    info.star = row.star;
    info.passTime = row.passTime;
    info.usedRole = row.usedRole;
    info.descTraps = row.usedTraps;
    return info;
}

}  // namespace

void LevelRankingPanel::OnCreate() {
    BaseWindow::OnCreate();
    rankRoot->fill = [this](Object& row, int index) {
        auto& item = row.Get<LevelRankingItem>();
        item.rankingDesc = rankingDesc;
        item.SetRankingInfo(levelRankings[static_cast<std::size_t>(index)]);
    };
}

void LevelRankingPanel::OnEnable() {
    HideAllChildren();
    SetWaitState(false);
}

Routine LevelRankingPanel::ShowRanking(int missionId) {
    HideAllChildren();
    SetWaitState(true);
    const auto response = co_await RankingSystem::Instance().PullChapterRanking(missionId);
    SetWaitState(false);
    SetRankingInfo(response, missionId);
    const std::string level = std::to_string(missionId);
    DTLogEvent::Logui_enter(DTLogEvent::ui_enter::mainLevelRank, level);
    SocialManager::Instance().LogEvent("Game_UI", "LevelRank_LevelID" + level);
}

void LevelRankingPanel::HideAllChildren() {
    rankRoot->Show(0);
    self->SetActive(false);
}

void LevelRankingPanel::SetWaitState(bool isWait) {
    wait->SetActive(isWait);
    nobody->SetActive(!isWait);
}

void LevelRankingPanel::SetRankingInfo(const std::optional<ChapterRankingResponse>& response, int missionId) {
    if (!response) return;
    nobody->SetActive(response->chapterRankings.empty());
    levelRankings.clear();
    for (const ChapterRankingPull& row : response->chapterRankings)
        levelRankings.push_back(InfoOf(row));
    rankRoot->Show(static_cast<int>(levelRankings.size()));
    rankRoot->ScrollToCell(0);
    SetSelfRankingInfo(response->selfRanking.value_or(ChapterRankingPull{}), missionId);
}

/// Fills the player's own row. Without a rank it shows the best result that this device has sent.
void LevelRankingPanel::SetSelfRankingInfo(const ChapterRankingPull& row, int missionId) {
    LevelRankingInfo info;
    info.player = RankingSystem::GetCurPlayer();
    info.ranking = row.ranking;
    info.usedRole = row.usedRole ? *row.usedRole : RankingSystem::GetCurUsedRole();
    const auto& sent = PlayerData::Instance().data.rankingData.chapterRankingDic;
    if (row.ranking > 0) {
        info.star = row.star;
        info.passTime = row.passTime;
        info.descTraps = row.usedTraps;
    } else if (const ChapterRankingData* best = sent.Find(missionId)) {
        info.star = best->star;
        info.passTime = best->passTime;
        info.descTraps = best->usedTraps;
    } else {
        info.noRecord = true;
    }
    self->SetActive(true);
    selfLevelRanking->rankingDesc = rankingDesc;
    selfLevelRanking->SetRankingInfo(info);
}
