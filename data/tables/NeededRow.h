#pragma once

#include <string>

#include "data/tables/DataManager.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"

/// Gives a row that the rules can't do without. When it is missing, this logs an error and gives an empty
/// row: a price of 0 is better than a crash.
template <class Row>
const Row& NeededRow(int key) {
    if (const Row* row = DataManager::Instance().GetData<Row>(key)) return *row;
    static const Row empty;
    LogError("No row " + std::to_string(key) + " in the table " + TypeName(typeid(Row)));
    return empty;
}
