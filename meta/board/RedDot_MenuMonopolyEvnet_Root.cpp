#include "meta/board/RedDot_MenuMonopolyEvnet_Root.h"

#include "data/save/PlayerData.h"
#include "ui/badges/RedDotSystem.h"

namespace {

constexpr auto BoardIconKey = "Menu_MonopolyIconButton";
constexpr auto MissionIconKey = "Menu_MonopolyMissionAndShopEnterButton";
constexpr auto MissionButtonKey = "MonopolyEvent_ReadMissionAndShopEnterButton";

}  // namespace

void RedDot_MenuMonopolyEvnet_Root::Init() {
    const auto board = []() -> const MonopolyData& { return PlayerData::Instance().data.monopolyDataV2; };
    const auto hasDice = [=] { return board().monopolyPlayerData.diceCount != 0; };
    const auto hasClaim = [=] { return !board().yieldGetMissions.empty(); };
    const auto hasVideo = [=] { return !board().MonopolyShop_VideoViewed; };
    const auto hasClaimOrVideo = [=] { return hasClaim() || hasVideo(); };
    RedDotSystem::Instance().InitlizateRedDotTree({
        BadgeWhen(BoardIconKey, "", [=] { return hasDice() || hasClaim(); }),
        BadgeWhen("Menu_MonopolyEvnetEnterButton", BoardIconKey, hasDice),
        BadgeWhen("MonopolyEvent_ReadDetailInfo", BoardIconKey,
                  [=] { return !board().MonopolyDetail_isRead; }),
        BadgeWhen(MissionIconKey, "", hasClaimOrVideo),
        BadgeWhen(MissionButtonKey, MissionIconKey, hasClaimOrVideo),
        BadgeWhen("MonopolyEvent_MissionAndShop_MissionBtn", MissionButtonKey, hasClaim),
        BadgeWhen("MonopolyEvent_MissionAndShop_ShopBtn", MissionButtonKey, hasVideo),
    });
    UpdateMonopolyRedDot();
}

void RedDot_MenuMonopolyEvnet_Root::UpdateMonopolyRedDot() {
    MonopolyData& board = PlayerData::Instance().data.monopolyDataV2;
    if (board.shopVideoCount > 0) board.MonopolyShop_VideoViewed = true;
    RedDotSystem::Instance().UpdateParentToChildNode(BoardIconKey);
    RedDotSystem::Instance().UpdateParentToChildNode(MissionIconKey);
}
