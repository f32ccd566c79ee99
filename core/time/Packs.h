#pragma once

#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"

constexpr int NewbiePack = 14001;  // can be bought without a time limit

inline const PackSheet* FindPack(int id) {
    return DataManager::Instance().GetData<PackSheet>(id);
}
