#include "meta/events/pass/pages/BattlePassItem.h"

#include "data/I2KeysDefine.h"
#include "data/formulas/Globality.h"
#include "data/rewards/OneWrite.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/ShopSheets.h"
#include "engine/system/Languages.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "meta/events/pass/pages/BattlePassChestPopup.h"
#include "meta/events/pass/pages/BattlePassView.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/NodePath.h"

namespace {

void RefreshPassRows() {
    if (BattlePassView* view = GUIManager::Instance().FindUI<BattlePassView>()) view->RefreshItems();
}

const ShopSheet* FindPassChest(PassArgRewardType track, int level) {
    const std::vector<ShowRewardData> rewards = PassRewards::GetReward(track, level);
    if (rewards.empty() || rewards.front().rewardType != ShowRewardType::Chest) return nullptr;
    return DataManager::Instance().GetData<ShopSheet>(rewards.front().rdKey);
}

void ClaimPassLevel(PassArgRewardType track, int level) {
    const OneWrite withItsCount;
    const Receipt receipt = PassRewards::Claim(track, level);
    RefreshPassRows();
    const ShopSheet* chest = FindPassChest(track, level);
    if (receipt && chest) return EquipmentChestOpenPanel::Open(receipt.rewards, chest->itemPath);
    receipt.Show();
}

}  // namespace

void BattlePassItem::OnCreate() {
    BaseWindow::OnCreate();
    for (const PassArgRewardType track : PassRewards::Tracks)
        PrizesOf(track).OnTap().Listen(*this, &BattlePassItem::OnPrizeClick, track);
    btn_upgrade->onClick.Listen(*this, &BattlePassItem::OnUpgradeClick);
}

void BattlePassItem::Init(int level) {
    NodePath::LinkNode(*this);
    itemLevel = level;
    GetObject().name = (level < 10 ? "Reward_0" : "Reward_") + std::to_string(level);
    for (const PassArgRewardType track : PassRewards::Tracks)
        PrizesOf(track).Show(PassRewards::GetReward(track, level), PassRewards::GetState(track, level),
                             PassRewards::IsNextToClaim(track, level));
    noAD->SetActive(level == 1 && BattlePassSystem::EndsInterstitials());

    const int reached = BattlePassSystem::Instance().Level();
    img_level->SetSprite(level <= reached ? "interface/kit/step_on" : "interface/kit/step_off");
    txt_level->SetText(level);
    btn_upgrade->GetObject().SetActive(level == reached && level < BattlePassSystem::MaxLevel());
    txt_upgradeCostGem->SetText(Globality::BattlePassBuyLevelCostGem);
}

void BattlePassItem::OnPrizeClick(PassArgRewardType track) {
    GUIManager& pages = GUIManager::Instance();
    const ShowRewardItemState state = PassRewards::GetState(track, itemLevel);
    if (state == ShowRewardItemState::Done) return pages.ShowTipViewByI2("BattlePass_ReceivedRewards");
    if (const ShopSheet* chest = FindPassChest(track, itemLevel)) return ShowChest(track, chest->id);
    if (PassRewards::IsNextToClaim(track, itemLevel)) return ClaimPassLevel(track, itemLevel);
    if (state != ShowRewardItemState::Lock) return;
    const bool isUnpaid = track == PassArgRewardType::Gold && !BattlePassSystem::Instance().IsGoldPass();
    pages.ShowTipViewByI2(isUnpaid ? "BattlePass_PayInfo" : "BattlePass_InsufficientLevel");
}

void BattlePassItem::ShowChest(PassArgRewardType track, int chestId) const {
    GUIManager::Instance().ShowUI<BattlePassChestPopup>(
        [chestId, track, level = itemLevel](BattlePassChestPopup& page) {
            std::function<void()> claim;
            if (PassRewards::IsNextToClaim(track, level))
                claim = [track, level] { ClaimPassLevel(track, level); };
            page.SetInfo(chestId);
            page.ShowPass(track == PassArgRewardType::Gold);
            page.Show_BtnOpen(claim);
        });
}

void BattlePassItem::OnUpgradeClick() {
    constexpr int price = Globality::BattlePassBuyLevelCostGem;
    GUIManager& pages = GUIManager::Instance();
    BattlePassSystem& pass = BattlePassSystem::Instance();
    if (!pass.IsUnLockPass()) return pages.ShowTipViewByI2("Common_BattlePassError");
    if (const int missing = price - PlayerData::Instance().GetGemCount(); missing > 0) {
        pages.ShowAcquisitionRoutePopup(AcquisitionType::Gem, missing, {UIName::BattlePassView});
        return pages.ShowTipViewByI2(I2KeysDefine::TIPS_NOGEM);
    }
    const auto buy = [season = pass.CurrentSeason(), level = itemLevel] {
        if (PassRewards::UpgradeLevel(season, level)) RefreshPassRows();
    };
    pages.ShowConfirmView(Languages::Translate("BattlePass_UpgradeLevelInfo"), buy, ConfirmModel::Gem, price);
}
