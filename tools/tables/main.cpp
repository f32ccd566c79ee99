#include <algorithm>
#include <iostream>
#include <iterator>

#include "engine/assets/Assets.h"
#include "engine/base/Registration.h"
#include "tools/tables/TableChecker.h"

/// Usage: check_tables [FOLDER]. The folder holds `tables` and `terms`. Prints each fault on a line.
int main(int argc, char** argv) {
    RegisterTypes();
    if (argc > 1) SetAssetFolder(argv[1]);
    TBDataManager tables;
    tables.Load();
    std::vector<std::string> faults = CheckTables(tables);
    for (const std::string& address : ListAssets("terms"))
        std::ranges::copy(CheckTerms(LoadText(address), address), std::back_inserter(faults));
    for (const std::string& fault : faults)
        std::cout << fault << '\n';
    return faults.empty() ? 0 : 1;
}
