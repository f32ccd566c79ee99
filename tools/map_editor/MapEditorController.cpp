#include "tools/map_editor/MapEditorController.h"

#include <algorithm>

#include "battle/map/field/Field.h"
#include "battle/map/field/WayCheck.h"
#include "battle/map/format/FormatMapData.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "engine/draw/Camera.h"
#include "tools/editors/JsonLines.h"
#include "tools/editors/ToolScene.h"
#include "tools/map_editor/MapEditorCamera.h"
#include "tools/map_editor/MapEditorView.h"
#include "tools/map_editor/MapMarks.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr std::size_t MostRecords = 9;

int ThemeOf(const MapText& chapter) {
    constexpr int FirstChapter = 101;
    return FirstChapter + (chapter == "C2" ? 1 : chapter == "C3" ? 2 : 0);
}

void TogglePoint(std::vector<MapPoint>& points, const Tile& tile) {
    const MapPoint point{tile.Row(), tile.Col()};
    if (std::erase(points, point) == 0) points.push_back(point);
}

std::vector<MapPoint> PointsOn(const Field& field, const MapList<MapPoint>& list) {
    std::vector<MapPoint> points = list.value_or(std::vector<MapPoint>{});
    std::erase_if(points, [&field](const MapPoint& point) { return !field.GetTile(point[0], point[1]); });
    return points;
}

MapList<MapPoint> ListOrNone(const std::vector<MapPoint>& points) {
    return points.empty() ? std::nullopt : std::optional(points);
}

}  // namespace

void MapEditorController::OnStart() {
    GameManager::Instance().SetGameState(GameStateStruct::MapEdit);
    field = &GetObject().AddChild("Field").Add<Field>();
    camera = &FindMainCamera()->GetObject().Add<MapEditorCamera>();
    if (!kept.Open()) return GUIManager::Instance().ShowTipViewByI2("Editor_NotKept");
    if (const std::string path = kept.Get(KeptMap::PathKey); !path.empty())
        view->File().SetKnown(path, kept.Get(KeptMap::FileTextKey));
    if (const std::string backup = kept.Get(KeptMap::BackupKey); !backup.empty()) Open(backup);
}

void MapEditorController::Edit(const Change& change) {
    ToolScene::Try([&] {
        MapDataStruct map = ReGetMapData();
        if (change) change(map);
        if (!map.Field) return;  // a new map begins when its size is set
        InitField(std::move(map));
        AddHistory();
    });
}

void MapEditorController::KeepPainting() {
    ShowMarks();
    ToolScene::Try([this] {
        MapDataStruct map = ReGetMapData();
        CheckMap(map);
        mapData = std::move(map);
        AddHistory();
    });
}

bool MapEditorController::Open(const std::string& text) {
    return ToolScene::Try([&] {
        const MapDataStruct map = ReadMap(text);
        view->ForgetUnread();
        view->ForgetUnfinished();
        InitField(map);
        AddHistory();
    });
}

bool MapEditorController::OnOpenFile(const std::string& path, const std::string& text) {
    const bool isOpen = Open(text);
    if (!isOpen) return false;
    KeepFile(path, text);
    openedAt = history.size() - 1;
    return true;
}

void MapEditorController::KeepFile(const std::string& path, const std::string& text) {
    kept.Set(KeptMap::PathKey, path);
    kept.Set(KeptMap::FileTextKey, text);
}

void MapEditorController::LoadMap() {
    ToolScene::Try(
        [this] { view->File().OpenProject(std::bind_front(&MapEditorController::OnOpenFile, this)); });
}

void MapEditorController::Undo() {
    if (history.size() <= 1) return;
    ToolScene::Try([this] {
        view->ForgetUnread();
        InitField(ReadMap(history[history.size() - 2]));
        history.pop_back();
        if (history.size() <= openedAt) {
            // What is shown now isn't what the file holds, so saving has to ask.
            view->File().ForgetKnown();
            kept.Set(KeptMap::FileTextKey, "");
        }
        kept.Set(KeptMap::BackupKey, history.back());
    });
}

void MapEditorController::SaveMap() {
    if (!GetField()) return GUIManager::Instance().ShowTipViewByI2("Editor_NoMap");
    ToolScene::Try([this] {
        MapDataStruct map = ReGetMapData();
        view->ReadLists(map);
        if (view->HasUnread()) return;  // what is wrong has been told
        const bool isChanged = map != mapData;
        InitField(std::move(map));  // also finds what doesn't fit any more
        if (isChanged) AddHistory();
        const std::string text = JsonLines::Write(WriteMap(mapData), JsonLines::Style::Compact);
        const std::string path = view->File().SaveProject(text);
        if (path.empty()) return;
        KeepFile(path, text);
        if (history.size() <= openedAt) openedAt = 0;
        if (const std::string faults = FindFaults(); !faults.empty()) ToolScene::Tell(faults);
    });
}

/// Returns a line for each.
std::string MapEditorController::FindFaults() const {
    std::string faults;
    const auto add = [&faults](const std::string& fault) { faults += (faults.empty() ? "" : "\n") + fault; };
    std::ranges::for_each(field->Faults(), add);
    const bool isPiece =
        mapData.ConnectPoint && mapData.Routes->empty();  // the map that it joins has the ways
    try {
        if (!isPiece) CheckWays(*field);
    } catch (const std::exception& problem) {
        add(problem.what());
    }
    return faults;
}

MapDataStruct MapEditorController::ReGetMapData() const {
    MapDataStruct map = GetField() ? FormatMapData::GetMapData(*field) : MapDataStruct{};
    if (!placedDecorations.empty() && !map.Decorations) map.Decorations.emplace();
    for (const DecorationData& decoration : placedDecorations)
        map.Decorations->push_back(decoration);
    map.LineFlowPoint = ListOrNone(lineFlowPoints);
    map.ConnectPoint = ListOrNone(connectPoints);
    view->ReadInto(map, mapData);
    return map;
}

void MapEditorController::InitField(MapDataStruct map) {
    if (!map.Routes) map.Routes.emplace();  // pieces of maps have no routes
    CheckMap(map);
    const bool isFirst = !GetField();
    GameManager::Instance().chapterTheme = ThemeOf(map.Chapter);
    try {
        field->Init(map);
    } catch (const std::exception&) {
        if (!isFirst) field->Init(mapData);
        throw;
    }
    const bool isResized = isFirst || map.Field->size() != mapData.Field->size() ||
                           map.Field->front().size() != mapData.Field->front().size();
    mapData = std::move(map);
    lineFlowPoints = PointsOn(*field, mapData.LineFlowPoint);
    connectPoints = PointsOn(*field, mapData.ConnectPoint);
    placedDecorations.clear();
    Tools::DestroyAllChildren(*Decoration);
    TargetDecoration->SetActive(false);
    if (isResized) camera->Frame(*field);
    view->Show(mapData, *field);
}

void MapEditorController::AddHistory() {
    history.push_back(WriteMap(mapData));
    if (history.size() > MostRecords) {
        history.erase(history.begin());
        if (openedAt > 0) --openedAt;
    }
    kept.Set(KeptMap::BackupKey, history.back());
}

Tile* MapEditorController::ClickTile(Vec2 world) const {
    return GetField() ? field->GetTile(world.x, world.y) : nullptr;
}

void MapEditorController::MatchLineFlowPoint(const Tile& tile) {
    TogglePoint(lineFlowPoints, tile);
    ShowMarks();
}

void MapEditorController::MatchConnectPoint(const Tile& tile) {
    TogglePoint(connectPoints, tile);
    ShowMarks();
}

void MapEditorController::PlaceDecoration(const DecorationData& decoration, Object& standIn) {
    placedDecorations.push_back(decoration);
    standIn.SetParent(Decoration.Get());
    KeepPainting();  // so that each thing is a step of its own for `Undo`
}

void MapEditorController::SwitchWeightLayer(EditorLayer layer) {
    editorLayer = layer;
    ShowMarks();
}

void MapEditorController::ShowMarks() {
    if (GetField()) marks->Show(*field, lineFlowPoints, connectPoints, static_cast<int>(editorLayer));
}

void MapEditorController::ShowTarget(Vec2 world) {
    TargetDecoration->SetActive(true);
    TargetDecoration->SetPosition(world);
    camera->Target(world);
}
