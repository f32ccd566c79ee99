#pragma once

#include <optional>
#include <string_view>

#include "data/tables/ShopSheets.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Object.h"
#include "services/store/PaidOrder.h"

/// Battles drop gems into it; from a minimum on they can be bought. It has three steps, each larger.
struct PiggyBank {
    /// As the save has it now.
    static PiggyBank Current();
    static bool IsUnlocked();
    /// Queues the bank's page when a threshold is reached.
    static void AddPiggyCout(bool isWin);

    /// Fills the widget `PiggyGauge` and dresses the pig.
    void ShowOn(Object& gauge, Puppet& pig) const;
    void ShowCount(Object& gauge, int count) const;
    static void DropGemInto(Puppet& pig);

    const ShopSheet* row = nullptr;
    int midGemNum = 0;
    int maxGemNum = 0;
    int current = 0;
};

/// Its `detail` is the gems that were on offer.
struct PiggyBankOrder {
    static PaidOrder Of(const PiggyBank& bank, BP_IAP_PayClickState source);
    static Delivery Grant(const PaidOrder& order);
    static std::optional<PaidOrder> FindByProduct(std::string_view productId);
};
REGISTER_ORDER(PiggyBankOrder);
