#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "data/GameTypes.h"
#include "data/rewards/Deal.h"
#include "data/rewards/ShowRewardData.h"
#include "data/tables/Feature.h"
#include "data/tables/PackSheets.h"
#include "engine/base/Registration.h"
#include "services/store/PaidOrder.h"
#include "ui/badges/RedDotRoot.h"

/// The newcomer packs: three tiers of three packs. A pack is bought once and handed out over three days. Its
/// number is its place in the table: 4 x tier + place in the tier. The fourth place buys the whole tier.
namespace NewbiePacks {

constexpr int PacksPerTier = 3, RowsPerTier = 4, Days = 3;
inline constexpr std::array TierFeatures{Feature::NewcomerPacks, Feature::AdvancedPacks,
                                         Feature::VeteranPacks};

const SignInPack& RowOf(int pack);
std::vector<ShowRewardData> GetPackRewads(int pack, int day);
bool IsBought(int pack);
/// Whether the pack can be bought. One with a hero can't once that hero has joined the player.
bool IsForSale(int pack);
/// Returns the pack that brings the hero, if there is one.
std::optional<int> FindPackWith(RoleType hero);
/// Returns whether the whole tier costs less than the packs of it that are still for sale.
bool IsTierCheaper(int tier);
int ClaimCount(int pack);
/// Whether a day's rewards of the pack can be claimed.
bool IsNewDay(int pack);
bool HasNewDay(int tier);
bool IsFinished(int tier);
/// Returns whether the tier isn't finished and is unlocked, or has a pack that was bought.
bool IsOpen(int tier);
std::vector<int> OpenTiers();
Receipt Claim(int pack, int day);
/// Updates the badges of all packs and tiers. Called because a new day may have begun.
void RefreshBadges();

}  // namespace NewbiePacks

struct NewbiePackOrder {
    static PaidOrder Of(int pack);
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(NewbiePackOrder);

/// The badge of the newcomer packs. It shows while a day's rewards of a pack can be claimed.
class RedDot_NewbieSignIn_Root final : public RedDotGroup {
public:
    void Init() override;
};
REGISTER_COMPONENT(RedDot_NewbieSignIn_Root);
