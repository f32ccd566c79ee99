#include "meta/events/sevendays/NoobSevenDaysStepRewardItemMono.h"

#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "engine/ui/Button.h"
#include "meta/events/sevendays/NoobSevenDaysSystem.h"
#include "meta/heroes/cards/CardUpgradePanel.h"
#include "meta/heroes/equipment/EquipDetails.h"

namespace {

bool IsDrawnAsIcon(const NoobSevenDayStepRewards& step) {
    return step.showType == 1 && !NoobSevenDaysSystem::GetRewards(step).empty();
}

void PreviewEquipmentReward(int rewardKey) {
    int row = 0, grade = 0;
    CalcUtility::ConvertRewardKeyToEquipmentInfo(rewardKey, row, grade);
    const EquipItem item = std::make_shared<BaseEquipItem>();
    item->Id = row - PlayerData::GetEquipmentID(0);
    item->Quality = static_cast<QualityState>(grade);
    EquipDetails::Open(item, false);
}

}  // namespace

void NoobSevenDaysStepRewardItemMono::OnCreate() {
    BaseWindow::OnCreate();
    GetObject().Get<Button>().onClick.Listen(*this, &NoobSevenDaysStepRewardItemMono::OnTap);
}

void NoobSevenDaysStepRewardItemMono::ResetReward(const NoobSevenDayStepRewards& step, bool isLast,
                                                  ItemDetailShow& bubble) {
    noobSevenDayStepReward = &step;
    itemDetailShow = &bubble;
    needText->SetText(step.vitalityNeed);
    const bool isIcon = IsDrawnAsIcon(step);
    chestObj->GetObject().SetActive(!isIcon);
    commonNodeObj->GetObject().SetActive(isIcon);
    if (isIcon) commonNodeObj->Show(NoobSevenDaysSystem::GetRewards(step).front(), "x", true);
    const float scale = isLast ? 1.25f : 1.0f;
    commonNodeObj->GetObject().SetLocalScale({scale, scale});
    UpdateState();
}

void NoobSevenDaysStepRewardItemMono::UpdateState() {
    const ShowRewardItemState state = NoobSevenDaysSystem::GetState(*noobSevenDayStepReward);
    Tools::SetChestState(state, *chestObj);
    checkImage->SetActive(state == ShowRewardItemState::Done);
    rewardGlow->SetActive(state == ShowRewardItemState::Claim);
    readyBadge->SetActive(state == ShowRewardItemState::Claim);
}

void NoobSevenDaysStepRewardItemMono::OnTap() {
    if (NoobSevenDaysSystem::GetState(*noobSevenDayStepReward) == ShowRewardItemState::Lock) return Preview();
    NoobSevenDaysSystem::Claim(*noobSevenDayStepReward).Show();
    UpdateState();
}

void NoobSevenDaysStepRewardItemMono::Preview() const {
    const std::vector<ShowRewardData> rewards = NoobSevenDaysSystem::GetRewards(*noobSevenDayStepReward);
    if (IsDrawnAsIcon(*noobSevenDayStepReward)) {
        const ShowRewardData& first = rewards.front();
        if (first.rewardType == ShowRewardType::Equipment) return PreviewEquipmentReward(first.rdKey);
        if (first.rewardType == ShowRewardType::Card)
            return CardUpgradePanel::Preview(DataManager::Instance().GetTrapTypeById(first.rdKey));
    }
    itemDetailShow->ShowBelow(*GetObject().Rect(), rewards);
}
