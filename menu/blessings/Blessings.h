#pragma once

#include <optional>
#include <span>

#include "services/store/PaidOrder.h"

struct BlessingBuff;
struct PackSheet;

/// What the blessings' pages need to know; `GameManager` runs them.
namespace Blessings {

constexpr int FunctionId = 219;
constexpr int Slots = 3;
/// The kinds of the lasting ones. A slot's kind is its number + 1.
constexpr int TrapAttackKind = 4, HeartsKind = 5;

/// The levels of a slot, or the steps of the ladder. The table has those of a kind side by side.
std::span<const BlessingBuff> RowsOfKind(int kind);
/// At the level that the slot has.
const BlessingBuff& RowOfSlot(int slot);
bool IsActive(int slot);
/// At least one.
int MinutesLeft(int slot);
/// What a lasting one gives at that VIP level; beyond the last, what the last gives.
float VipReward(int kind, int level);
const PackSheet* FindPack();

}  // namespace Blessings

/// All three slots for good, and some gems.
struct VideoBuffPackOrder {
    static PaidOrder Of(const PackSheet& pack);
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(VideoBuffPackOrder);
