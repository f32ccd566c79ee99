#include <algorithm>
#include <set>

#include "battle/BattlePages.h"
#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/FlowFieldView.h"
#include "battle/map/waves/SpawnManager.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "ui/pages/GUIManager.h"

// What the battle answers to taps, and to questions about the map.

TileBase* MapController::ClickTile(Vec2 position) {
    const GameStateStruct state = GameManager::Instance().GameState();
    if (state == GameStateStruct::MapEdit || state == GameStateStruct::MapChange) return nullptr;
    TileBase* tile = field->GetTileOrMovingTile(position.x, position.y);
    if (!tile) return nullptr;
    const bool isCardMode = GameManager::Instance().gameMode == GameMode::Card;
    if (tile->IsStartingPoint && !isCardMode) ShowWavaPathWisp(*tile);
    if (tile->railTileType != RailTileType::None) return nullptr;
    if (GameManager::Instance().gameTime < tile->bannedUntil) {
        GUIManager::Instance().ShowTipViewByI2("Tips_SkillRelease_Invalid");
        return nullptr;
    }
    if (tile->IsNearStart && !isCardMode) return nullptr;
    return OpenRing(*tile) ? tile : nullptr;
}

bool MapController::OpenRing(TileBase& tile) {
    const BattlePages& pages = GetBattlePages();
    const std::vector<TrapType>& equipped = PlayerData::Instance().data.equipTraps;
    const bool hasDemons = std::ranges::find(equipped, TrapType::SpawnerDemon) != equipped.end();
    if (tile.InstalledTrap) {
        pages.ShowUpgrade(tile);
    } else if (tile.IsTrapBuildAvailable()) {
        pages.ShowBuild(tile, false, tile.IsTileMoving);
    } else if (hasDemons && tile.IsOnlyDemoTrapBuildAvailable()) {
        pages.ShowBuild(tile, true, tile.IsTileMoving);
    } else {
        return false;
    }
    return true;
}

/// Shows those routes that begin on the tile and that some wave takes.
void MapController::ShowWavaPathWisp(const TileBase& start) {
    std::set<int> taken;
    for (const WaveData& wave : spawnManager->GetStageData().Waves) {
        for (const SpawnData& spawn : *wave.Spawns)
            taken.insert(spawn.Route);
    }
    for (const int index : taken) {
        if (!field->IsRouteExists(index)) continue;
        const std::vector<Tile*>& starts = field->GetRouteInfo(index).StartingPoints;
        if (std::ranges::find(starts, &start) != starts.end()) field->CreatePathWisp(index);
    }
}

bool MapController::DetectionTileType(int typeMask, const TileBase* tile) const {
    return tile && (MaskOf(tile->tileType) & typeMask) != 0;
}

bool MapController::DetectionTileType(int typeMask, Vec2 position) const {
    return DetectionTileType(typeMask, field->GetTileOrMovingTile(position.x, position.y));
}

void MapController::OnTarpDestroy(TileBase* tile, Trap& trap) {
    field->RemoveTrap(tile, &trap);
    if (tile) GetBattlePages().HideUpgradeOf(*tile);
}

FlowField* MapController::GetExFlowFieldWithTile(Vec2 position) {
    Tile* tile = field->GetTile(position.x, position.y);
    return tile ? &field->WayToTile(*tile) : nullptr;
}

void MapController::DrawFlowField() {
    if (flowFieldView) return flowFieldView->Destroy();
    flowFieldView = &GetObject().AddChild("FlowFieldView");
    flowFieldView->Add<FlowFieldView>().Init(*field);
}

void MapController::SetCameraTarget(Object* target) {
    cameraMove->SetFollowTarget(target);
}

void MapController::CameraMoveToTarget(Vec2 target, float seconds, std::function<void()> done) {
    cameraMove->MoveToTarget(target, seconds, std::move(done));
}
