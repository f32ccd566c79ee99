/*
 * Shows how many videos count towards the chest and opens it when the number is full. The count is
 * read anew from ActivityChests at each update, and the only state kept here is whether the chest
 * was last drawn as complete. An update follows each closed ad and each successful claim.
 */
#include "meta/events/missions/FixedadMissionUI.h"

#include "core/Tools.h"
#include "data/rewards/OneWrite.h"
#include "data/tables/DataManager.h"
#include "data/tables/ShopSheets.h"
#include "meta/events/missions/ActivityChests.h"
#include "meta/events/stars/CollectStarChestPopup.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "services/facade/SocialManager.h"
#include "ui/pages/GUIManager.h"

using ActivityChests::Max_DM_RD_COUNT;

void FixedadMissionUI::OnCreate() {
    BaseWindow::OnCreate();
    fxChestBtn->onClick.Listen(*this, &FixedadMissionUI::FixedMissionComplete);
    fxChestHintBtn->onClick.Listen(*this, &FixedadMissionUI::ShowHint);
    if (const auto* chest = DataManager::Instance().GetData<ShopSheet>(ActivityChests::VideoChest))
        Tools::UpdateChestSpine(*chest, *chestSpine);
    SocialManager::Instance().OnCloseADEvent += {this, &FixedadMissionUI::OnCloseAD};
}

void FixedadMissionUI::OnDestroy() {
    // Uses FindInstance because the service may already be gone when the window is destroyed.
    if (SocialManager* services = SocialManager::FindInstance())
        services->OnCloseADEvent -= {this, &FixedadMissionUI::OnCloseAD};
}

void FixedadMissionUI::UpdateFixedMission() {
    const int count = ActivityChests::GetVideoCount();
    const bool isComplete = count == Max_DM_RD_COUNT;
    // With a full count of 10, 7 videos give a share of 0.7 and the text "7/10".
    fxProgressBar->SetValue(static_cast<float>(count) / Max_DM_RD_COUNT);
    fxProgressTxt->SetText(std::to_string(count) + "/" + std::to_string(Max_DM_RD_COUNT));
    fxRedNode->SetActive(isComplete);
    completeBtn->SetActive(isComplete);
    // The chest's state is set only when completeness changes, not at each closed ad.
    if (std::exchange(wasComplete, isComplete) != isComplete)
        Tools::SetChestState(isComplete ? ShowRewardItemState::Claim : ShowRewardItemState::Lock,
                             *chestSpine);
}

void FixedadMissionUI::FixedMissionComplete() {
    const OneWrite withItsCount;
    const Receipt receipt = ActivityChests::ClaimVideoChest();
    // The claim itself decides whether the chest is ready. An empty receipt leads to a tip and
    // leaves the display as it is.
    if (!receipt) return GUIManager::Instance().ShowTipViewByI2("Tips_MissionUndone");
    UpdateFixedMission();
    EquipmentChestOpenPanel::Open(receipt.rewards, chestSpine->Skin());
}

void FixedadMissionUI::ShowHint() {
    // A tap on the hint of a full chest claims it, and only an unfinished one shows its contents.
    if (ActivityChests::GetVideoCount() == Max_DM_RD_COUNT) return FixedMissionComplete();
    GUIManager::Instance().ShowUI<CollectStarChestPopup>(
        [skin = chestSpine->Skin()](CollectStarChestPopup& page) {
            page.SetChestInfo(ActivityChests::VideoChest, skin);
        });
}
