/*
 * Describes, for each kind of row, which field belongs to which member of a record. A description
 * runs in both directions, so it holds for filling and reading alike, and checks of typed input
 * are guarded by IsReading. Groups and waves contain lists of their own, whose rows are described
 * here as well.
 */
#include "tools/spawn_editor/SpawnPanels.h"

#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"

namespace {

// An unknown id is refused only while reading, so a record that holds one can still be shown and
// corrected.
void DescribeUnitId(const RowForm& form, std::string_view path, int& id) {
    form.IdField(path, id);
    if (form.IsReading() && !DataManager::Instance().GetData<UnitSheet>(id))
        throw std::runtime_error("没有这个怪物: " + std::to_string(id));
}

void DescribeUnitType(const RowForm& form, std::string_view path, UnitType& type) {
    const DataManager& tables = DataManager::Instance();
    const UnitSheet* unit = tables.GetUnitSheetByType(type);
    // The record holds a type but the field shows an id. A type without a sheet is shown as 0, and
    // on reading the type changes only after the id has passed its check.
    int id = unit ? unit->id : 0;
    DescribeUnitId(form, path, id);
    if (form.IsReading()) type = tables.GetUnitTypeById(id);
}

constexpr RowKind<int> GroupItems{
    [](const RowForm& form, int& id) { DescribeUnitId(form, "InputField", id); }};

void DescribeGroup(const RowForm& form, UnitGroup& group) {
    form.IdField("DF", group.threshold);
    RowList::Nested(form, "Items", group.ids, GroupItems);
}

template <class Rule>
void DescribeRule(const RowForm& form, Rule& rule) {
    DescribeUnitId(form, "ID", rule.Id);
    form.Field("WaveDF", rule.WavaDF);
    form.Field("Min", rule.NumMin);
    form.Field("Max", rule.NumMax);
}

void DescribeMinMax(const RowForm& form, AllowedUnitMinMax& rule) {
    DescribeRule(form, rule);
    form.Field("NumLimit", rule.NumLimit);
    form.Mark("FillBtn", rule.IsFill);
}

void DescribeElite(const RowForm& form, AllowedElitistUnit& rule) {
    DescribeRule(form, rule);
    form.Field("Probability", rule.Probability);
}

void DescribeSpawn(const RowForm& form, SpawnData& spawn) {
    // The row has a single field for the unit, so a list of types shrinks to its first one. The
    // list is cleared below, which leaves Type as the only statement of the unit.
    if (!spawn.Types.empty()) spawn.Type = spawn.Types.front();
    DescribeUnitType(form, "ID", spawn.Type);
    spawn.Types.clear();
    form.Field("Interval", spawn.Interval);
    form.Field("Num", spawn.Count);
    if (form.IsReading() && spawn.Count < 0)  // the game takes it for one
        throw std::runtime_error("\"count\" must be from 0 to 1000");
    form.Field("Route", spawn.Route);
}

SpawnData NewSpawn(std::size_t) {
    SpawnData spawn;
    spawn.Interval = 0.2f;
    spawn.Count = 5;
    return spawn;
}

constexpr RowKind<SpawnData> WaveSpawns{DescribeSpawn, NewSpawn};

void DescribeWave(const RowForm& form, WaveData& wave) {
    form.Field("Wave", wave.Wave);
    form.Mark("ReplaceBtn", wave.ReplaceGeneratedWave);
    form.Mark("AppendBtn", wave.AppendToGeneratedWave);
    // The nested list needs a vector to work on, so a wave without one gets an empty one.
    if (!wave.Spawns) wave.Spawns.emplace();
    RowList::Nested(form, "Items", *wave.Spawns, WaveSpawns);
}

WaveData NewWave(std::size_t position) {
    WaveData wave;
    // Positions start at 0 and waves at 1, so a row at position 4 becomes wave 5.
    wave.Wave = static_cast<int>(position) + 1;
    wave.Spawns = {NewSpawn(0)};
    return wave;
}

}  // namespace

namespace SpawnPanels {

// The extern declarations in the header give these constants external linkage. Without that
// include they would be private to this file. A new group starts with one id of 0, so that it has
// a field to type in.
constexpr RowKind<UnitGroup> UnitTypesEdit{DescribeGroup, [](std::size_t) { return UnitGroup{.ids = {0}}; }};
constexpr RowKind<AllowedUnitMinMax> MinMaxEdit{DescribeMinMax};
constexpr RowKind<AllowedElitistUnit> ElitistEdit{DescribeElite};
constexpr RowKind<UnitType> AllowedUnitEdit{
    [](const RowForm& form, UnitType& type) { DescribeUnitType(form, "InputField", type); },
    [](std::size_t) { return UnitType::Count; }};
constexpr RowKind<WaveData> WavesEdit{DescribeWave, NewWave};

}  // namespace SpawnPanels
