/*
 * Shows what a chest from the shop can hold and draws from it on a click. SetInfo keeps the shop
 * row and fills the page, and OpenChest uses that row, so SetInfo has to come first. The preview
 * and the opening ask the same function for rewards, but only the opening passes them through
 * Settle and on to EquipmentChestOpenPanel.
 */
#include "meta/heroes/chests/ChestOpenPopup.h"

#include <algorithm>
#include <string>

#include "core/Tools.h"
#include "data/rewards/Deal.h"
#include "data/rewards/OneWrite.h"
#include "data/rewards/RewardDraws.h"
#include "data/rewards/ShowRewardData.h"
#include "data/save/PlayerData.h"
#include "data/tables/NeededRow.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/heroes/chests/EquipmentChestOpenPanel.h"
#include "meta/heroes/chests/TrapLottery.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"

void ChestOpenPopup::OnCreate() {
    BaseWindow::OnCreate();
    openBtn->onClick.Listen(*this, &ChestOpenPopup::OpenChest);
    closeBtn->onClick.Listen(*this, [this] { Hide(); });
    spine_chest->onEvent.Listen(*this, [this](std::string_view event) {
        if (event == "chest_tamp") tampParticles->Play();
    });
}

void ChestOpenPopup::SetInfo(const ShopSheet& shopSheet, std::string_view skin, bool showPurchase, bool) {
    // Only the address is kept, so the row must still exist when the chest is opened.
    bdSheet = &shopSheet;
    Tools::SetChestSkin(skin, *spine_chest);
    spine_chest->Play("third", PlayMode::Once);
    spine_chest->Queue("await4");
    title->SetText(Tools::GetLanguageText(shopSheet, "Name"));
    auto contents = Tools::GetChestRewardByShopSheetId(shopSheet.id, {.repeats = ChestDraw::Repeats::No});
    // Sorting puts equal types side by side, so the loop finds repeats by looking only at the
    // neighbour before. Types 4, 0, 4 become 0, 4, 4 and add two kinds.
    std::ranges::sort(contents, {}, &ShowRewardData::rewardType);
    centerObj->ResetNode();
    for (std::size_t i = 0; i < contents.size(); ++i) {
        if (i == 0 || contents[i].rewardType != contents[i - 1].rewardType)
            centerObj->AddKind(contents[i].rewardType);
    }
    openBtn->GetObject().SetActive(showPurchase);
}

void ChestOpenPopup::ShowExample(std::string_view) {
    SetInfo(NeededRow<ShopSheet>(TrapLottery::SHOPSHEETID), "Grandchest", false, false);
}

void ChestOpenPopup::OpenChest() {
    const ShopSheet& row = *bdSheet;
    // Lives until the end of the function, so its scope covers both the grant and the count in
    // chestOpenRecord.
    const OneWrite withItsCount;
    const Receipt receipt = Settle(
        {.source = DTLogEvent::common_source::chest,
         .draw = [&] { return Tools::GetChestRewardByShopSheetId(row.id); },
         .afterGrant =
             [&] {
                 PlayerData& player = PlayerData::Instance();
                 DailyMissionManager::ReportProgress(DailyMissionType::OpenChestAtWill, 1);
                 player.GainChestEXP(Truncate(row.PurchaseConsumptionQuantity1));
                 SocialManager::Instance().LogEvent(
                     "Game_Shop", "Shop_Type" + std::to_string(row.type) + "_ID" + std::to_string(row.id));
                 ChestInfo& record = player.data.chestOpenRecord[row.id];
                 // The right side is built before the assignment, so it still reads the old count:
                 // 4 becomes 5.
                 record = {row.id, row.type, record.chestCount + 1};
             }});
    EquipmentChestOpenPanel::Open(receipt.rewards, spine_chest->Skin());
}
