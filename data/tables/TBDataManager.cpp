/*
 * Loads each registered sheet through the loader and keeps it at the position its type has in
 * `SheetTypes`. Lookups by class and by name both rest on that shared order, so a broken sheet
 * leaves a null in its place. Until `Load` has run, they find nothing.
 */
#include "data/tables/TBDataManager.h"

#include <algorithm>
#include <stdexcept>

#include "data/tables/SheetReader.h"
#include "engine/assets/Assets.h"
#include "engine/base/Csv.h"
#include "engine/base/Log.h"

namespace {

std::vector<std::string> ReadFile(const TBDataManager::Loader& loader, const std::string& address,
                                  SheetBase& sheet) {
    // A loader that throws becomes a fault of this one sheet, so the remaining sheets still load.
    try {
        const std::string text = loader(address);
        WarnIfCut(text, address);
        return ReadSheet(text, sheet);
    } catch (const std::exception& problem) {
        return {problem.what()};
    }
}

}  // namespace

TBDataManager::TBDataManager() : TBDataManager(&LoadText) {}

TBDataManager::TBDataManager(Loader loader) : loader(std::move(loader)) {}

void TBDataManager::Load() {
    // Destroys the old rows: pointers and references taken from an earlier load must not be used
    // afterwards.
    sheets.clear();
    brokenSheets.clear();
    for (const SheetType& type : SheetTypes())
        sheets.push_back(LoadSheet(type));
    // `sheets` counts the nulls too: 20 entries with 2 broken ones are logged as 18.
    Log("[Tabulon] " + std::to_string(sheets.size() - brokenSheets.size()) + " tables loaded.");
}

const SheetBase* TBDataManager::FindSheet(std::string_view name) const {
    for (std::size_t place = 0; place < sheets.size(); ++place) {
        if (SheetTypes()[place].name == name) return sheets[place].get();
    }
    return nullptr;
}

std::unique_ptr<SheetBase> TBDataManager::LoadSheet(const SheetType& type) {
    const std::string address = "tables/" + std::string(type.name) + ".csv";
    auto sheet = type.make();
    const std::vector<std::string> faults = ReadFile(loader, address, *sheet);
    if (faults.empty()) return sheet;

    for (const std::string& fault : faults)
        LogError("[Tabulon] " + address + ": " + fault);
    LogError("[Tabulon] SheetError:" + std::string(type.name));
    brokenSheets.emplace_back(type.name);
    return nullptr;
}
