/*
 * Keeps the lists of heroes and skills that still wear a badge. Adding is idempotent, so one
 * removal is enough to clear a badge.
 */
#include "data/save/BadgeRecords.h"

#include <algorithm>

namespace {

template <class T>
bool Holds(const std::vector<T>& list, T wanted) {
    return std::find(list.begin(), list.end(), wanted) != list.end();
}

}  // namespace

bool RedDot_Data::ContainsRole(RoleType role) const {
    return Holds(preSelectRole, role);
}

bool RedDot_Data::ContainsSkill(RoleType role, SkillType skill) const {
    // `Find` only looks: asking about a hero doesn't create a list for it.
    const RedDotSkillList* skills = preSelectRoleSkill.Find(role);
    return skills && Holds(skills->list, skill);
}

void RedDot_Data::AddPreSelectRole(RoleType role) {
    if (!ContainsRole(role)) preSelectRole.push_back(role);
}

void RedDot_Data::AddPreSelectRoleSkill(RoleType role, SkillType skill) {
    if (!ContainsSkill(role, skill)) preSelectRoleSkill[role].list.push_back(skill);
}

void RedDot_Data::RemoveSelectRoleSkill(RoleType role, SkillType skill) {
    RedDotSkillList* skills = preSelectRoleSkill.Find(role);
    if (!skills) return;
    std::erase(skills->list, skill);
    // A hero without unseen skills has no entry. This comes last, as `skills` points into the
    // entry being removed.
    if (skills->list.empty()) preSelectRoleSkill.Remove(role);
}
