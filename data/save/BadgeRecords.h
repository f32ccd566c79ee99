#pragma once

#include <vector>

#include "data/GameTypes.h"
#include "engine/base/OrderedMap.h"

// What the player has already looked at, for the red badges.

/// One thing with a badge of its own.
struct RedDotRead {
    int id = 0;
    bool isRead = false;

    bool operator==(const RedDotRead&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, RedDotRead& record) {
    visitor("id", record.id);
    visitor("isRead", record.isRead);
}

struct RedDotSkillList {
    std::vector<SkillType> list;

    bool operator==(const RedDotSkillList&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, RedDotSkillList& record) {
    visitor("list", record.list);
}

struct RedDot_Data {
    OrderedMap<int, RedDotRead> card_trap_redDotDic;           // trap row
    OrderedMap<int, RedDotRead> talent_redDotDic;              // talent row
    OrderedMap<int, RedDotRead> game_trapSelect_redDotDic;     // trap row
    std::vector<RoleType> preSelectRole;                       // heroes not yet looked at
    OrderedMap<RoleType, RedDotSkillList> preSelectRoleSkill;  // its skills not yet looked at
    bool isReadNameChange = false;

    bool ContainsRole(RoleType role) const;
    bool ContainsSkill(RoleType role, SkillType skill) const;
    /// The player has looked at it.
    void RemoveSelectRole(RoleType role) { std::erase(preSelectRole, role); }
    void RemoveSelectRoleSkill(RoleType role, SkillType skill);

    bool operator==(const RedDot_Data&) const = default;
};
template <class Visitor>
void Describe(Visitor& visitor, RedDot_Data& record) {
    visitor("card_trap_redDotDic", record.card_trap_redDotDic);
    visitor("talent_redDotDic", record.talent_redDotDic);
    visitor("game_trapSelect_redDotDic", record.game_trapSelect_redDotDic);
    visitor("preSelectRole", record.preSelectRole);
    visitor("preSelectRoleSkill", record.preSelectRoleSkill);
    visitor("isReadNameChange", record.isReadNameChange);
}
