#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/format/FormatMapData.h"
#include "battle/map/moving/Tunnel.h"
#include "data/save/PlayerData.h"
#include "engine/assets/Assets.h"
#include "engine/system/Preferences.h"
#include "engine/system/PreferencesFile.h"
#include "engine/ui/TextField.h"
#include "services/platform/Platform.h"
#include "tests/ExpectedErrors.h"
#include "tests/tools/editors/Desk.h"
#include "tools/editors/FileControllerUtls.h"
#include "tools/editors/RowList.h"
#include "tools/map_editor/MapEditorController.h"
#include "tools/map_editor/MapEdits.h"

namespace {

using Lines = std::vector<std::string>;

/// The folder in which the editor keeps its map.
struct KeptFolder {
    KeptFolder() {
        Platform::folder = testing::TempDir() + "map_editor_" + std::to_string(getpid());
        std::filesystem::remove_all(Platform::folder);
    }
    ~KeptFolder() {
        std::filesystem::remove_all(Platform::folder);
        Platform::folder.clear();
    }
};

struct MapDesk : KeptFolder, Desk {
    MapDesk() : Desk("MapEditor") {}

    MapEditorController& Editor() const { return *MapEditorController::Instance; }
    const MapDataStruct& Map() const { return Editor().MapData(); }
    void SetSize(const std::string& rows, const std::string& columns) {
        Type("MapEditorView/Row", rows);
        Type("MapEditorView/Col", columns);
        Click("SetSizeBtn");
    }
    void Push(const std::string& button) { Node(button).Find<Button>()->onClick(); }
    /// Adds a row at the end of the panel, fills it and submits the panel.
    void AddRow(const std::string& panel, const std::vector<std::pair<std::string, std::string>>& texts) {
        RowList& list = *Node(panel).Find<RowList>();
        list.Add();
        for (const auto& [field, text] : texts)
            list.ShownRows().back()->Get<TextField>(field).SetText(text);
        Push(panel + "/SubmitBtn");
    }
    void Stroke(const std::vector<MapPoint>& cells) {
        std::vector<Vec2> places;
        for (const auto [row, col] : cells)
            places.push_back(Field::GetTilePosition(row, col));
        Drag(places);
    }
};

/// Replaces missing lists by empty ones and sorts plain decorations before the others, as the panels do.
MapDataStruct Normalised(MapDataStruct map) {
    const auto fill = [](auto&... lists) {
        ((lists = lists.value_or(typename std::decay_t<decltype(lists)>::value_type{})), ...);
    };
    fill(map.Routes, map.Decorations, map.Rails, map.Weights, map.PrebuiltTrapDatas, map.MovingPlatformDatas,
         map.HeavyPlatformDatas, map.LineFlowPoint, map.ConnectPoint);
    std::ranges::stable_sort(*map.Decorations, {}, &DecorationData::Type);
    return map;
}

constexpr auto CrowdedMap = R"({"title": "all", "route": [["A", "1", "9"]],
    "field": ["1AAAA1M", "0000000", "0{00#00", "6666000", "0000009"],
    "weights": {"1": ["1AAAA1M", "0!00000", "0{00#00", "6666000", "0000009"]},
    "decorations": [{"name": "deco_tree", "row": 1, "col": 5, "offsetX": 0.2},
                    {"type": "Tomb", "row": 3, "col": 5, "eventId": 9503},
                    {"type": "Boulder", "row": 3, "col": 2, "rotation_dir": 1}],
    "rails": [{"type": 1, "startRow": 1, "startCol": 0, "startDirection": 0, "endRow": 1, "endCol": 3, "duration": 5}],
    "prebuiltTraps": [{"row": 4, "col": 0, "type": 0}, {"row": 0, "col": 1, "fieldIndex": 1, "type": 0}],
    "movingPlatforms": [{"row": 0, "col": 1, "routeH": [1], "routeV": [0], "moveSpeed": 0.1, "terrain": ["01"]}],
    "heavyPlatforms": [{"row": 2, "col": 5, "upTime": 2, "downTime": 2, "terrain": ["0", "0"]}],
    "connectPoint": [[0, 0]], "lineFlowPoint": [[3, 0], [3, 3]]})";

}  // namespace

TEST(MapEditor, DamagesNothingThatWasNotEdited) {
    MapDesk desk;
    std::vector<std::string> texts = {CrowdedMap};
    for (const char* folder : {"MapData", "MapCell"}) {
        for (const std::string& address : ListAssets(folder))
            texts.push_back(LoadText(address));
    }
    for (const std::string& text : texts) {
        const MapDataStruct before = Normalised(ReadMap(text));
        desk.Editor().Open(text);
        for (const char* panel :
             {"MovingPanel", "HeavyPanel", "RailwayStationPanel", "PreTrapPanel", "DecorationsPanel"})
            desk.Push(std::string(panel) + "/SubmitBtn");
        ASSERT_EQ(WriteMap(Normalised(desk.Map())), WriteMap(before));

        MapDataStruct turned = before;
        for (int turn = 0; turn < 4; ++turn)
            MapEdits::Rotate(turned);
        ASSERT_EQ(WriteMap(turned), WriteMap(before));
        desk.RunFrames(1);
    }
}

TEST(MapEditor, EverythingMovesWithItsCells) {
    MapDataStruct map = ReadMap(CrowdedMap);
    MapEdits::Rotate(map);
    EXPECT_EQ(*map.Field, (Lines{"06001", "06M0A", "0600A", "0600A", "00#0A", "00001", "9000}"}));
    EXPECT_EQ((*map.Weights->Find(1))[1], "06{!A");
    const MovingPlatformData& platform = map.MovingPlatformDatas->front();
    EXPECT_EQ(std::tie(platform.Row, platform.Col, platform.RouteV[0], platform.Terrain),
              std::tuple(4, 0, -1, Lines{"0", "1"}));
    const HeavyPlatformData& heavy = map.HeavyPlatformDatas->front();
    EXPECT_EQ(std::tie(heavy.Row, heavy.Col, heavy.Terrain), std::tuple(0, 2, Lines{"00"}));
    const DecorationData& tomb = map.Decorations->at(1);
    EXPECT_EQ(std::tie(tomb.Row, tomb.Col), std::tuple(1, 2)) << "it covers the cells to the right and below";
    const PrebuiltTrapData& rider = map.PrebuiltTrapDatas->back();
    EXPECT_EQ(std::tie(rider.Row, rider.Col, rider.Direction), std::tuple(0, 0, Direction::Left));

    MapEdits::AddDownRow(map);
    MapEdits::AddLeftCol(map);
    CheckMap(map);
    EXPECT_EQ((*map.Weights->Find(1))[1], "206{!A");
    EXPECT_EQ(std::tie(heavy.Row, heavy.Col, rider.Row, map.ConnectPoint->front()),
              std::tuple(1, 3, 0, MapPoint{7, 1}));

    const DecorationData placed = FormatMapData::DecorationAt({12.95f, 7.8f});
    EXPECT_EQ(std::tie(placed.Row, placed.Col, placed.OffsetX, placed.OffsetY),
              std::tuple(6, 10, 0.35f, 0.0f));
}

TEST(MapEditor, DrawsByMouseAndKeysAndGoesBackEightTimes) {
    MapDesk desk;
    desk.SetSize("2", "3");
    EXPECT_EQ(*desk.Map().Field, Lines(4, "2222"));

    desk.Stroke({{3, 0}, {3, 1}, {3, 0}, {3, 3}});
    desk.Press(Key::Space);
    desk.Press(Key{'2'});
    desk.Stroke({{2, 3}, {0, 1}});
    desk.Click("SpawnPanel/AddBtn");
    desk.Type("SpawnPanel/Row1", "3");
    desk.Type("SpawnPanel/Col1", "3");
    desk.Click("SpawnPanel/SubmitBtn");
    desk.Click("Layers/Weight2");
    desk.Stroke({{1, 1}, {1, 2}});
    desk.Click("leaf");
    desk.Stroke({{0, 2}});
    desk.Click("RefreshBtn");
    EXPECT_EQ(*desk.Map().Field, (Lines{"111A", "2000", "2000", "2000"}));
    EXPECT_EQ((*desk.Map().Weights->Find(1))[2], "20!0");
    EXPECT_EQ(desk.Map().Decorations->at(0).Name, "deco_leaf");

    for (int edit = 0; edit < 10; ++edit)
        desk.Click("AddTopRow");
    EXPECT_EQ(desk.Editor().History().size(), 9u);
    for (int undo = 0; undo < 10; ++undo)
        desk.Press(Key{'z'}, true);
    EXPECT_EQ(desk.Map().Field->size(), 6u);

    const MapDataStruct left = desk.Map();
    PlayerData::Instance().SaveNow();
    desk.Open("MapEditor");
    EXPECT_EQ(desk.Map(), left);
    EXPECT_FALSE(Preferences::Has("PLAYER_DATA"));
}

TEST(MapEditor, AnUnfinishedRowStaysAndKeepsNothingElseFromBeingRecorded) {
    MapDesk desk;
    desk.Editor().Open(R"({"field": ["1A111", "00000", "00000", "00009"], "route": [["A", "9"]]})");
    RowList& routes = *desk.Node("WeightPanel").Find<RowList>();
    routes.Add();
    RowList& platforms = *desk.Node("MovingPanel").Find<RowList>();
    platforms.Add();
    ExpectedErrors::Expect("图层 需要整数");
    desk.Stroke({{2, 0}, {2, 4}});
    desk.Click("leaf");
    desk.Stroke({{1, 2}});
    desk.Click("leaf");
    desk.Click("AddDownRow");
    EXPECT_EQ(*desk.Map().Field, (Lines{"1A111", "11111", "00000", "00009", "22222"}));
    EXPECT_EQ(desk.Map().Decorations->size(), 1u);
    EXPECT_EQ(std::pair(routes.ShownCount(), platforms.ShownCount()),
              std::pair(std::size_t{2}, std::size_t{1}));

    desk.Press(Key{'z'}, true);
    desk.Press(Key{'z'}, true);
    EXPECT_EQ(desk.Map().Field->at(1), "11111") << "the stroke before the leaf is a step of its own";
    EXPECT_TRUE(!desk.Map().Decorations || desk.Map().Decorations->empty());
}

TEST(MapEditor, AMovedGateLeavesNoHoleInTheOuterWall) {
    MapDesk desk;
    desk.Editor().Open(R"({"field": ["1A111", "00000", "00000", "00009"]})");
    desk.Type("SpawnPanel/Col1", "3");
    desk.Push("SpawnPanel/SubmitBtn");
    EXPECT_EQ(desk.Map().Field->front(), "111A1");
}

TEST(MapEditor, ATurnedRailStillOpensOntoItsTrack) {
    MapDesk desk;
    desk.Editor().Open(CrowdedMap);
    for (int turn = 0; turn < 4; ++turn) {
        desk.Click("RotateBtn1");
        const RailData& rail = desk.Map().Rails->front();
        Tile& start = *desk.Editor().GetField()->GetTile(rail.StartRow, rail.StartCol);
        const Tile* front = Tunnel::FindFront(start, rail.StartDirection);
        EXPECT_TRUE(front && front->tileType == TileType::Rail) << turn;
    }
}

TEST(MapEditor, ATrapStaysOnItsPlatformWhenAnotherIsDeleted) {
    MapDesk desk;
    desk.Editor().Open(R"({"field": ["2222", "2222"],
        "movingPlatforms": [{"row": 0, "routeH": [1], "routeV": [0], "terrain": ["11"]},
                            {"row": 1, "routeH": [1], "routeV": [0], "terrain": ["11"]}],
        "prebuiltTraps": [{"col": 0, "fieldIndex": 1}, {"col": 1, "fieldIndex": 2}]})");
    desk.Push("MovingPanel/DelBtn");
    desk.Push("MovingPanel/SubmitBtn");
    ASSERT_EQ(desk.Map().PrebuiltTrapDatas->size(), 1u);
    const PrebuiltTrapData& trap = desk.Map().PrebuiltTrapDatas->front();
    EXPECT_EQ(std::tie(trap.Col, trap.FieldIndex), std::tuple(1, 1));
}

TEST(MapEditor, TheDemoPlaysWhatWasDrawn) {
    MapDesk desk;
    desk.SetSize("8", "8");
    desk.Press(Key::Space);
    for (const auto& [key, from, to] :
         {std::tuple('1', MapPoint{7, 0}, MapPoint{7, 7}), std::tuple('2', MapPoint{6, 0}, MapPoint{2, 7}),
          std::tuple('4', MapPoint{4, 1}, MapPoint{4, 6})}) {
        desk.Press(static_cast<Key>(key));
        desk.Stroke({from, to});
    }
    desk.AddRow("SpawnPanel", {{"Row1", "7"}, {"Col1", "1"}});
    desk.AddRow("SpawnPanel", {{"Row1", "7"}, {"Col1", "6"}});
    desk.AddRow("EndPointPanel", {{"Row", "2"}, {"Col", "4"}});
    for (const char* start : {"A", "B"})
        desk.AddRow("WeightPanel", {{"Spwan", start}, {"Path", "0"}, {"EndPoint", "9"}});
    desk.AddRow("MovingPanel",
                {{"Tile", R"(["1"])"}, {"RowMove", "[3]"}, {"ColMove", "[0]"}, {"Speed", "0.1"}});
    desk.AddRow("RailwayStationPanel",
                {{"StartRow", "4"}, {"StartCol", "1"}, {"EndRow", "4"}, {"EndCol", "6"}, {"Interval", "3"}});
    desk.Click("leaf");
    desk.Stroke({{5, 3}});
    desk.Click("RefreshBtn");
    const MapDataStruct drawn = desk.Map();
    EXPECT_EQ(*drawn.Field, (Lines{"1A1111B1", "00000000", "00000000", "06666660", "00000000", "00009000",
                                   "22222222", "22222222"}));
    EXPECT_EQ(std::tuple(drawn.Routes->size(), drawn.MovingPlatformDatas->size(), drawn.Rails->size(),
                         drawn.Decorations->size()),
              std::tuple(2u, 1u, 1u, 1u));

    desk.Open("MapDemo");
    desk.RunSeconds(1.0f);
    ASSERT_TRUE(MapController::Instance().field);
    EXPECT_EQ(MapController::Instance().field->MapData(), drawn);
}

TEST(MapEditor, SavesAndOpensFilesAndReplacesOnlyItsOwn) {
    MapDesk desk;
    const std::string name = testing::TempDir() + "map_" + std::to_string(getpid()), path = name + ".txt";
    const std::string text = LoadText("MapData/103_01.txt");
    desk.Editor().Open(text);
    desk.Type("RailwayStationPanel/Interval", "12");
    desk.Type("MapEditorView/Path", name);
    desk.Press(Key{'s'}, true);
    desk.SetSize("5", "5");
    desk.Click("LoadBtn");
    EXPECT_EQ(desk.Map().Field, ReadMap(text).Field);
    EXPECT_TRUE(desk.Editor().GetField()->GetTile(0, 3)->IsBorder());
    EXPECT_FALSE(desk.Editor().GetField()->GetTile(3, 3)->IsBorder());
    EXPECT_EQ(desk.Map().Rails->front().Interval, 12.0f) << "what was typed counts without being applied";

    desk.Open("MapEditor");  // remembers the file
    desk.SetSize("6", "6");
    ExpectedErrors::Expect("route 1 has no start");
    desk.Click("SaveBtn");
    desk.Click("LoadBtn");
    EXPECT_EQ(desk.Map().Field->size(), 6u);

    FileControllerUtls::SaveData(path, "{}", [](const auto&) {});  // by another hand
    desk.SetSize("8", "8");
    desk.Click("SaveBtn");
    EXPECT_EQ(TextOf(path), "{}") << "the first attempt asks";
    desk.Click("SaveBtn");
    EXPECT_EQ(ReadMap(TextOf(path)).Field->size(), 8u);

    const std::string other = name + "_other.txt";
    FileControllerUtls::SaveData(other, "no map", [](const auto&) {});
    desk.Type("MapEditorView/Path", other);
    desk.Click("SaveBtn");
    ExpectedErrors::Expect("parse error at line 1");
    desk.Click("LoadBtn");
    desk.Click("SaveBtn");
    desk.SetSize("7", "7");
    desk.Click("LoadBtn");
    EXPECT_EQ(desk.Map().Field->size(), 8u) << "the second attempt replaces the other file";

    for (const auto& [wrong, error] :
         {std::pair("content/", "没有文件名"), std::pair("/nowhere/map", "can't be written")}) {
        ExpectedErrors::Expect(error);
        desk.Type("MapEditorView/Path", wrong);
        desk.Click("SaveBtn");
    }
    std::remove(path.c_str());
    std::remove(other.c_str());
    ExpectedErrors::Expect("can't be read");
    desk.Type("MapEditorView/Path", path);
    desk.Click("LoadBtn");
}

TEST(MapEditor, UndoneBeyondAnOpenedFileAsksBeforeItReplacesThat) {
    MapDesk desk;
    const std::string path = Platform::folder / "opened.txt";
    FileControllerUtls::SaveData(path, LoadText("MapData/102_03.txt"), [](const auto&) {});
    desk.SetSize("5", "5");
    desk.Type("MapEditorView/Path", path);
    desk.Click("LoadBtn");
    desk.Press(Key{'z'}, true);
    desk.Open("MapEditor");
    desk.Click("SaveBtn");
    EXPECT_EQ(TextOf(path), LoadText("MapData/102_03.txt"));
}

TEST(MapEditor, TakesOverWhatEarlierVersionsKeptInTheSave) {
    const KeptFolder folder;
    const auto keep = [](const std::string& text) { return std::make_shared<const std::string>(text); };
    (void)PreferencesFile(Platform::folder / "save.sqlite")
        .Write({{"MapEditorBackup", keep(LoadText("MapData/102_03.txt"))}, {"MapLoadPath", keep("mine.txt")}},
               true);
    Desk desk("MapEditor");
    EXPECT_EQ(MapEditorController::Instance->GetField()->MapData().Field,
              ReadMap(LoadText("MapData/102_03.txt")).Field);
    EXPECT_EQ(desk.Node("MapEditorView/Path").Find<TextField>()->GetText(), "mine.txt");
}

TEST(MapEditor, AChangedCellIsOneChangedLine) {
    MapDesk desk;
    const std::string path = Platform::folder / "piece.txt";
    desk.Editor().Open(LoadText("MapCell/piece_01.txt"));
    desk.Type("MapEditorView/Path", path);
    desk.Press(Key{'s'}, true);
    const std::string before = TextOf(path);
    desk.Press(Key{'3'});
    desk.Stroke({{1, 1}});
    desk.Press(Key{'s'}, true);
    const std::string after = TextOf(path);
    const std::vector<std::string_view> lines = SplitList(after, '\n'), old = SplitList(before, '\n');
    EXPECT_EQ(std::ranges::count_if(lines, [&](auto line) { return std::ranges::count(old, line) == 0; }), 1);
}

TEST(MapEditor, NonsenseIsLoggedAndChangesNothing) {
    MapDesk desk;
    struct Case {
        const char *field, *text, *panel, *error;
    };
    for (const Case& wrong : {Case{"Gold", "much", "WeightPanel", "Gold 需要整数"},
                              Case{"WeightPanel/Path", "", "SpawnPanel", "图层 需要整数"},
                              Case{"WeightPanel/Path", "9", "WeightPanel", "no weight layer"},
                              Case{"SpawnPanel/Row1", "77", "SpawnPanel", "不在地图内"},
                              Case{"MovingPanel/RowMove", "[1,1]", "MovingPanel", "长度不一致"},
                              Case{"MovingPanel/RowMove", "[]", "MovingPanel", "长度不能为0"},
                              Case{"MovingPanel/Tile", "null", "MovingPanel", "移动地块 输入格式错误"},
                              Case{"HeavyPanel/Tile", "[]", "HeavyPanel", "沉浮地块 地块不能为空"},
                              Case{"PreTrapPanel/ID", "7", "PreTrapPanel", "没有这个陷阱"}}) {
        desk.Editor().Open(CrowdedMap);
        const MapDataStruct before = desk.Map();
        ExpectedErrors::Expect(wrong.error);
        desk.Type(wrong.field, wrong.text);
        desk.Push(std::string(wrong.panel) + "/SubmitBtn");
        EXPECT_EQ(desk.Map(), before) << wrong.field;
    }

    ExpectedErrors::Expect("is no tile");
    desk.Open("SpawnEditor");
    {
        KeptMap broken;
        ASSERT_TRUE(broken.Open());
        broken.Set(KeptMap::BackupKey, R"({"field": ["0?"]})");
    }
    desk.Open("MapEditor");
    desk.SetSize("5", "4");
    EXPECT_EQ(*desk.Map().Field, Lines(5, "2222"));
}
