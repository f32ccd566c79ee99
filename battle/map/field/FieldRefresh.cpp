#include <algorithm>

#include "battle/map/field/Field.h"
#include "battle/map/field/PathWisp.h"
#include "battle/map/moving/MovingPlatform.h"
#include "battle/map/tiles/FieldPainter.h"
#include "core/Tools.h"
#include "core/state/DemoMap.h"
#include "core/state/GameManager.h"
#include "engine/scene/Template.h"

// How the grid keeps up with a changing ground, once a frame, after all units have moved.

namespace {

constexpr float PathWispInterval = 2.5f;

bool IsBeingEdited() {
    const GameStateStruct state = GameManager::Instance().GameState();
    return state == GameStateStruct::MapEdit || state == GameStateStruct::MapChange;
}

}  // namespace

void Field::OnLateFrame() {
    if (tiles.Height() == 0) return;
    const GameManager& game = GameManager::Instance();
    // Units in the card dungeon walk a loop, so no ways are needed.
    if (IsBeingEdited() || game.gameMode == GameMode::Card) return;
    RefreshObstacles();
    if (isTerrainDirty) {
        if (game.gameTime > 0.0f) ++terrainGeneration;
        UpdateFlowField(false);
        isTerrainDirty = false;
    }
    SendPathWisps();
}

void Field::RefreshObstacles() {
    obstaclesNow.clear();
    for (const TileBase* tile : barricadeTiles) {
        if (!tile->IsTileMoving) obstaclesNow.push_back(GetTileHash(tile->Row(), tile->Col()));
    }
    for (const MovingPlatform* platform : movingPlatforms) {
        if (!platform) continue;
        for (const auto* covered : {&platform->OverlappedTiles, &platform->OverlappedLavaTiles}) {
            for (const Ref<Tile>& tile : *covered) {
                if (tile && GetTile(tile->Row(), tile->Col()) == tile.Get())
                    obstaclesNow.push_back(GetTileHash(tile->Row(), tile->Col()));
            }
        }
    }
    std::ranges::sort(obstaclesNow);
    obstaclesNow.erase(std::unique(obstaclesNow.begin(), obstaclesNow.end()), obstaclesNow.end());
    if (obstaclesNow == obstacles) return;
    obstacles.swap(obstaclesNow);
    dynamicObstacles.Fill(0);
    for (const int hash : obstacles) {
        const auto [row, col] = GetPositionFromHash(hash);
        dynamicObstacles(row, col) = 1;
    }
    isTerrainDirty = true;
}

void Field::OnTerrainUpdate(TileBase* tile, bool isDestroyableWall) {
    constexpr std::size_t Up = 2;
    if (!tile) return;
    if (!tile->IsTileMoving) {
        for (const bool isFlying : {false, true})
            passable[isFlying](tile->Row(), tile->Col()) = tile->IsUnitPassable(isFlying);
    }
    tile->MatchImage();
    for (TileBase* above = tile->ConnectedTiles[Up]; above && above->IsWall();
         above = above->ConnectedTiles[Up])
        above->MatchSortingOrder();

    if (isDestroyableWall && !tile->IsDestroyable()) MatchDestroyableWalls();
    isTerrainDirty = true;
}

void Field::UpdateFlowField(bool forceUpdate) {
    ReadTerrain();
    for (auto& [index, flowField] : flowFields) {
        flowField->isStale = index >= RouteInfo::ToTile;
        if (flowField->isStale || index == RouteInfo::Barricades) continue;
        // Bosses walk as the map was at the start: barricades don't turn them away.
        const bool isDue = index == RouteInfo::Boss ? forceUpdate : forceUpdate || flowField->Enabled;
        if (!isDue) continue;
        flowField->UpdateTerrain();
        flowField->UpdateFlowField();
    }
    UpdateBarricadeFlowField();
    Redraw();  // the lane shows the way, which may be another one now
}

void Field::UpdateBarricadeFlowField() {
    if (IsBeingEdited()) return;
    std::vector<Tile*>& barricades = GetRouteInfo(RouteInfo::Barricades).FinishPoints;
    barricades.clear();
    for (TileBase* tile : barricadeTiles) {
        if (!tile->IsTileMoving) barricades.push_back(static_cast<Tile*>(tile));
    }
    GetFlowField(RouteInfo::Barricades)->UpdateTerrain();
    GetFlowField(RouteInfo::Barricades)->UpdateFlowField();
}

void Field::Redraw() {
    if (painter) painter->Redraw();
}

// ---- Lights that show the way before the battle

void Field::SendPathWisps() {
    const GameManager& game = GameManager::Instance();
    if (game.GameState() != GameStateStruct::Waiting || currentDemoMap) return;
    pathWispSeconds -= game.DeltaTime();
    if (pathWispSeconds > 0.0f) return;
    pathWispSeconds += PathWispInterval;
    if (IsRouteExists(0)) CreatePathWisp(0, "PathWisp", PathWispType::Highlight);
}

void Field::CreatePathWisp(int route) {
    if (GameManager::Instance().gameMode != GameMode::Card)
        CreatePathWisp(route, "PathWispActive", PathWispType::Fast);
}

void Field::CreatePathWisp(int route, std::string_view look, PathWispType type) {
    const std::vector<Tile*>& starts = GetRouteInfo(route).StartingPoints;
    if (starts.empty()) return;
    if (pathWispStart >= starts.size()) pathWispStart = 0;
    Object& object = Instantiate(look, &GetObject());
    object.Get<PathWisp>().Init(*this, *starts[pathWispStart], route, type, false);
    pathWispStart = (pathWispStart + 1) % starts.size();
}
