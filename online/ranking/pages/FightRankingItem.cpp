#include "online/ranking/pages/FightRankingItem.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "engine/system/Languages.h"
#include "online/ranking/FightingValue.h"
#include "online/ranking/RankingSystem.h"
#include "online/ranking/pages/RankingDesc.h"
#include "online/ranking/pages/RankingDescChallenge.h"
#include "online/ranking/pages/RankingRows.h"
#include "ui/pages/NodePath.h"

namespace {

std::string ValueText(std::int64_t value, std::int64_t most) {
    return Tools::FormatNum(std::clamp<std::int64_t>(value, 0, most), 4);
}

}  // namespace

void FightRankingItem::SetFightRankingInfo(const FightRankingPull& row, RankingDesc& popup) {
    SetDefultRankingInfo(RankingRows::ShownPlayer(row, row.highRole), row.ranking, true);
    txt_fight->SetText(ValueText(row.fighting, FightingValue::MaxFight));
    btn_info->onClick.ListenAnew(*this, [this, &popup, traps = row.highTraps, hero = row.highRole] {
        if (!traps.empty()) popup.SetDescInfo(traps, hero, descPos->Position(), arrowDown);
    });
}

void FightRankingItem::SetChallengeRankingInfo(const ChallengeRankingPull& row, RankingDescChallenge& popup) {
    SetDefultRankingInfo(RankingRows::ShownPlayer(row, std::nullopt), row.ranking, false);
    const auto stages = static_cast<int>(DataManager::Instance().GetRowDataList<ChallengeModeSheet>().size());
    txt_stage->SetText(std::max(std::min(row.difficulty, stages), 1));
    txt_score->SetText(ValueText(row.score, RankingSystem::MaxChallengeScore));
    btn_info->onClick.ListenAnew(*this, [this, &popup, kill = row.kill, survival = row.survival] {
        popup.SetDescInfo({{Languages::Translate("Common_Vendrel_Kill"), std::to_string(kill)},
                           {Languages::Translate("Common_Vendrel_Wava"), std::to_string(survival)}},
                          descPos->Position(), arrowDown);
    });
}

void FightRankingItem::SetDefultRankingInfo(const RankingPlayer& player, int ranking, bool isFight) {
    NodePath::LinkNode(*this);
    fightValueItem->SetActive(isFight);
    challengeValueItem->SetActive(!isFight);
    RankingRows::ShowRank(*img_rank, *txt_ranking, ranking);
    txt_name->SetText(player.playerName);
    playerHeadItem->SetPlayerHead(player.headId, player.frameId);
}
