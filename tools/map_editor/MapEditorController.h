#pragma once

#include <functional>
#include <vector>

#include "battle/map/format/MapDataStruct.h"
#include "engine/base/Registration.h"

class DrawController;
class Field;
class MapEditorCamera;
class MapEditorView;
class MapMarks;
class Tile;

enum class EditorLayer { Map, Weight1, Weight2, Weight3 };

/// The root of the map editor. It shows a map on the battle's own grid, and turns every edit into a new
/// record: the last nine can be gone back to, and the newest outlasts the program. An edit that makes no
/// sense is logged and changes nothing.
class MapEditorController final : public Component {
public:
    using Change = std::function<void(MapDataStruct&)>;
    static constexpr auto BackupKey = "MapEditorBackup";
    static inline Ref<MapEditorController> Instance;

    /// Takes in what was painted, placed and typed of points and routes, makes the change, and builds the
    /// grid anew.
    void Edit(const Change& change = {});
    /// The same after a change of the grid itself, which stays as it is.
    void KeepPainting();
    /// Shows another map in place of this one.
    void Open(const std::string& text);
    /// The same for the text of a file, whose path the editor shows from now on.
    void OnOpenFile(const std::string& path, const std::string& text);
    void Undo();
    /// There are no file dialogs here: saving only brings the record up to date.
    void SaveMap();

    /// None beside the map, or without one.
    Tile* ClickTile(Vec2 world) const;
    Field* GetField() const { return mapData.Field ? field : nullptr; }
    const MapDataStruct& MapData() const { return mapData; }
    const std::vector<std::string>& History() const { return history; }

    void MatchLineFlowPoint(const Tile& tile);
    void MatchConnectPoint(const Tile& tile);
    /// It is part of the record from the next edit on; until then `standIn` shows it.
    void PlaceDecoration(const DecorationData& decoration, Object& standIn);
    void SwitchWeightLayer(EditorLayer layer);
    void ShowTarget(Vec2 world);

    void OnCreate() override { Instance = this; }
    void OnStart() override;

    Ref<MapEditorView> view;
    Ref<DrawController> Draw;
    EditorLayer editorLayer = EditorLayer::Map;
    bool IsDrawDecoration = false;

private:
    MapDataStruct ReGetMapData() const;
    void InitField(MapDataStruct map);
    void ShowMarks();
    void AddHistory();

    Field* field = nullptr;
    MapEditorCamera* camera = nullptr;
    MapDataStruct mapData;
    std::vector<std::string> history;  // oldest first
    std::vector<MapPoint> lineFlowPoints;
    std::vector<MapPoint> connectPoints;
    std::vector<DecorationData> placedDecorations;

    Ref<Object> Decoration;
    Ref<Object> TargetDecoration;
    Ref<MapMarks> marks;

    FIELDS(MapEditorController, view, Draw, Decoration, TargetDecoration, marks);
};
REGISTER_COMPONENT(MapEditorController);
