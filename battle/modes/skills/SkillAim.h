#pragma once

class TileBase;
struct GameRoleSkills;

/// Where a skill may be dropped, and how the map shows it.
namespace SkillAim {
bool Accepts(const GameRoleSkills& skill, TileBase& tile);
/// Lights all tiles that accept it, and what it would reach from `aimed`, if there is such a tile.
void Show(const GameRoleSkills& skill, TileBase* aimed);
void Clear();
}  // namespace SkillAim
