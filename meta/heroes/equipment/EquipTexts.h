#pragma once

#include <string>
#include <string_view>

#include "data/save/BaseEquipItem.h"

/// The words and pictures that all equipment pages use.
namespace EquipTexts {

std::string Percent(float share);
std::string AreaName(int area);
std::string GradeName(QualityState quality);
/// `kind`: "area" or "blueprint".
std::string AreaPicture(std::string_view kind, int area);
std::string BonusName(const BaseEquipItem& item);
std::string_view BonusPicture(const BaseEquipItem& item);
/// Entries 0 to 2, which blue, purple and golden open.
std::string Entry(const BaseEquipItem& item, int entry);
/// For the pages' examples; nobody owns it.
EquipItem ExampleItem();
/// Fills the widget `MergeGains`: what the next merge brings this item.
void ShowGains(const Object& gains, const BaseEquipItem& before);

}  // namespace EquipTexts
