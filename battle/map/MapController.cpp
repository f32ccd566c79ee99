#include "battle/map/MapController.h"

#include <algorithm>
#include <cassert>
#include <stdexcept>

#include "battle/BattlePages.h"
#include "battle/map/CameraMove.h"
#include "battle/map/Field.h"
#include "battle/map/PortalPlayer.h"
#include "battle/map/Surroundings.h"
#include "battle/modes/GameModeBase.h"
#include "core/EventCenter.h"
#include "core/GameLoader.h"
#include "core/GameManager.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Template.h"
#include "ui/GUIManager.h"

// How a battle is built. MapControllerFrame.cpp runs it, MapControllerTaps.cpp answers taps and questions.

MapController* MapController::instance = nullptr;

MapController::MapController() {
    instance = this;
}

MapController::~MapController() {
    if (instance == this) instance = nullptr;
}

MapController& MapController::Instance() {
    assert(instance);
    return *instance;
}

void MapController::OnStart() {
    StartBattle();
}

Routine MapController::StartBattle() {
    PlayerData::Instance().Init();
    DataManager::Instance().Init();
    GUIManager::Instance().Init();
    GameManager::Instance().GameInit();
    GameManager::Instance().MatchVideoBuff();
    try {
        MatchGameMode();
        InitMap();
    } catch (const std::exception& problem) {
        GiveUp("MapData/" + mapFile + ".txt: " + problem.what());
        co_return;
    }
    InitWaterWava();
    InitStartPoint();
    InitPortal();
    InitCameraMove();
    EventCenter::Broadcast("MapInitOver");
    isInit = true;
}

void MapController::GiveUp(const std::string& problem) {
    LogError(problem);
    GUIManager::Instance().ShowTipView(problem);
    GameLoader::Instance().LoadScenePrg(SceneName::Menu);
}

void MapController::MatchGameMode() {
    GameManager& game = GameManager::Instance();
    DataManager& tables = DataManager::Instance();
    if (game.mission == 1) game.mission = tables.GetRowDataList<Levels>().front().id;  // none was chosen
    missionData = tables.GetData<Levels>(game.mission);
    if (!missionData) throw std::runtime_error("there is no level " + std::to_string(game.mission));
    game.chapterTheme = missionData->Chapter;
    mapFile = missionData->MapFile;
    mapData = ReadMap(tables.GetMapData(mapFile));
}

void MapController::InitMap() {
    field = &GetObject().Add<Field>();
    field->Init(mapData);
    for (const auto& [index, route] : field->RouteInfos()) {
        if (index >= RouteInfo::DestroyableWalls) break;
        const std::string place = "route " + std::to_string(index + 1);
        if (route.StartingPoints.empty()) throw std::runtime_error(place + " has no start in \"field\"");
        if (route.FinishPoints.empty()) throw std::runtime_error(place + " has no portal in \"field\"");
    }
    if (!field->IsRouteExists(0) && !field->IsRouteExists(RouteInfo::LineFlow))
        throw std::runtime_error("there is no way for the enemies in \"route\"");
}

/// In the middle of nine portal cells; without these, small on the first finish.
void MapController::InitPortal() {
    Tile* home = nullptr;
    for (Tile* tile : field->Tiles()) {
        const bool isMiddle = std::ranges::all_of(tile->ConnectedTiles, [](const TileBase* next) {
            return next && next->tileType == TileType::Portal;
        });
        if (tile->tileType == TileType::Portal && isMiddle) home = tile;
    }
    const bool isWhole = home != nullptr;
    if (!home && !field->FinishPoints().empty()) home = field->FinishPoints().begin()->second.front();
    if (!home) return;  // the card dungeon has none
    Object& object = Instantiate("Portal_Player", &home->GetObject());
    if (!isWhole) object.SetLocalScale({0.4f, 0.4f});
    portalPlayer = object.Find<PortalPlayer>();
}

void MapController::InitCameraMove() {
    cameraMove = &FindMainCamera()->GetObject().Add<CameraMove>();
    cameraMove->Init(*field, [this] {
        if (isFinal) return;
        GetBattlePages().ShowBeginning();
        GameManager::Instance().MatchGuide();
    });
}

void MapController::InitWaterWava() {
    GetObject()
        .AddChild("Surroundings")
        .Add<Surroundings>()
        .Init(*field, GameManager::Instance().chapterTheme);
}

void MapController::InitStartPoint() {
    for (const auto& [character, tiles] : field->StartPoints()) {
        for (Tile* tile : tiles)
            tile->InitStartPointSpawnDirection();
    }
}
