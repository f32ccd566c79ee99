#pragma once

class TileBase;
struct GameRoleSkills;

/// Where a skill may be dropped, and how the map shows it.
namespace SkillAim {
bool Accepts(const GameRoleSkills& skill, TileBase& tile);
/// Lights up all tiles that accept the skill, and those that it would reach from `aimed`, which may be null.
void Show(const GameRoleSkills& skill, TileBase* aimed);
void Clear();
}  // namespace SkillAim
