#include "online/ranking/LevelRankingItem.h"

#include <algorithm>

#include "core/time/TimerSvc.h"
#include "engine/system/Languages.h"
#include "online/ranking/RankingDesc.h"

namespace {

constexpr int Medals = 3;

/// "02:41.18"
std::string TimeText(std::int64_t milliseconds) {
    constexpr std::int64_t Longest = 100'000'000;
    const auto time = TimerSvc::GetRemainTimeMill_Minute(
        static_cast<double>(std::clamp<std::int64_t>(milliseconds, 0, Longest)));
    return TimerSvc::GetTimeStr(time.minute) + ":" + TimerSvc::GetTimeStr(time.second) + "." +
           TimerSvc::GetTimeStr(time.millisecond / 10);
}

}  // namespace

void LevelRankingItem::OnCreate() {
    BaseWindow::OnCreate();
    GetObject().Find<Button>()->onClick.Listen(*this, [this] { ShowTrapsInfo(); });
}

void LevelRankingItem::SetRankingInfo(const LevelRankingInfo& info) {
    rankingInfo = info;
    ShowRank();
    txt_name->SetText(info.name);
    time->SetActive(!info.noRecord);
    txt_passTime->SetText(TimeText(info.passTime));
    playerHeadItem->SetPlayerHead(info.headId, info.frameId);
    txt_info->SetActive(info.descTraps.has_value());
    SetStarItem(info.star);
}

void LevelRankingItem::ShowRank() {
    const int rank = rankingInfo.ranking;
    const bool hasMedal = rank >= 1 && rank <= Medals;
    img_rank->GetObject().SetActive(hasMedal);
    txt_ranking->GetObject().SetActive(!hasMedal);
    if (hasMedal) return img_rank->SetSprite("treasure/medal/" + std::to_string(rank));
    if (rank > 0) return txt_ranking->SetText(rank);
    txt_ranking->SetText(rankingInfo.noRecord ? "" : Languages::Translate("Ranking_NoRecord"));
}

void LevelRankingItem::SetStarItem(int star) {
    stars->SetActive(star > 0);
    for (int i = 0; i < static_cast<int>(stars->ChildCount()); ++i)
        stars->Child(static_cast<std::size_t>(i)).GetChild("StarOn").SetActive(i < star);
}

void LevelRankingItem::ShowTrapsInfo() {
    if (!rankingInfo.descTraps || rankingInfo.descTraps->empty()) return;
    rankingDesc->SetDescInfo(*rankingInfo.descTraps, rankingInfo.usedRole, descPos->Position());
}
