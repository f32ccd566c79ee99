#include "meta/heroes/chests/ShopTrapChestUI.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "data/tables/NeededRow.h"
#include "data/tables/ShopSheets.h"
#include "meta/heroes/chests/TrapLottery.h"

ChestSection::Price ShopTrapChestUI::PriceOf(int num) const {
    constexpr int keyRow = 53;
    return {{ShowRewardType::ChestKey, keyRow, num},
            PlayerData::Instance().GetChestKeyCount(ChestKeyType::key_3),
            num == 1 ? TrapLottery::ConsumeGem : TrapLottery::ConsumeGemTen};
}

std::optional<ChestReveal> ShopTrapChestUI::Buy(int num, bool withKeys) {
    const Receipt receipt = TrapLottery::Buy(num, withKeys);
    if (!receipt) return std::nullopt;
    return ChestReveal{.rewards = receipt.rewards};
}

void ShopTrapChestUI::UpdateOpenChestCount() {
    const ShopData& shop = PlayerData::Instance().data.shopData;
    ShowCount(*openCountTrap, "Chest_CardWithin",
              shop.openTrapChestLastTrap - shop.openTrapChestCount + TrapLottery::ForceBonus);
    ShowCount(*openCountPurpleTrap, "Chest_EpicWithin",
              std::max(1, shop.openTrapChestLastPurpleTrap - shop.openTrapChestCount +
                              TrapLottery::ForcePurpleBonus));
    desc->SetText(Tools::GetLanguageText(NeededRow<ShopSheet>(TrapLottery::SHOPSHEETID), "Desc"));
}
