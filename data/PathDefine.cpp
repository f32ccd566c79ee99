#include "data/PathDefine.h"

#include <algorithm>
#include <array>

#include "data/tables/DataManager.h"
#include "data/tables/FirstRow.h"
#include "engine/base/EnumNames.h"

namespace {

std::string PathOf(std::string_view kind, int sheetId, std::string_view name) {
    return std::string(kind) + "_" + std::to_string(sheetId) + "_" + std::string(name);
}

}  // namespace

std::string PathDefine::GetTrapPath(int sheetId) {
    return PathOf("Trap", sheetId, NameOf(static_cast<TrapType>(sheetId - FirstRow::Trap)));
}

std::string PathDefine::GetTrapPath(TrapType type) {
    return GetTrapPath(static_cast<int>(type) + FirstRow::Trap);
}

std::string PathDefine::GetUnitPath(int sheetId) {
    return PathOf("Unit", sheetId, GetUnitSpinePath(sheetId));
}

std::string PathDefine::GetUnitPath(UnitType type) {
    return GetUnitPath(static_cast<int>(type) + FirstRow::Unit);
}

std::string_view PathDefine::GetUnitSpinePath(int sheetId) {
    return GetUnitSpinePath(static_cast<UnitType>(sheetId - FirstRow::Unit));
}

std::string_view PathDefine::GetUnitSpinePath(UnitType type) {
    return NameOf(type);
}

std::string PathDefine::GetTrapPicture(const TrapSheet& row) {
    return "traps/" + std::string(NameOf(DataManager::Instance().GetTrapTypeBySheet(row))) + "_1";
}

std::string PathDefine::GetGradePicture(std::string_view kind, int grade) {
    static constexpr std::array<std::string_view, 5> Colours = {"grey", "green", "blue", "purple", "gold"};
    const int place = std::clamp(grade, 0, static_cast<int>(Colours.size()) - 1);
    return "interface/kit/" + std::string(kind) + "_" + std::string(Colours[static_cast<std::size_t>(place)]);
}
