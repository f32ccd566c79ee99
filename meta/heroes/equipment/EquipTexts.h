#pragma once

#include <string>
#include <string_view>

#include "data/save/BaseEquipItem.h"

class Object;

/// The words and pictures that all equipment pages use.
namespace EquipTexts {

std::string Percent(float share);
std::string AreaName(int area);
std::string GradeName(QualityState quality);
/// `kind` is "area" or "blueprint".
std::string AreaPicture(std::string_view kind, int area);
std::string BonusName(const BaseEquipItem& item);
std::string_view BonusPicture(const BaseEquipItem& item);
/// The text of an entry from 0 to 2. Blue, purple and golden items each unlock one more.
std::string Entry(const BaseEquipItem& item, int entry);
/// An item that nobody owns, for the examples of the pages.
EquipItem ExampleItem();
/// Fills the widget `MergeGains` with what the item gains from its next merge.
void ShowGains(const Object& gains, const BaseEquipItem& before);

}  // namespace EquipTexts
