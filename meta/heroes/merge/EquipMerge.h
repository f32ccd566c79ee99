#pragma once

#include <vector>

#include "data/save/BaseEquipItem.h"
#include "data/tables/EquipmentSheets.h"
#include "meta/heroes/equipment/EquipRules.h"

/// What a merge can use up: an item, or else one merge stone.
struct Backpack {
    EquipItem item = nullptr;
    int stoneKey = 0;  // quality x 10 + area
    int ordinal = 0;   // tells the stones of one kind apart

    bool operator==(const Backpack&) const = default;
};

struct MergeResult {
    std::vector<EquipItem> raised;
    EquipRefund refund;
};

/// Merging uses up the material, raises the item and pays back the material's levels, all in one save.
namespace EquipMerge {

/// A copy, one step up the ladder.
BaseEquipItem Raised(BaseEquipItem item);
/// None at the top of the ladder.
const Compose* FindStep(const BaseEquipItem& main);
/// Among the candidates, which may still have too many stars.
bool IsListed(const BaseEquipItem& main, const Backpack& entry);
bool CanFill(const EquipItem& main, const Backpack& entry);
/// Raises nothing unless the material is owned and is what the step asks for.
MergeResult Merge(const EquipItem& main, const std::vector<Backpack>& material);

bool IsAllComp();
/// Every three alike up to blue become one, whatever the table says; the highest level stays.
MergeResult CompoundAll();

}  // namespace EquipMerge
