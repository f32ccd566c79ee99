/*
 * Keeps one list of sheet types in the order of their registration and finds a row class's index
 * in it.
 */
#include "data/tables/Sheet.h"

#include <algorithm>
#include <cassert>

namespace {

// Built on first use, so even another source file's static initializer can add to it.
std::vector<SheetType>& Types() {
    static std::vector<SheetType> types;
    return types;
}

}  // namespace

const std::vector<SheetType>& SheetTypes() {
    return Types();
}

// Types are only ever appended, so an index once given stays right.
std::size_t SheetPlace(const std::type_info& row) {
    const auto found = std::ranges::find_if(Types(), [&](const SheetType& type) { return *type.row == row; });
    assert(found != Types().end() && "the row class lacks its REGISTER_SHEET line");
    return static_cast<std::size_t>(found - Types().begin());
}

void AddSheetType(const SheetType& type) {
    Types().push_back(type);
}
