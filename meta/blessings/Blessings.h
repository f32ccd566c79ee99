#pragma once

#include <optional>
#include <span>

#include "services/store/PaidOrder.h"

struct BlessingBuff;
struct PackSheet;

/// What the blessings' pages need to know. `GameManager` starts and ends the blessings.
namespace Blessings {

constexpr int Slots = 3;
/// The kinds of the two lasting blessings. The kind of a slot's blessing is the slot's number + 1.
constexpr int TrapAttackKind = 4, HeartsKind = 5;

/// The table's rows of one kind, by level. The table is sorted by kind.
std::span<const BlessingBuff> RowsOfKind(int kind);
/// The row for the level that the slot's blessing has.
const BlessingBuff& RowOfSlot(int slot);
bool IsActive(int slot);
/// How long the slot's blessing still runs; at least 1.
int MinutesLeft(int slot);
/// What a lasting blessing gives at this VIP level. Levels beyond the table give what its last row does.
float VipReward(int kind, int level);
const PackSheet* FindPack();

}  // namespace Blessings

/// The pack that keeps all three slots' blessings running for good and gives some gems.
struct VideoBuffPackOrder {
    static PaidOrder Of(const PackSheet& pack);
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(VideoBuffPackOrder);
