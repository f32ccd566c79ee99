#include "meta/shop/goods/Goods.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Tools.h"
#include "data/I2KeysDefine.h"
#include "data/rewards/RewardDraws.h"
#include "data/rewards/ShowRewardData.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "data/tables/ShopSheets.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "services/store/IAPLogDataMgr.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"

bool Goods::CheckFunds(Cost cost, int amount) {
    const PlayerData& player = PlayerData::Instance();
    const bool lacksGems = cost == Cost::Gems && !player.CampareGem(amount);
    const bool lacksGold = cost == Cost::Gold && !player.CampareGold(amount);
    if (lacksGems || lacksGold)
        GUIManager::Instance().ShowTipViewByI2(lacksGems ? I2KeysDefine::TIPS_NOGEM
                                                         : I2KeysDefine::TIPS_NOTENOUGHGOLD);
    return !lacksGems && !lacksGold;
}

bool Goods::Charge(Cost cost, int amount, DTLogEvent::Source source, const DTLogEvent::Details& details) {
    if (cost == Cost::Gems) return PlayerData::Instance().CostGem(amount, source, details);
    return cost != Cost::Gold || PlayerData::Instance().CostGold(amount, source, details);
}

void Goods::OfferAd(DTLogEvent::Source scene, const std::optional<std::string>& label,
                    std::function<bool()> onWatched) {
    const std::string action = label ? *label + "_" + IAPLogDataMgr::GetAccount_Level_CloseLevel() : "";
    SocialManager::Instance().RewardAdCheckTicket(
        [label = label.value_or(""), onWatched](bool isWatched) {
            if (isWatched && onWatched() && !label.empty())
                IAPLogDataMgr::Accout_CloseLevel_LogEvent("BP_RewardShow", label);
        },
        scene.name, {}, action);
}

bool Goods::CheckProduct(std::string_view productId) {
    if (SocialManager::Instance().GetPriceDataById(productId)) return true;
    GUIManager::Instance().ShowTipViewByI2("Common_PayItemReady");
    return false;
}

std::vector<ShowRewardData> Goods::OpenTotalRewards(const std::vector<ShowRewardData>& rewards) {
    std::vector<ShowRewardData> total;
    for (const ShowRewardData& reward : rewards) {
        const auto parts = reward.rewardType == ShowRewardType::Chest
                               ? Tools::GetChestRewardByShopSheetId(reward.rdKey)
                               : std::vector{reward};
        total.insert(total.end(), parts.begin(), parts.end());
    }
    return Tools::FormatRewards(total);
}

void Goods::LogSale(const ShopSheet& row) {
    SocialManager::Instance().LogEvent(
        "Game_Shop", "Shop_Type" + std::to_string(row.type) + "_ID" + std::to_string(row.id));
}

void Goods::RefreshBadge(std::string_view key) {
    RedDotSystem::Instance().UpdateRedDotState(key);
}
