#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"
#include "data/tables/PackSheets.h"
#include "engine/base/Registration.h"
#include "services/store/PaidOrder.h"
#include "ui/badges/RedDotRoot.h"

/// Three tiers of three packs, each bought once and handed out over three days. A pack is its position in the
/// table: 4 x tier + place, where the fourth place buys the whole tier.
namespace NewbiePacks {

constexpr int PacksPerTier = 3, RowsPerTier = 4, Days = 3;
constexpr std::array TierFunctions{207, 226, 227};

const SignInPack& RowOf(int pack);
std::vector<ShowRewardData> GetPackRewads(int pack, int day);
bool IsBought(int pack);
int ClaimCount(int pack);
/// A claim is due.
bool IsNewDay(int pack);
bool HasNewDay(int tier);
bool IsFinished(int tier);
/// Unlocked and not finished.
std::vector<int> OpenTiers();
Receipt Claim(int pack, int day);
/// Of all packs and tiers: a new day may have begun.
void RefreshBadges();

}  // namespace NewbiePacks

struct NewbiePackOrder {
    static PaidOrder Of(int pack);
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(NewbiePackOrder);

/// A day's claim of a pack is due.
class RedDot_NewbieSignIn_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_NewbieSignIn_Root);
