#include "meta/shop/newcomer/NewbiePackInPReward.h"

#include "data/tables/DataManager.h"
#include "meta/events/stars/CollectStarChestPopup.h"
#include "meta/heroes/cards/CardUpgradePanel.h"
#include "ui/pages/GUIManager.h"

void NewbiePackInPReward::OnCreate() {
    BaseWindow::OnCreate();
    btn_click->onClick.Listen(*this, &NewbiePackInPReward::OpenTrapCardInfo);
}

void NewbiePackInPReward::Init(const ShowRewardData& reward, bool show) {
    rewardData = reward;
    rewardInfoContainer->ResetNode();
    if (!rewardItem->Init(reward, show)) rewardInfoContainer->AddDisplayItem(reward);
    btn_click->GetObject().SetActive(reward.rewardType == ShowRewardType::Card);
}

void NewbiePackInPReward::OpenTrapCardInfo() {
    if (rewardData.rewardType == ShowRewardType::Card)
        return CardUpgradePanel::Preview(DataManager::Instance().GetTrapTypeById(rewardData.rdKey));
    if (rewardData.rewardType != ShowRewardType::Chest) return;
    GUIManager::Instance().ShowUI<CollectStarChestPopup>(
        [chest = rewardData.rdKey, skin = rewardItem->ChestSkin()](CollectStarChestPopup& page) {
            page.SetChestInfo(chest, skin);
        });
}
