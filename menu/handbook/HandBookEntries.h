#pragma once

#include <string>
#include <vector>

class Puppet;
struct TrapSheet;
struct UnitSheet;

/// What the handbook's cells and its detail window share.
namespace HandBookEntries {

/// An item's row is this + its `Id`.
constexpr int FirstEquipmentRow = 17001;

void ShowUnit(const UnitSheet& row, Puppet& figure);
/// The better the card, the more it is built up, as far as it has looks.
void ShowTrap(const TrapSheet& row, Puppet& figure, int grade);
/// All skins of a trap's figure, by tier and trait.
std::vector<std::string> LooksOf(const Puppet& figure);

}  // namespace HandBookEntries
