#pragma once

#include <vector>

#include "data/save/BaseEquipItem.h"
#include "data/tables/EquipmentSheets.h"
#include "meta/heroes/equipment/EquipRules.h"

/// Material for a merge: either an item or one merge stone.
struct Backpack {
    EquipItem item = nullptr;
    int stoneKey = 0;  // quality x 10 + area
    int ordinal = 0;   // tells equal stones apart

    bool operator==(const Backpack&) const = default;
};

struct MergeResult {
    std::vector<EquipItem> raised;
    EquipRefund refund;
};

/// Merging uses up the material, raises the item, and pays back the material's levels. All of it is saved at
/// once.
namespace EquipMerge {

/// Returns a copy of the item that is one merge further.
BaseEquipItem Raised(BaseEquipItem item);
/// What the item's next merge needs; null when it can't be merged further.
const Compose* FindStep(const BaseEquipItem& main);
/// Whether the list offers this material. `CanFill` may still refuse it because of its stars.
bool IsListed(const BaseEquipItem& main, const Backpack& entry);
bool CanFill(const EquipItem& main, const Backpack& entry);
/// Changes nothing unless the player owns the material and it is what the next step asks for.
MergeResult Merge(const EquipItem& main, const std::vector<Backpack>& material);

bool IsAllComp();
/// Merges every three equal items up to blue into one, whatever the table says. The highest level of the
/// three stays.
MergeResult CompoundAll();

}  // namespace EquipMerge
