#include "online/ranking/pages/LevelRankingItem.h"

#include <algorithm>

#include "core/time/TimerSvc.h"
#include "online/ranking/pages/RankingDesc.h"
#include "online/ranking/pages/RankingRows.h"

namespace {

/// Writes minutes, seconds and hundredths: "02:41.18".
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
    GetObject().Get<Button>().onClick.Listen(*this, [this] { ShowTrapsInfo(); });
}

void LevelRankingItem::SetRankingInfo(const LevelRankingInfo& info) {
    rankingInfo = info;
    RankingRows::ShowRank(*img_rank, *txt_ranking, info.ranking);
    if (info.noRecord) txt_ranking->SetText("");
    txt_name->SetText(info.player.playerName);
    time->SetActive(!info.noRecord);
    txt_passTime->SetText(TimeText(info.passTime));
    playerHeadItem->SetPlayerHead(info.player.headId, info.player.frameId);
    txt_info->SetActive(info.descTraps.has_value());
    txt_noInfo->SetActive(!info.descTraps);
    SetStarItem(info.star);
}

void LevelRankingItem::SetStarItem(int star) {
    stars->SetActive(star > 0);
    for (int i = 0; i < static_cast<int>(stars->ChildCount()); ++i)
        stars->Child(static_cast<std::size_t>(i)).GetChild("StarOn").SetActive(i < star);
}

void LevelRankingItem::ShowTrapsInfo() {
    if (!rankingInfo.descTraps || rankingInfo.descTraps->empty()) return;
    rankingDesc->SetDescInfo(*rankingInfo.descTraps, rankingInfo.usedRole, descPos->Position(), true);
}
