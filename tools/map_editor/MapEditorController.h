#pragma once

#include <functional>
#include <vector>

#include "battle/map/format/MapDataStruct.h"
#include "engine/base/Registration.h"
#include "tools/map_editor/KeptMap.h"

class DrawController;
class Field;
class MapEditorCamera;
class MapEditorView;
class MapMarks;
class Tile;

enum class EditorLayer { Map, Weight1, Weight2, Weight3 };

/// The root of the map editor. It shows the map on the battle's own grid. Every edit makes a new record;
/// `Undo` can go back through the last nine, and the newest is still there after a restart. An edit that
/// isn't valid is told and changes nothing; a text that can't be read stays in its field, and the rest is
/// kept.
class MapEditorController final : public Component {
public:
    using Change = std::function<void(MapDataStruct&)>;
    static inline Ref<MapEditorController> Instance;

    /// Reads what was painted, placed and typed, makes the change, and builds the grid again.
    void Edit(const Change& change = {});
    /// Reads the same after painting, but keeps the grid as it is.
    void KeepPainting();
    /// Opens the map in this text instead of the current one. Returns false when it holds no map.
    bool Open(const std::string& text);
    /// Opens the map in a file's text, and remembers the file's path.
    bool OnOpenFile(const std::string& path, const std::string& text);
    void Undo();
    /// Opens the file that the view names.
    void LoadMap();
    /// Reads everything that was typed, also what wasn't applied, and writes the file that the view names.
    /// Then tells what would be missing in a battle on this map, or would keep it from beginning.
    void SaveMap();

    /// Gives null outside of the map, and when there is no map.
    Tile* ClickTile(Vec2 world) const;
    Field* GetField() const { return mapData.Field ? field : nullptr; }
    const MapDataStruct& MapData() const { return mapData; }
    const std::vector<std::string>& History() const { return history; }

    void MatchLineFlowPoint(const Tile& tile);
    void MatchConnectPoint(const Tile& tile);
    /// Adds a thing to the map. `standIn` shows it until the next edit builds the grid again.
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
    void KeepFile(const std::string& path, const std::string& text);
    std::string FindFaults() const;

    Field* field = nullptr;
    MapEditorCamera* camera = nullptr;
    MapDataStruct mapData;
    KeptMap kept;
    std::vector<std::string> history;  // oldest first
    std::size_t openedAt = 0;          // earlier records belong to another file than the known one
    std::vector<MapPoint> lineFlowPoints;
    std::vector<MapPoint> connectPoints;
    std::vector<DecorationData> placedDecorations;

    Ref<Object> Decoration;
    Ref<Object> TargetDecoration;
    Ref<MapMarks> marks;

    FIELDS(MapEditorController, view, Draw, Decoration, TargetDecoration, marks);
};
REGISTER_COMPONENT(MapEditorController);
