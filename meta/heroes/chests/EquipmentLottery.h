#pragma once

#include <vector>

#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"

/// The equipment chest: a grade by fixed weights, then a row of that grade's pool. Every tenth item without
/// a purple one is purple.
namespace EquipmentLottery {

constexpr int ConsumeGem = 200, ConsumeGemTen = 1800;
constexpr int ForceBonus = 10;

struct EquipmentReward {
    int id = 0;
    int grade = 0;
};

/// Before the guarantee.
EquipmentReward GetEquipment();
/// `sincePurple` counts on item by item.
std::vector<ShowRewardData> Draw(int num, int& sincePurple);
/// One item or ten, for tickets or gems.
Receipt Buy(int num, bool withTickets);

}  // namespace EquipmentLottery
