#pragma once

#include <optional>
#include <string_view>

#include "data/tables/ShopSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Object.h"
#include "services/store/PaidOrder.h"

/// The piggy bank. Battles drop gems into it, which can be bought from a minimum on. It has three steps, each
/// larger than the one before.
struct PiggyBank {
    /// The bank as it is in the save.
    static PiggyBank Current();
    static bool IsUnlocked();
    /// Adds the gems of a battle, and queues the bank's page when a threshold is reached.
    static void AddPiggyCout(bool isWin);

    /// Fills the widget `PiggyGauge` and chooses the pig's look.
    void ShowOn(Object& gauge, Puppet& pig) const;
    void ShowCount(Object& gauge, int count) const;
    static void DropGemInto(Puppet& pig);

    const ShopSheet* row = nullptr;
    int midGemNum = 0;
    int maxGemNum = 0;
    int current = 0;
};

/// The purchase of the bank's gems. `PaidOrder::detail` is the number of gems on offer.
struct PiggyBankOrder {
    static PaidOrder Of(const PiggyBank& bank, BP_IAP_PayClickState source);
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(PiggyBankOrder);
