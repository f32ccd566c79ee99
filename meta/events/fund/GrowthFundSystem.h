#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <vector>

#include "core/Tools.h"
#include "data/rewards/Deal.h"
#include "engine/base/Singleton.h"
#include "services/store/PaidOrder.h"

struct GrowthFund;

/// The three tracks. The first is free, and each of the others is bought once.
enum class GrowthArgType { None, Arg01, Arg02, Arg03 };

/// The rows of the shop that sell the tracks of a page.
struct GrowthPayData {
    int page = 1;
    int pay02 = -1;
    int pay03 = -1;
};

/// The growth fund: gold and gems for the account's levels, on three tracks. Each track is paid out row by
/// row.
class GrowthFundSystem final : public Singleton<GrowthFundSystem> {
public:
    static constexpr std::array Tracks{GrowthArgType::Arg01, GrowthArgType::Arg02, GrowthArgType::Arg03};
    /// Rows of the table that belong to any other page are ignored.
    static constexpr std::array Pages{GrowthPayData{1, 11614, 11615}};

    void Init();

    static std::vector<const GrowthFund*> GetGrowthSheetByPage(int page);
    /// What a row shows. When that is both gems and gold, only the gems are paid.
    static std::vector<ShowRewardData> GetRewardData(const GrowthFund& row, GrowthArgType track);
    /// The index of the last row that the account has reached; -1 for none.
    static int GetIndexByPage(int page);
    static bool IsOpen(int page, GrowthArgType track);
    static ShowRewardItemState GetState(int page, int rowIndex, GrowthArgType track);
    static std::optional<int> FindClaimableRow(int page);
    static bool IsClaimRewardByPage(int page) { return FindClaimableRow(page).has_value(); }
    static bool IsClaimReward();

    /// Claims everything that is reached, on all tracks.
    static Receipt ClaimPage(int page);
};

/// The purchase of a track.
struct GrowthFundOrder {
    /// Returns nothing for the free track, which has no price.
    static std::optional<PaidOrder> Find(int page, GrowthArgType track);
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(GrowthFundOrder);
