/*
 * Describes how rows of the editor's lists show and read their records. Each Describe function for
 * a record serves both directions: the form fills the fields from the record or, while IsReading
 * holds, writes their contents into it. The constants at the end pair these functions with their
 * record types and, for some lists, a maker of new rows. Codes of points and layers of routes are
 * checked later, when MapEdits writes them.
 */
#include "tools/map_editor/MapPanels.h"

#include <algorithm>

#include "battle/map/field/Field.h"
#include "battle/map/format/FormatMapData.h"
#include "data/tables/DataManager.h"
#include "data/tables/FieldSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/system/Languages.h"
#include "engine/ui/Dropdown.h"
#include "tools/editors/RowName.h"
#include "tools/map_editor/MapEditorController.h"

namespace {

constexpr std::string_view TemplatePrefix = "Decoration_";

void Require(bool holds, const char* problem) {
    if (!holds) throw std::runtime_error(problem);
}

/// Fills or reads a list. Returns false when the field is empty or says "null". An empty list is shown as
/// "null".
template <class Element>
bool DescribeList(const RowForm& form, std::string_view path, std::vector<Element>& list) {
    // An empty list becomes an absent one so that the field shows "null". While filling, the
    // result is therefore false for every empty list, and it means something only when reading.
    MapList<Element> shown;
    if (!list.empty()) shown = list;
    form.JsonField(path, shown);
    list = shown.value_or(std::vector<Element>{});
    return shown.has_value();
}

// Writes only a real difference, so an absent text stays absent instead of becoming an empty one.
void DescribeText(const RowForm& form, std::string_view path, MapText& text) {
    std::string shown = text.value_or("");
    form.Field(path, shown);
    if (shown != text.value_or("")) text = shown;
}

// The ending picks the fields: "2" gives Row2 and Col2.
void DescribePoint(const RowForm& form, const std::string& ending, MapPoint& point) {
    form.Field("Row" + ending, point[0]);
    form.Field("Col" + ending, point[1]);
}

void DescribeMovingPlatform(const RowForm& form, MovingPlatformData& platform) {
    form.Field("Row", platform.Row);
    form.Field("Col", platform.Col);
    const bool hasTerrain = DescribeList(form, "Tile", platform.Terrain);
    const bool hasRouteH = DescribeList(form, "RowMove", platform.RouteH);
    const bool hasRouteV = DescribeList(form, "ColMove", platform.RouteV);
    form.Field("Speed", platform.MoveSpeed);
    form.Field("StopTime", platform.StopTime);
    form.Field("Delay", platform.InitialMoveDelay);
    form.Mark("RouteBtn", platform.isRouteLooped);
    // The checks below concern typed text only; while filling, a platform with an empty list must
    // still be shown.
    if (!form.IsReading()) return;
    Require(hasTerrain && hasRouteH && hasRouteV, "移动地块 输入格式错误");
    Require(!platform.Terrain.empty(), "移动地块 地块不能为空");
    Require(!platform.RouteH.empty() && !platform.RouteV.empty(), "移动地块 水平移动和垂直移动的长度不能为0");
    Require(platform.RouteH.size() == platform.RouteV.size(), "移动地块 水平移动和垂直移动的长度不一致");
}

void DescribeHeavyPlatform(const RowForm& form, HeavyPlatformData& platform) {
    form.Field("Row", platform.Row);
    form.Field("Col", platform.Col);
    // The result isn't needed, since "null" also leaves an empty list, which the check below
    // refuses.
    DescribeList(form, "Tile", platform.Terrain);
    form.Field("UpTime", platform.UpTime);
    form.Field("DownTime", platform.DownTime);
    if (form.IsReading()) Require(!platform.Terrain.empty(), "沉浮地块 地块不能为空");
}

/// Describes the type of a rail. The editor can't choose a bison's run: it is shown as a cart's, and stays a
/// bison's until a tunnel is chosen.
void DescribeRailType(const RowForm& form, RailType& type) {
    constexpr int TunnelOption = 1;
    Dropdown& dropdown = form.Row().Get<Dropdown>("Dropdown");
    if (!form.IsReading()) {
        // The order has to match TunnelOption: cart is 0, tunnel is 1.
        dropdown.SetOptions({Languages::Translate("Editor_Cart"), Languages::Translate("Editor_Tunnel")});
        dropdown.SetValueQuietly(type == RailType::Tunnel ? TunnelOption : 0);
    } else if (dropdown.Value() == TunnelOption) {
        type = RailType::Tunnel;
    } else if (type == RailType::Tunnel) {
        type = RailType::Cart;
    }
}

void DescribeRail(const RowForm& form, RailData& rail) {
    form.Field("StartRow", rail.StartRow);
    form.Field("StartCol", rail.StartCol);
    form.Field("StartDirection", rail.StartDirection);
    form.Field("EndRow", rail.EndRow);
    form.Field("EndCol", rail.EndCol);
    form.Field("EndDirection", rail.EndDirection);
    form.Field("Interval", rail.Interval);
    form.Field("Color", rail.Color);
    DescribeRailType(form, rail.Type);
}

// Path is taken as text, so a wrong number passes here and is refused by MapEdits::WriteRoutes.
void DescribeRoute(const RowForm& form, WeightConfig& route) {
    form.Field("Spwan", route.Start);
    form.Field("Path", route.Path);
    form.Field("EndPoint", route.End);
}

void DescribeStart(const RowForm& form, SpawnConfig& start) {
    form.Field("Name", start.Name);
    DescribePoint(form, "1", start.Point1);
    DescribePoint(form, "2", start.Point2);
    DescribePoint(form, "3", start.Point3);
}

void DescribeEnd(const RowForm& form, EndPointConfig& end) {
    form.Field("Name", end.Name);
    DescribePoint(form, "", end.Point);
}

// Starts again at the first code when rows outnumber codes: with 6 codes, row 7 gets the one at
// index 1. `codes` may not be empty, as its size is the divisor.
std::string CodeOfRow(std::string_view codes, std::size_t position) {
    return std::string(codes.substr(position % codes.size(), 1));
}

void DescribeDirection(const RowForm& form, Direction& direction) {
    constexpr std::pair<const char*, Direction> Buttons[] = {{"Direction/UpBtn", Direction::Up},
                                                             {"Direction/DownBtn", Direction::Down},
                                                             {"Direction/LeftBtn", Direction::Left},
                                                             {"Direction/RightBtn", Direction::Right}};
    for (const auto& [path, own] : Buttons) {
        // The four buttons act as one choice. When reading, the last marked one in this order
        // wins; with none marked, the direction stays.
        bool isChosen = direction == own;
        form.Mark(path, isChosen);
        if (isChosen) direction = own;
    }
}

void DescribeTiers(const RowForm& form, PrebuiltTrapData& trap) {
    using Tiers = decltype(trap.Tiers)::value_type;
    // Works on a copy, so a trap without tiers keeps none until a button is marked. The first tier
    // has the paths Tiers/1/L1 and Tiers/1/R1.
    Tiers tiers = trap.Tiers.value_or(Tiers{});
    for (std::size_t tier = 0; tier < tiers.size(); ++tier) {
        const std::string number = std::to_string(tier + 1);
        form.Mark("Tiers/" + number + "/L" + number, tiers[tier][0]);
        form.Mark("Tiers/" + number + "/R" + number, tiers[tier][1]);
    }
    if (trap.Tiers || tiers != Tiers{}) trap.Tiers = tiers;
}

void DescribeTrap(const RowForm& form, PrebuiltTrapData& trap) {
    const DataManager& tables = DataManager::Instance();
    int id = tables.GetTrapIdByType(trap.Type);
    form.Field("ID", id);
    // Has to come before the type is replaced, so an unknown ID leaves the trap's type as it was.
    if (form.IsReading()) Require(tables.GetData<TrapSheet>(id), "没有这个陷阱");
    trap.Type = tables.GetTrapTypeById(id);
    form.Field("Row", trap.Row);
    form.Field("Col", trap.Col);
    // 0 is the map itself, 1 the first moving platform, within which row and column then count.
    form.Field("Layer", trap.FieldIndex);
    form.Field("PosIndex", trap.PosIndex);
    DescribeDirection(form, trap.Direction);
    DescribeTiers(form, trap);
}

/// Describes the name of a decoration. One that is named by its type is shown as the template of that type,
/// and keeps the type until its name is changed.
void DescribeDecorationName(const RowForm& form, DecorationData& decoration) {
    const bool isTyped = !decoration.Type.value_or("").empty();
    // A decoration of type Vault is shown as Decoration_Vault, with the template button marked.
    const std::string oldName =
        isTyped ? std::string(TemplatePrefix) + *decoration.Type : decoration.Name.value_or("");
    const bool wasTemplate = isTyped || decoration.Prefab;
    std::string name = oldName;
    bool isTemplate = wasTemplate;
    form.Field("Name", name);
    form.Mark("PrefabBtn", isTemplate);
    // Filling ends here too, as nothing differs then. Past this line the type has to go, because
    // it would hide the new name the next time the row is shown.
    if (name == oldName && isTemplate == wasTemplate) return;
    decoration.Name = name;
    decoration.Prefab = isTemplate;
    decoration.Type.reset();
}

void DescribeDecoration(const RowForm& form, DecorationData& decoration) {
    DescribeDecorationName(form, decoration);
    form.Field("Row", decoration.Row);
    form.Field("Col", decoration.Col);
    form.Field("Rotation", decoration.Rotation);
    form.Field("Rotation_Dir", decoration.Rotation_Dir);
    form.Field("OffsetX", decoration.OffsetX);
    form.Field("OffsetY", decoration.OffsetY);
    DescribeText(form, "Layer", decoration.Layer);
    if (form.IsReading()) return;
    const Vec2 place =
        Field::GetTilePosition(decoration.Row, decoration.Col) + Vec2{decoration.OffsetX, decoration.OffsetY};
    Button& target = form.Row().Get<Button>("TargetBtn");
    // Without clearing, each new filling of the row would add a listener, and one click would run
    // them all.
    target.onClick = {};
    // `place` is captured by value, so a click shows where the decoration was when the row was
    // filled, not numbers typed since.
    target.onClick.Listen(target, [place] { MapEditorController::Instance->ShowTarget(place); });
}

/// Gives the number of the decoration's `DecorationType`; nullopt for a plain decoration.
std::optional<int> EventKindOf(const DecorationData& decoration) {
    // The position in this list is the number, so the order matters: Vault is 0, Random is 2.
    // Other types count only when their text is a number, such as "7".
    constexpr std::array<std::string_view, 5> Kinds = {"Vault", "Tomb", "Random", "Bride", "Count"};
    const std::string type = decoration.Type.value_or("");
    if (const auto found = std::ranges::find(Kinds, type); found != Kinds.end())
        return static_cast<int>(found - Kinds.begin());
    int number = 0;
    return FieldText<int>::Read(type, number, {}) ? std::optional(number) : std::nullopt;
}

// Needs a decoration for which IsEventDecoration holds, and a row that contains a RowName.
void DescribeEventDecoration(const RowForm& form, DecorationData& decoration) {
    form.Field("Row", decoration.Row);
    form.Field("Col", decoration.Col);
    form.Field("DeathId", decoration.EventId);
    const DecorationSheet* kind =
        DataManager::Instance().GetDataByType<DecorationSheet>(*EventKindOf(decoration));
    form.Row().Find<RowName>()->idForZero = kind ? kind->Deathrattle : 0;
}

DecorationData NewEventDecoration(std::size_t) {
    DecorationData decoration;
    // Gives the new row kind 2, so DescribeEventDecoration finds the kind it relies on.
    decoration.Type = "Random";
    return decoration;
}

}  // namespace

namespace MapPanels {

constexpr RowKind<MovingPlatformData> MovingPlatformEdit{DescribeMovingPlatform};
constexpr RowKind<HeavyPlatformData> HeavyPlatformEdit{DescribeHeavyPlatform};
constexpr RowKind<RailData> RailwayStationEdit{DescribeRail};
constexpr RowKind<WeightConfig> WeightEdit{DescribeRoute};
// A new row starts with the code that belongs to its position, and with its cells at 0, 0.
constexpr RowKind<SpawnConfig> StartPointEdit{
    DescribeStart, [](std::size_t row) { return SpawnConfig{CodeOfRow(FormatMapData::startCodeList, row)}; }};
constexpr RowKind<EndPointConfig> EndPointEdit{
    DescribeEnd, [](std::size_t row) { return EndPointConfig{CodeOfRow(FormatMapData::endCodeList, row)}; }};
constexpr RowKind<PrebuiltTrapData> PreTrapEdit{DescribeTrap};
constexpr RowKind<DecorationData> DecorationsEdit{DescribeDecoration};
// Shares its record type with DecorationsEdit, but can describe only records that pass
// IsEventDecoration.
constexpr RowKind<DecorationData> Decorations2Edit{DescribeEventDecoration, NewEventDecoration};

bool IsEventDecoration(const DecorationData& decoration) {
    return EventKindOf(decoration).has_value();
}

}  // namespace MapPanels
