#include "online/ranking/pages/RankingRows.h"

#include "data/save/Network.h"
#include "data/tables/DataManager.h"
#include "data/tables/ProfileSheets.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "online/ranking/RankingSystem.h"

RankingPlayer RankingRows::ShownPlayer(RankingPlayer player, const std::optional<UsedRoleData>& hero) {
    if (!player.playerId.empty() && player.playerId == Network::openid) return RankingSystem::GetCurPlayer();
    const DataManager& tables = DataManager::Instance();
    if (!tables.GetData<HeadIcon>(player.headId)) {
        player.headId = hero ? tables.GetHeadIconIdByRoleType(static_cast<RoleType>(hero->Id))
                             : tables.GetDefaultHeadIconId();
    }
    if (!tables.GetData<HeadFrame>(player.frameId)) player.frameId = tables.GetDefaultHeadFrameId();
    return player;
}

void RankingRows::ShowRank(Image& medal, Text& number, int ranking) {
    constexpr int Medals = 3;
    const bool hasMedal = ranking >= 1 && ranking <= Medals;
    medal.GetObject().SetActive(hasMedal);
    number.GetObject().SetActive(!hasMedal);
    if (hasMedal) return medal.SetSprite("treasure/medal/" + std::to_string(ranking));
    ranking > 0 ? number.SetText(ranking) : number.SetTerm("Ranking_NoRecord");
}
