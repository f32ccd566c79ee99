/*
 * Draws equipment by weighted chance and sells the draws for tickets or gems. Buy hands Settle the
 * steps of a purchase as callbacks; they share a local count of draws since the last purple item,
 * which Draw advances and the record step saves.
 */
#include "meta/heroes/chests/EquipmentLottery.h"

#include <string>

#include "data/formulas/CalcUtility.h"
#include "data/formulas/RandomUtility.h"
#include "data/rewards/ShowRewardType.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"

EquipmentLottery::EquipmentReward EquipmentLottery::GetEquipment() {
    // The weights add up to 1000, so 20 means a 2% chance of purple. The index drawn is the grade,
    // counted from 0.
    const std::vector<int> gradeWeightList{300, 410, 270, 20};  // gray, green, blue, purple
    const int grade = RandomUtility::CalculateWeight(gradeWeightList);
    const auto& rows = DataManager::Instance().GetRowDataList<Equipment>();
    std::vector<int> weights;
    // Unsuitable rows get weight 0 instead of being skipped, so that the drawn index still fits
    // rows. Grade 2 admits a minQuality of up to 3.
    for (const Equipment& row : rows)
        weights.push_back(row.isChest == 1 && row.minQuality <= grade + 1 ? row.weight : 0);
    return {rows.at(static_cast<std::size_t>(RandomUtility::CalculateWeight(weights))).id, grade};
}

std::vector<ShowRewardData> EquipmentLottery::Draw(int num, int& sincePurple) {
    constexpr int purple = static_cast<int>(QualityState::Purple);
    std::vector<ShowRewardData> items;
    while (std::ssize(items) < num) {
        EquipmentReward item = GetEquipment();
        // If ForceBonus were 10, nine draws without purple would make the tenth purple. A purple
        // that comes by chance restarts the count as well.
        if ((sincePurple + 1) % ForceBonus == 0) item.grade = purple;  // the row stays that of the lower one
        sincePurple = item.grade == purple ? 0 : sincePurple + 1;
        items.emplace_back(ShowRewardType::Equipment,
                           CalcUtility::ConvertEquipmentToRewardKey(item.id, item.grade), 1);
    }
    return items;
}

Receipt EquipmentLottery::Buy(int num, bool withTickets) {
    PlayerData& player = PlayerData::Instance();
    int sincePurple = player.GetEquipmentChestOpenCount();
    const auto record = [&] {
        player.SetEquipmentChestOpenCount(sincePurple);
        player.data.chestType_Count[2] += num;
        ShopData& shop = player.data.shopData;
        // Refers to one of four counters. It is raised while the event name is built, so a third
        // single draw with a ticket logs "EquipmentShop_Once_Key_3".
        int& bought = withTickets
                          ? (num == 1 ? shop.equipmentLotteryKeyOnce : shop.equipmentLotteryKeyTentimes)
                          : (num == 1 ? shop.equipmentLotteryGemOnce : shop.equipmentLotteryGemTentimes);
        SocialManager::Instance().LogEvent(
            "Game_EquipmentShop", std::string(num == 1 ? "EquipmentShop_Once_" : "EquipmentShop_tenth_") +
                                      (withTickets ? "Key_" : "Diamonds_") + std::to_string(++bought));
    };
    // The check covers tickets only; with gems, the payment rests on CostGem in the charge step.
    return Settle({.source = DTLogEvent::common_source::shop_equipChest_lottery,
                   .check = [&] { return !withTickets || player.CampareEquipmentChestTicket(num); },
                   .draw = [&] { return Draw(num, sincePurple); },
                   .charge =
                       [&] {
                           return withTickets
                                      ? player.CostEquipmentChestTicket(num)
                                      : player.CostGem(num == 1 ? ConsumeGem : ConsumeGemTen,
                                                       DTLogEvent::gem_spend_source::equipment_lottery);
                       },
                   .mark = record});
}
