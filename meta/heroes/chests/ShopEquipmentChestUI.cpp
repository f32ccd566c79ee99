#include "meta/heroes/chests/ShopEquipmentChestUI.h"

#include "core/Tools.h"
#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "meta/heroes/chests/EquipmentLottery.h"

ChestSection::Price ShopEquipmentChestUI::PriceOf(int num) const {
    return {{ShowRewardType::EquipmentChestJYB, -1, num},
            PlayerData::Instance().data.shopData.equipmentChestTicket,
            num == 1 ? EquipmentLottery::ConsumeGem : EquipmentLottery::ConsumeGemTen};
}

bool ShopEquipmentChestUI::MayDraw() const {
    return !PlayerData::Instance().BackpackDetection();
}

std::optional<ChestReveal> ShopEquipmentChestUI::Buy(int num, bool withKeys) {
    const Receipt receipt = EquipmentLottery::Buy(num, withKeys);
    if (!receipt) return std::nullopt;
    return ChestReveal{.rewards = receipt.rewards, .fromShopEquipOpen = true};
}

void ShopEquipmentChestUI::UpdateOpenChestCount() {
    const bool isUnlocked = Tools::IsUnlockFunction(Feature::Equipment);
    equipObj->GetObject().SetActive(isUnlocked);
    GetObject().Rect()->SetHeight(isUnlocked ? equipObj->Height() : 0.0f);
    ShowCount(*openCountlp, "Chest_EpicWithin",
              EquipmentLottery::ForceBonus - PlayerData::Instance().GetEquipmentChestOpenCount());
}
