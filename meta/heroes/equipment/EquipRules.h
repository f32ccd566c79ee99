#pragma once

#include <map>

#include "data/save/BaseEquipItem.h"
#include "data/tables/EquipmentSheets.h"

/// What the player got back for levels or stars that were undone. It is already granted.
struct EquipRefund {
    int gold = 0;
    std::map<int, int> blueprints = {};  // by area
    int materials = 0;

    void AddLevelsOf(const BaseEquipItem& item);
    bool IsEmpty() const { return gold == 0 && blueprints.empty() && materials == 0; }
};

/// Rules for wearing equipment, and for taking back what was put into it.
namespace EquipRules {

constexpr int AreaCount = 6;

const Equipment& RowOf(const BaseEquipItem& item);
int GradeScore(const BaseEquipItem& item);
float BonusOf(const BaseEquipItem& item);
bool IsUpgradable(const BaseEquipItem& item);
bool IsOwned(const BaseEquipItem& item);
bool HasStars(const BaseEquipItem& item);

EquipItem FindWorn(int area);
/// Wears the item. What was worn in its area goes back into the backpack.
void Wear(const EquipItem& item);
void TakeOff(const EquipItem& item);

/// The number of merge materials that the item's stars are worth.
int GetMarNum(const BaseEquipItem& item);
EquipRefund Demote(BaseEquipItem& item);
/// Takes back the item's stars, and its levels too.
EquipRefund ReduceQuality(BaseEquipItem& item);

/// Call this after any change of what is owned or worn.
void TellChange();

}  // namespace EquipRules
