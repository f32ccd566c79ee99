#include "tools/balance/Players.h"

#include <algorithm>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/Lanes.h"
#include "data/formulas/RandomUtility.h"
#include "tools/balance/TrapUse.h"

void RandomPlayer::Act(MapController& battle) {
    const std::vector<Tile*> lanes = FindLanes(battle.GetField());
    const auto isLane = [&](const TileBase* cell) { return std::ranges::count(lanes, cell) > 0; };
    std::vector<Placing> beside;
    for (Tile* tile : battle.GetField().Tiles()) {
        for (const Placing& placing : Placing::On(*tile)) {
            if (std::ranges::any_of(placing.Reached(), isLane)) beside.push_back(placing);
        }
    }
    if (!beside.empty()) RandomUtility::AnyOf(beside, random).Buy();
}
