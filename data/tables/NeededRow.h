#pragma once

#include <string>

#include "data/tables/DataManager.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"

/// A row that the rules can't do without. A gap in the tables is told in the log and leaves an empty row: a
/// price of 0 is better than the end of the game.
template <class Row>
const Row& NeededRow(int key) {
    if (const Row* row = DataManager::Instance().GetData<Row>(key)) return *row;
    static const Row empty;
    LogError("No row " + std::to_string(key) + " in the table " + TypeName(typeid(Row)));
    return empty;
}
