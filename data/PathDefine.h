#pragma once

#include <string>
#include <string_view>

#include "data/GameTypes.h"

struct TrapSheet;

/// Where the things of the battle are found: object templates for `LoadTemplate`, names for `FindPuppet`, and
/// pictures. A number without a meaning gives an address that doesn't exist.
namespace PathDefine {

/// 5001 -> "Trap_5001_Dart"
std::string GetTrapPath(int sheetId);
std::string GetTrapPath(TrapType type);
/// 2001 -> "Unit_2001_Peasant"
std::string GetUnitPath(int sheetId);
std::string GetUnitPath(UnitType type);
/// The name of the unit's puppet: 2001 -> "Peasant"
std::string_view GetUnitSpinePath(int sheetId);
std::string_view GetUnitSpinePath(UnitType type);
/// The picture of a built trap: "traps/Dart_1"
std::string GetTrapPicture(const TrapSheet& row);
/// The picture behind a thing that shows its grade: "cell", 3 -> "interface/kit/cell_purple"
std::string GetGradePicture(std::string_view kind, int grade);

}  // namespace PathDefine
