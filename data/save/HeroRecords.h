#pragma once

#include <string>
#include <vector>

#include "data/GameTypes.h"
#include "data/save/SavedTime.h"
#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"

// What the save keeps of heroes, card chests and the handbook.

/// One owned hero.
struct RoleData {
    RoleType id = RoleType::WastelandMercenary;
    int Lv = 1;
    OrderedMap<SkillType, int> skillLv;  // level of each unlocked skill

    bool operator==(const RoleData&) const = default;

    FIELDS(RoleData, id, Lv, skillLv);
};
/// How often a chest of the shop was opened.
struct ChestInfo {
    int chestid = 0;
    int chestType = 0;
    int chestCount = 0;

    bool operator==(const ChestInfo&) const = default;

    FIELDS(ChestInfo, chestid, chestType, chestCount);
};
/// What the player has met so far.
struct HandBookStruct {
    OrderedMap<int, SavedTime> hasMetUnitid;  // unit row -> when first met
    std::vector<int> equipmentMet;            // rows of the equipment seen so far

    bool operator==(const HandBookStruct&) const = default;

    FIELDS(HandBookStruct, hasMetUnitid, equipmentMet);
};