#pragma once

#include <map>

#include "data/save/BaseEquipItem.h"
#include "data/tables/EquipmentSheets.h"

/// What comes back when levels or stars are undone. It is the player's already.
struct EquipRefund {
    int gold = 0;
    std::map<int, int> blueprints = {};  // by area
    int materials = 0;

    void AddLevelsOf(const BaseEquipItem& item);
    bool IsEmpty() const { return gold == 0 && blueprints.empty() && materials == 0; }
};

/// Wearing equipment, and taking back what was put into it.
namespace EquipRules {

constexpr int AreaCount = 6;

const Equipment& RowOf(const BaseEquipItem& item);
int GradeScore(const BaseEquipItem& item);
float BonusOf(const BaseEquipItem& item);
bool IsUpgradable(const BaseEquipItem& item);
bool IsOwned(const BaseEquipItem& item);
bool HasStars(const BaseEquipItem& item);

EquipItem FindWorn(int area);
/// What was worn in its area goes back into the backpack.
void Wear(const EquipItem& item);
void TakeOff(const EquipItem& item);

/// The merge materials that its stars are worth.
int GetMarNum(const BaseEquipItem& item);
EquipRefund Demote(BaseEquipItem& item);
/// Takes its stars, and its levels too.
EquipRefund ReduceQuality(BaseEquipItem& item);

/// After any change of what is owned or worn.
void TellChange();

}  // namespace EquipRules
