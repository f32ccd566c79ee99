#pragma once

#include <vector>

#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"

/// The equipment chest. It draws a grade by fixed weights, and then a row from that grade's pool. After nine
/// items without a purple one, the tenth is purple.
namespace EquipmentLottery {

constexpr int ConsumeGem = 200, ConsumeGemTen = 1800;
constexpr int ForceBonus = 10;

struct EquipmentReward {
    int id = 0;
    int grade = 0;
};

/// Draws one item, without that guarantee.
EquipmentReward GetEquipment();
/// Draws items. `sincePurple` counts those without a purple one, from one purchase to the next.
std::vector<ShowRewardData> Draw(int num, int& sincePurple);
/// Buys one item or ten, for tickets or gems.
Receipt Buy(int num, bool withTickets);

}  // namespace EquipmentLottery
