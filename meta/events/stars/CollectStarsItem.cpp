#include "meta/events/stars/CollectStarsItem.h"

#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/ShopSheets.h"
#include "meta/events/missions/DoubleOffer.h"
#include "meta/events/stars/CollectStarChestPopup.h"
#include "meta/events/stars/CollectStarSystem.h"
#include "meta/events/stars/CollectStarsView.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/NodePath.h"
#include "ui/pages/Rows.h"

void CollectStarsItem::OnCreate() {
    BaseWindow::OnCreate();
    btn_claim->onClick.Listen(*this, &CollectStarsItem::Claim);
}

void CollectStarsItem::Init(const CollectStars& milestone) {
    NodePath::LinkNode(*this);
    sheet = &milestone;
    GetObject().name = (milestone.id < 10 ? "Item_0" : "Item_") + std::to_string(milestone.id);
    const ShowRewardItemState state = CollectStarSystem::GetMilestoneState(milestone);
    const bool isLocked = state == ShowRewardItemState::Lock, isReady = state == ShowRewardItemState::Claim;
    txt_star->SetText(milestone.star);
    img_star->SetSprite(isLocked ? "interface/kit/star_big_empty" : "interface/kit/star_big");
    const char* const reachedPaper = isReady ? "interface/kit/row_gold" : "interface/kit/row_done";
    arg_bg->SetSprite(isLocked ? "interface/kit/row" : reachedPaper);
    img_lock->SetActive(isLocked);
    img_done->SetActive(state == ShowRewardItemState::Done);
    btn_claim->GetObject().SetActive(isReady);
    FillRows(*rewardRoot, CollectStarSystem::GetMilestoneRewards(milestone),
             [&](Object& slot, const ShowRewardData& reward) {
                 RewardShowItem& cell = slot.Get<RewardShowItem>("cell");
                 cell.Init(reward);
                 cell.SetState(isReady ? ShowRewardItemState::Claim : ShowRewardItemState::None);
                 slot.Get<Button>().onClick.ListenAnew(*this, [reward] { PreviewChest(reward); });
             });
}

void CollectStarsItem::PreviewChest(const ShowRewardData& reward) {
    if (reward.rewardType != ShowRewardType::Chest) return;
    const ShopSheet* chest = DataManager::Instance().GetData<ShopSheet>(reward.rdKey);
    if (!chest) return;
    GUIManager::Instance().ShowUI<CollectStarChestPopup>(
        [chest](CollectStarChestPopup& page) { page.SetChestInfo(chest->id, chest->itemPath); });
}

void CollectStarsItem::Claim() {
    const CollectStars& milestone = *sheet;
    const Receipt receipt = CollectStarSystem::ClaimMilestone(milestone);
    ShowWithDoubleOffer(
        receipt, DTLogEvent::RewardADScene::collectStar, std::to_string(milestone.id),
        [&milestone, receipt] { return CollectStarSystem::DoubleMilestone(milestone, receipt); });
    GUIManager::Instance().FindUI<CollectStarsView>()->RefreshItems();
}
