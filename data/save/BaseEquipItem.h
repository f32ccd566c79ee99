#pragma once

#include <memory>

#include "data/GameTypes.h"

enum class ApparelState : std::int32_t { Equipped, NotEquipped };

/// One piece of equipment that the player owns. Its table row is 17001 + `Id`.
struct BaseEquipItem {
    ApparelState apparel = ApparelState::NotEquipped;
    int Id = 0;
    QualityState Quality = QualityState::Gray;
    int Star = 0;
    int Level = 1;
    bool IsCompounded = false;  // ready to merge; computed anew, whatever the save says

    /// Whether no merge can raise it any further.
    bool IsFullyGrown() const { return Quality == QualityState::Golden && Star >= 3; }
    bool operator==(const BaseEquipItem&) const = default;
};

/// A shared pointer, because owned and worn items are the same objects, and a window may still show an item
/// that has just been merged away.
using EquipItem = std::shared_ptr<BaseEquipItem>;

template <class Visitor>
void Describe(Visitor& visitor, BaseEquipItem& item) {
    visitor("a", item.apparel);
    visitor("i", item.Id);
    visitor("q", item.Quality);
    visitor("s", item.Star);
    visitor("l", item.Level);
    visitor("b", item.IsCompounded);
}
