#pragma once

#include <string>
#include <vector>

class Puppet;
struct TrapSheet;
struct UnitSheet;

/// What the handbook's cells and its detail window share.
namespace HandBookEntries {

/// The row of a piece of equipment is this number + its `Id`.
constexpr int FirstEquipmentRow = 17001;

void ShowUnit(const UnitSheet& row, Puppet& figure);
/// Shows the trap as it looks at this grade, or at the next lower grade that has a look of its own.
void ShowTrap(const TrapSheet& row, Puppet& figure, int grade);
/// The names of all skins that a trap's figure has, by tier and then by trait.
std::vector<std::string> LooksOf(const Puppet& figure);

}  // namespace HandBookEntries
