#pragma once

#include "tools/editors/FileField.h"
#include "tools/editors/RowList.h"
#include "tools/map_editor/DrawController.h"
#include "tools/map_editor/MapEditorController.h"
#include "ui/pages/BaseWindow.h"

struct InputEvent;

/// The bars and lists of the map editor.
class MapEditorView final : public BaseWindow {
public:
    /// Fills every field and list, but for those that couldn't be read, and switches to the layer of cells.
    void Show(const MapDataStruct& map, Field& field);
    /// Reads what every edit needs: gold and chapter, points, and routes. Where a text isn't valid, tells the
    /// designer, leaves it in its field, and takes what `kept` has.
    void ReadInto(MapDataStruct& map, const MapDataStruct& kept);
    /// Lets `Show` fill everything again.
    void ForgetUnread() { hasUnreadBar = hasUnreadPoints = hasUnreadRoutes = false; }
    bool HasUnread() const { return hasUnreadBar || hasUnreadPoints || hasUnreadRoutes; }
    /// Reads the lists that otherwise wait until they are applied. Throws std::runtime_error when a text
    /// isn't valid.
    void ReadLists(MapDataStruct& map);
    /// Drops the rows that were added and not finished.
    void ForgetUnfinished();
    FileField& File() const { return GetObject().Get<FileField>("Path"); }

    void OnStart() override;
    void OnFrame() override;

private:
    void ConnectBar();
    void ConnectBrushes();
    void ConnectPanels();
    void OnSetSizeClick();
    void OnDrawToolsClick(DrawTool tool);
    void OnDrawTileClick(TileType type);
    void OnLayerSelect(EditorLayer layer);
    void EventCallBack(const InputEvent& current);
    void FocusNextField();
    void ShowPoints(Field& field);
    void ShowDecorations(const MapDataStruct& map);
    void ChangeMovingPlatform(MapDataStruct& map);
    void ChangeDecorations(MapDataStruct& map);
    void MarkChosen(std::string_view button);
    void EditOn(std::string_view button, MapEditorController::Change change);
    RowList& List(std::string_view panel);
    RowForm Bar();

    bool hasUnreadBar = false, hasUnreadPoints = false, hasUnreadRoutes = false;

    FIELDS(MapEditorView);
};
REGISTER_COMPONENT(MapEditorView);
