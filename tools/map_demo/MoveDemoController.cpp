/*
 * Places a block of motionless units once, in the first frame in which the game is in its Gaming
 * state. Map, waves and buttons come from the base class.
 */
#include "tools/map_demo/MoveDemoController.h"

#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitMove.h"
#include "core/state/GameManager.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"

void MoveDemoController::OnFrame() {
    if (hasDoStart || GameManager::Instance().GameState() != GameStateStruct::Gaming) return;
    hasDoStart = true;
    const UnitSheet& sheet = *DataManager::Instance().GetDataByType<UnitSheet>(0);
    for (int row = 12; row <= 16; ++row) {
        // Columns are half a tile apart and rows a whole one: 5 rows of 4 make 20 units. One that
        // can't be spawned is left out.
        for (const float col : {10.0f, 10.5f, 11.0f, 11.5f}) {
            const Vec2 place = Vec2{col, static_cast<float>(row)} * MapConstants::TileSize;
            if (Unit* unit = MapController::Instance().SpawnMonsterByPosition(sheet, place, 0, nullptr, true))
                unit->GetObject().FindInChildren<UnitMove>()->NotMove = true;
        }
    }
}
