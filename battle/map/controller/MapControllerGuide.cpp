#include <stdexcept>
#include <utility>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/Globality.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Log.h"

// How the tutorial's battle changes to the map of its next level.

void MapController::ChangeMap() {
    GoToNextMap(&MapController::RebuildField);
}

void MapController::AutoEditMap() {
    GoToNextMap(&MapController::ReshapeField);
}

/// Reads the next map before it changes anything, so that a broken file leaves the battle as it is.
void MapController::GoToNextMap(void (MapController::*change)(const MapDataStruct&, const Levels&)) {
    const DataManager& tables = DataManager::Instance();
    const std::vector<GuideLevels>& levels = tables.GetRowDataList<GuideLevels>();
    const auto next = static_cast<std::size_t>(++mapChangeCount);
    if (next >= levels.size()) return;
    GameManager& game = GameManager::Instance();
    const GameStateStruct before = game.GameState();
    game.SetGameState(GameStateStruct::MapChange);
    try {
        (this->*change)(ReadMap(tables.GetMapData(levels[next].MapFile)), levels[next]);
    } catch (const std::exception& problem) {
        LogError(levels[next].MapFile + ": " + problem.what());
    }
    game.SetGameState(before);
}

void MapController::RebuildField(const MapDataStruct& map, const Levels& level) {
    CheckMap(map);
    for (Unit* unit : std::exchange(units, {}))
        unit->Recycle();
    field->Init(map);
    Globality::difficulty = level.df * (1.0f + AllAbility::MissionDfMultiplier());
    GameManager::Instance().bloodStone += level.InitialCoins;
}

void MapController::ReshapeField(const MapDataStruct& map, const Levels&) {
    CheckMap(map);
    const std::vector<std::string>& lines = *map.Field;
    if (std::ssize(lines) != field->Height() || std::ssize(lines.front()) != field->Width())
        throw std::runtime_error("it hasn't the size of the battlefield");
    for (Tile* tile : field->Tiles()) {
        const std::string& line = lines[lines.size() - 1 - static_cast<std::size_t>(tile->Row())];
        const TileType type = Field::MatchTileTypeByString(line[static_cast<std::size_t>(tile->Col())]);
        if (type == tile->tileType) continue;
        field->RemoveTrap(tile);
        field->RemoveTrap(tile);  // again for the barricade under it
        tile->ChangeTileType(type, true);
        EffectManager::Instance().PlayEffect(EffectDefine::EF_BUILD, tile->LocalPosition());
    }
}
