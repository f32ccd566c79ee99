#pragma once

#include <vector>

#include "data/GameTypes.h"
#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"

// What the player has already looked at, for the red badges.

/// One thing with a badge of its own.
struct RedDotRead {
    int id = 0;
    bool isRead = false;

    bool operator==(const RedDotRead&) const = default;

    FIELDS(RedDotRead, id, isRead);
};
struct RedDotSkillList {
    std::vector<SkillType> list;

    bool operator==(const RedDotSkillList&) const = default;

    FIELDS(RedDotSkillList, list);
};
struct RedDot_Data {
    OrderedMap<int, RedDotRead> card_trap_redDotDic;           // trap row
    OrderedMap<int, RedDotRead> talent_redDotDic;              // talent row
    OrderedMap<int, RedDotRead> game_trapSelect_redDotDic;     // trap row
    std::vector<RoleType> preSelectRole;                       // heroes not yet looked at
    OrderedMap<RoleType, RedDotSkillList> preSelectRoleSkill;  // skills not yet looked at, by hero
    bool isReadNameChange = false;

    bool ContainsRole(RoleType role) const;
    bool ContainsSkill(RoleType role, SkillType skill) const;
    void AddPreSelectRole(RoleType role);
    void AddPreSelectRoleSkill(RoleType role, SkillType skill);
    /// Is called when the player has looked at the hero.
    void RemoveSelectRole(RoleType role) { std::erase(preSelectRole, role); }
    void RemoveSelectRoleSkill(RoleType role, SkillType skill);

    bool operator==(const RedDot_Data&) const = default;

    FIELDS(RedDot_Data, card_trap_redDotDic, talent_redDotDic, game_trapSelect_redDotDic, preSelectRole,
           preSelectRoleSkill, isReadNameChange);
};