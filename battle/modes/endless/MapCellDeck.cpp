#include "battle/modes/endless/MapCellDeck.h"

#include <algorithm>

#include "data/formulas/Globality.h"
#include "data/formulas/RandomUtility.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "engine/base/Log.h"
#include "services/facade/SocialManager.h"

namespace {

constexpr std::size_t PiecesOffered = 3;

}  // namespace

void MapCellDeck::Draw() {
    const auto weightOf = [](const MapCellSheet* row) { return row->weight; };
    if (mapCellSheetsBuffer.size() < PiecesOffered) Refill();
    selectMapCells.clear();
    while (selectMapCells.size() < PiecesOffered) {
        const MapCellSheet* const* drawn = RandomUtility::ByWeight(mapCellSheetsBuffer, weightOf);
        if (!drawn) return;
        const MapCellSheet* row = *drawn;
        std::erase(mapCellSheetsBuffer, row);
        try {
            selectMapCells.push_back(MapCell::Load(*row));
        } catch (const std::exception& problem) {
            LogError(problem.what());
            broken.push_back(row);
        }
    }
}

void MapCellDeck::Refill() {
    mapCellSheetsBuffer.clear();
    for (const MapCellSheet& row : DataManager::Instance().GetRowDataList<MapCellSheet>()) {
        if (row.weight > 0 && std::ranges::count(broken, &row) == 0) mapCellSheetsBuffer.push_back(&row);
    }
}

void MapCellDeck::BeginChoice() {
    ++choices;
    refreshTimes = MostRedraws();
}

int MapCellDeck::MostRedraws() const {
    return choices == 1 ? 3 : 1;
}

int MapCellDeck::RedrawCost() const {
    const int steps = choices == 1 ? std::min(MostRedraws() - refreshTimes, 2) : 1;
    return steps * Globality::ChallengeMapCellRefreshCostGem;
}

bool MapCellDeck::DoRefresh() {
    if (refreshTimes < 1) return false;
    --refreshTimes;
    SocialManager::Instance().LogEvent("Challenge_Buff", "Refresh");
    for (const MapCell& piece : selectMapCells)
        mapCellSheetsBuffer.push_back(piece.mapCellSheet);
    Draw();
    return true;
}
