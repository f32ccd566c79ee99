#include "tools/map_editor/MapEditorView.h"

#include "battle/map/field/Field.h"
#include "engine/system/Input.h"
#include "engine/ui/TextField.h"
#include "tools/editors/ToolScene.h"
#include "tools/map_editor/MapPanels.h"

namespace {

const std::string_view PanelsPath = "ExList/Viewport/Content/";

struct Brush {
    TileType type;
    std::string_view button;
    Key key = Key::None;
};
constexpr Brush Brushes[] = {
    {TileType::Wall, "DrawTile/Wall", Key{'1'}},     {TileType::Floor, "DrawTile/Floor", Key{'2'}},
    {TileType::Lava, "DrawTile/Lava", Key{'3'}},     {TileType::Rail, "DrawTile/Rail", Key{'4'}},
    {TileType::Portal, "DrawTile/Portal", Key{'5'}}, {TileType::DestroyableWall, "DrawTile/DestroyableWall"},
    {TileType::LineFlowPoint, "DrawTile/LinePath"},  {TileType::ConnectPoint, "DrawTile/ConnectPoint"}};
constexpr std::array<std::string_view, 2> ToolButtons = {"DrawTools/Pen", "DrawTools/Box"};
constexpr std::array<std::string_view, 4> LayerButtons = {"Layers/Map", "Layers/Weight1", "Layers/Weight2",
                                                          "Layers/Weight3"};

constexpr std::pair<std::string_view, void (*)(MapDataStruct&)> ShapeButtons[] = {
    {"RowColChange/AddTopRow", MapEdits::AddTopRow},
    {"RowColChange/DelTopRow", MapEdits::DelTopRow},
    {"RowColChange/AddDownRow", MapEdits::AddDownRow},
    {"RowColChange/DelDownRow", MapEdits::DelDownRow},
    {"RowColChange/AddLeftCol", MapEdits::AddLeftCol},
    {"RowColChange/DelLeftCol", MapEdits::DelLeftCol},
    {"RowColChange/AddRightCol", MapEdits::AddRightCol},
    {"RowColChange/DelRightCol", MapEdits::DelRightCol},
    {"RotateBtn1", MapEdits::Rotate}};

constexpr std::string_view Panels[] = {"MovingPanel",   "HeavyPanel",       "RailwayStationPanel",
                                       "WeightPanel",   "PreTrapPanel",     "SpawnPanel",
                                       "EndPointPanel", "DecorationsPanel", "Decorations2Panel"};

template <class Record>
std::vector<Record> OrEmpty(const MapList<Record>& list) {
    return list.value_or(std::vector<Record>{});
}

std::vector<MapPoint> CellsOf(const std::vector<Tile*>& tiles, std::size_t least) {
    std::vector<MapPoint> cells;
    for (const Tile* tile : tiles)
        cells.push_back({tile->Row(), tile->Col()});
    cells.resize(std::max(cells.size(), least));
    return cells;
}

}  // namespace

void MapEditorView::OnStart() {
    ConnectBar();
    ConnectBrushes();
    ConnectPanels();
}

void MapEditorView::ConnectBar() {
    Object& page = GetObject();
    MapEditorController& editor = *MapEditorController::Instance;
    page.Get<Button>("LoadBtn").onClick.Listen(editor, &MapEditorController::LoadMap);
    page.Get<Button>("SaveBtn").onClick.Listen(editor, &MapEditorController::SaveMap);
    page.Get<Button>("UndoBtn").onClick.Listen(editor, &MapEditorController::Undo);
    page.Get<Button>("SetSizeBtn").onClick.Listen(*this, &MapEditorView::OnSetSizeClick);
    page.Get<TextField>("Chapter").onSubmit.Listen(editor, [&editor](const std::string&) { editor.Edit(); });
    for (const auto& [button, change] : ShapeButtons)
        EditOn(button, change);
}

void MapEditorView::ConnectBrushes() {
    const auto clickOn = [this](std::string_view path) -> CallBack<>& {
        return GetObject().Get<Button>(path).onClick;
    };
    for (std::size_t i = 0; i < ToolButtons.size(); ++i)
        clickOn(ToolButtons[i]).Listen(*this, &MapEditorView::OnDrawToolsClick, static_cast<DrawTool>(i));
    for (const Brush& brush : Brushes)
        clickOn(brush.button).Listen(*this, &MapEditorView::OnDrawTileClick, brush.type);
    for (std::size_t i = 0; i < LayerButtons.size(); ++i)
        clickOn(LayerButtons[i]).Listen(*this, &MapEditorView::OnLayerSelect, static_cast<EditorLayer>(i));
}

void MapEditorView::ConnectPanels() {
    const auto submit = [this](std::string_view panel, MapEditorController::Change change) {
        EditOn(std::string(PanelsPath).append(panel).append("/Bottom/SubmitBtn"), std::move(change));
    };
    const auto submitList = [&](std::string_view panel, auto list, const auto& kind) {
        submit(panel, [this, panel, list, &kind](MapDataStruct& map) { map.*list = List(panel).Read(kind); });
    };
    submit("MovingPanel", [this](MapDataStruct& map) { ChangeMovingPlatform(map); });
    submitList("HeavyPanel", &MapDataStruct::HeavyPlatformDatas, MapPanels::HeavyPlatformEdit);
    submitList("RailwayStationPanel", &MapDataStruct::Rails, MapPanels::RailwayStationEdit);
    submitList("PreTrapPanel", &MapDataStruct::PrebuiltTrapDatas, MapPanels::PreTrapEdit);
    for (const char* panel : {"WeightPanel", "SpawnPanel", "EndPointPanel"})
        submit(panel, {});  // every edit reads these lists anyway
    for (const char* panel : {"DecorationsPanel", "Decorations2Panel"})
        submit(panel, [this](MapDataStruct& map) { ChangeDecorations(map); });
}

void MapEditorView::EditOn(std::string_view button, MapEditorController::Change change) {
    GetObject().Get<Button>(button).onClick.Listen(
        *this, [change = std::move(change)] { MapEditorController::Instance->Edit(change); });
}

void MapEditorView::Show(const MapDataStruct& map, Field& field) {
    Object& page = GetObject();
    page.Get<TextField>("Row").SetText(std::to_string(field.Height()));
    page.Get<TextField>("Col").SetText(std::to_string(field.Width()));
    if (!hasUnreadBar) {
        page.Get<TextField>("Gold").SetText(std::to_string(map.StartGold));
        page.Get<TextField>("Chapter").SetText(map.Chapter.value_or(""));
    }
    List("MovingPanel").Fill(OrEmpty(map.MovingPlatformDatas), MapPanels::MovingPlatformEdit);
    List("HeavyPanel").Fill(OrEmpty(map.HeavyPlatformDatas), MapPanels::HeavyPlatformEdit);
    List("RailwayStationPanel").Fill(OrEmpty(map.Rails), MapPanels::RailwayStationEdit);
    if (!hasUnreadRoutes) List("WeightPanel").Fill(MapEdits::RoutesOf(map), MapPanels::WeightEdit);
    List("PreTrapPanel").Fill(OrEmpty(map.PrebuiltTrapDatas), MapPanels::PreTrapEdit);
    if (!hasUnreadPoints) ShowPoints(field);
    ShowDecorations(map);
    OnLayerSelect(EditorLayer::Map);
}

void MapEditorView::ShowPoints(Field& field) {
    std::vector<SpawnConfig> starts;
    for (const auto& [code, tiles] : field.StartPoints()) {
        const std::vector<MapPoint> cells = CellsOf(tiles, 3);
        starts.push_back({{code}, cells[0], cells[1], cells[2], {cells.begin() + 3, cells.end()}});
    }
    List("SpawnPanel").Fill(starts, MapPanels::StartPointEdit);

    std::vector<EndPointConfig> ends;
    for (const auto& [code, tiles] : field.FinishPoints()) {
        const std::vector<MapPoint> cells = CellsOf(tiles, 1);
        // Is inserted in front, so that the last code comes first.
        ends.insert(ends.begin(), {{code}, cells[0], {cells.begin() + 1, cells.end()}});
    }
    List("EndPointPanel").Fill(ends, MapPanels::EndPointEdit);
}

void MapEditorView::ShowDecorations(const MapDataStruct& map) {
    std::vector<DecorationData> plain, events;
    for (const DecorationData& decoration : OrEmpty(map.Decorations))
        (MapPanels::IsEventDecoration(decoration) ? events : plain).push_back(decoration);
    List("DecorationsPanel").Fill(plain, MapPanels::DecorationsEdit);
    List("Decorations2Panel").Fill(events, MapPanels::Decorations2Edit);
}

/// Reads the list of moving platforms. A trap refers to its platform by position in that list, so its number
/// is corrected when platforms are deleted. Traps on a deleted platform are deleted too.
void MapEditorView::ChangeMovingPlatform(MapDataStruct& map) {
    const RowList& list = List("MovingPanel");
    const auto platformsBefore = std::ssize(OrEmpty(map.MovingPlatformDatas));
    map.MovingPlatformDatas = list.Read(MapPanels::MovingPlatformEdit);
    if (!map.PrebuiltTrapDatas) return;
    std::vector<PrebuiltTrapData> kept;
    for (PrebuiltTrapData trap : *map.PrebuiltTrapDatas) {
        if (trap.FieldIndex >= 1 && trap.FieldIndex <= platformsBefore) {
            const auto place = list.PlaceOf(static_cast<std::size_t>(trap.FieldIndex - 1));
            if (!place) continue;
            trap.FieldIndex = static_cast<int>(*place) + 1;
        }
        kept.push_back(trap);
    }
    map.PrebuiltTrapDatas = std::move(kept);
}

/// Reads the lists of decorations. Those that were placed with the mouse since the lists were filled are at
/// the end of the record and are kept.
void MapEditorView::ChangeDecorations(MapDataStruct& map) {
    const Field* field = MapEditorController::Instance->GetField();
    if (!field) return;
    std::vector<DecorationData> decorations = List("DecorationsPanel").Read(MapPanels::DecorationsEdit);
    const std::vector<DecorationData> before = OrEmpty(map.Decorations);
    decorations.insert(decorations.end(), before.begin() + std::ssize(OrEmpty(field->MapData().Decorations)),
                       before.end());
    for (const DecorationData& event : List("Decorations2Panel").Read(MapPanels::Decorations2Edit))
        decorations.push_back(event);
    map.Decorations = std::move(decorations);
}

void MapEditorView::ReadInto(MapDataStruct& map, const MapDataStruct& kept) {
    const auto read = [&map](auto step) {
        return ToolScene::Try([&] {
            MapDataStruct changed = map;
            step(changed);
            if (changed.Field) CheckMap(changed);
            map = std::move(changed);
        });
    };
    for (const std::string_view panel : Panels)
        List(panel).BeginReading();
    map.Routes.emplace();  // they may name gates that are read only now
    hasUnreadPoints = !read([&](MapDataStruct& changed) {
        MapEdits::WritePoints(changed, List("SpawnPanel").Read(MapPanels::StartPointEdit),
                              List("EndPointPanel").Read(MapPanels::EndPointEdit));
        MapEdits::CloseLeftGates(changed, kept);
    });
    if (hasUnreadPoints) MapEdits::KeepPoints(map, kept);
    hasUnreadRoutes = !read([this](MapDataStruct& changed) {
        MapEdits::WriteRoutes(changed, List("WeightPanel").Read(MapPanels::WeightEdit));
    });
    if (hasUnreadRoutes) map.Routes = kept.Routes;
    hasUnreadBar = !read([this](MapDataStruct& changed) {
        std::string chapter;
        Bar().Field("Gold", changed.StartGold);
        Bar().Field("Chapter", chapter);
        changed.Chapter = chapter;
    });
}

void MapEditorView::ReadLists(MapDataStruct& map) {
    map.HeavyPlatformDatas = List("HeavyPanel").Read(MapPanels::HeavyPlatformEdit);
    map.Rails = List("RailwayStationPanel").Read(MapPanels::RailwayStationEdit);
    map.PrebuiltTrapDatas = List("PreTrapPanel").Read(MapPanels::PreTrapEdit);
    ChangeMovingPlatform(map);  // the traps follow their platforms
    ChangeDecorations(map);
}

void MapEditorView::ForgetUnfinished() {
    for (const std::string_view panel : Panels)
        List(panel).ForgetUnfinished();
}

void MapEditorView::OnSetSizeClick() {
    MapEditorController::Instance->Edit([this](MapDataStruct& map) {
        int rows = 0, columns = 0;
        Bar().Field("Row", rows);
        Bar().Field("Col", columns);
        MapEdits::ResetSize(map, rows, columns);
    });
}

void MapEditorView::OnDrawToolsClick(DrawTool tool) {
    MapEditorController::Instance->Draw->drawTool = tool;
    MarkChosen(ToolButtons[static_cast<std::size_t>(tool)]);
}

void MapEditorView::OnDrawTileClick(TileType type) {
    MapEditorController::Instance->Draw->drawTileType = type;
    MarkChosen(std::ranges::find(Brushes, type, &Brush::type)->button);
}

void MapEditorView::OnLayerSelect(EditorLayer layer) {
    MapEditorController::Instance->SwitchWeightLayer(layer);
    MarkChosen(LayerButtons[static_cast<std::size_t>(layer)]);
}

void MapEditorView::MarkChosen(std::string_view button) {
    Object& chosen = GetObject().GetChild(button);
    chosen.Parent()->GetChild("Select").SetPosition(chosen.Position());
}

void MapEditorView::OnFrame() {
    for (const InputEvent& event : Input::Events()) {
        if (event.kind == InputKind::KeyDown) EventCallBack(event);
    }
}

/// Handles the editor's keys. While the designer writes, only those with Control work.
void MapEditorView::EventCallBack(const InputEvent& current) {
    MapEditorController& editor = *MapEditorController::Instance;
    if (current.control && !current.shift && !current.alt && !current.otherModifier) {
        if (current.key == Key{'s'}) editor.SaveMap();
        if (current.key == Key{'z'}) editor.Undo();
    }
    if (current.key == Key::Tab) return FocusNextField();
    if (editor.IsDrawDecoration || current.key == Key::None || TextField::Focused()) return;
    if (current.key == Key::Space)
        OnDrawToolsClick(editor.Draw->drawTool == DrawTool::Pen ? DrawTool::Box : DrawTool::Pen);
    for (const Brush& brush : Brushes) {
        if (brush.key == current.key) OnDrawTileClick(brush.type);
    }
}

void MapEditorView::FocusNextField() {
    auto fields = GetObject().FindAllInChildren<TextField>();
    std::erase_if(fields, [](const TextField* field) { return !field->IsActive(); });
    if (fields.empty()) return;
    auto next = std::ranges::find(fields, TextField::Focused());
    if (next == fields.end() || ++next == fields.end()) next = fields.begin();
    (*next)->Focus();
}

RowList& MapEditorView::List(std::string_view panel) {
    return GetObject().Get<RowList>(std::string(PanelsPath).append(panel));
}

RowForm MapEditorView::Bar() {
    return {GetObject(), RowForm::Way::Read, RowForm::Empty::IsNonsense};
}
