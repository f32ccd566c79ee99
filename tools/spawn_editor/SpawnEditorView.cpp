/*
 * Shows settings and waves in lists of rows and reads them back. The same description of a row
 * serves both ways, and the form that it gets decides whether fields are filled or read. Once a
 * frame the view compares the number of rows with the last known one, and after a change it sorts
 * the rows again and corrects which groups show a threshold. The preview is separate: it is built
 * from templates and never read back.
 */
#include "tools/spawn_editor/SpawnEditorView.h"

#include <algorithm>
#include <limits>

#include "core/Tools.h"
#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"
#include "engine/scene/Template.h"
#include "engine/system/Input.h"
#include "tools/editors/RowName.h"
#include "tools/spawn_editor/SpawnPanels.h"
#include "tools/spawn_editor/WavePreview.h"

namespace {

// The last group opens nothing, and the one before it would open the last group, which is always open.
constexpr std::size_t GroupsWithoutThreshold = 2;

RowForm FormOf(Object& row, RowForm::Way way) {
    return {row, way, RowForm::Empty::IsZero};
}

// Show passes a copy to fill the fields from, and ReadWaves passes the record that the fields are
// read into.
void DescribeTop(const RowForm& form, StageWaveData& stage) {
    form.Field("Name", stage.title);
    form.Field("DF", stage.DF);
    form.Field("MaxWave", stage.MaxWaveCount);
}

/// A rule without a unit adds nothing, and its row is hidden.
void SetShown(Object& row, Button& add, bool isShown) {
    // Just one of the two is active. ReadRule relies on this, as it takes an active row as the
    // sign that there is a rule.
    row.SetActive(isShown);
    add.GetObject().SetActive(!isShown);
}

// The rule is a copy because describe takes a reference that it could write to. An Id of 0 means
// that there is no rule.
void ShowRule(Object& row, Button& add, AllowedUnitMinMax rule) {
    SpawnPanels::MinMaxEdit.describe(FormOf(row, RowForm::Way::Fill), rule);
    row.Find<RowName>()->Show();
    SetShown(row, add, rule.Id != 0);
}

// A hidden row gives a default rule whatever its fields still hold, so removing a rule only has to
// hide its row.
AllowedUnitMinMax ReadRule(Object& row) {
    AllowedUnitMinMax rule;
    if (row.IsActiveSelf()) SpawnPanels::MinMaxEdit.describe(FormOf(row, RowForm::Way::Read), rule);
    return rule;
}

/// Sorts the rows by the number in that field. Rows without a number come last.
void SortBy(RowList& list, std::string_view field) {
    // Zero counts as no number, so rows with 3, 0 and 1 end up as 1, 3 and 0. Hidden rows go to
    // the end too.
    list.Sort([field](Object& row) {
        int number = 0;
        FieldText<int>::Read(row.Get<TextField>(field).GetText(), number, {});
        return number == 0 || !row.IsActiveSelf() ? std::numeric_limits<int>::max() : number;
    });
}

void AddFigure(Object& parent, std::string_view look, UnitType type, std::string_view count) {
    const int id = DataManager::Instance().GetIdByType<UnitSheet>(static_cast<int>(type));
    Object& figure = Instantiate(look, &parent);
    figure.Get<Image>("Figure").sprite = RowName::FigureOf(id);
    // Without a count only the picture is set, so the template for kinds needs neither a "Name"
    // nor a "Count".
    if (count.empty()) return;
    figure.Get<Text>("Name").SetText(RowName::GetItemValue(NamedSheet::Unit, id));
    figure.Get<Text>("Count").SetText("×" + std::string(count));
}

}  // namespace

void SpawnEditorView::Show(const AllowedUnitSetting& setting) {
    std::vector<UnitGroup> groups;
    for (std::size_t i = 0; i < setting.UnitSetting.size(); ++i) {
        // There are fewer thresholds than groups: with four groups and two thresholds, the last
        // two groups get 0. Thresholds are cut to whole numbers here, so a fraction in a file
        // doesn't come back from ReadSetting.
        const bool hasThreshold = i < setting.DifficultyFactorList.size();
        groups.push_back(
            {setting.UnitSetting[i], hasThreshold ? Truncate(setting.DifficultyFactorList[i]) : 0});
    }
    typesList->Fill(groups, SpawnPanels::UnitTypesEdit);
    ShowRule(*minRule, *minAdd, setting.UnitTypeMin);
    ShowRule(*maxRule, *maxAdd, setting.UnitTypeMax);
    elitistList->Fill(setting.allowedElitistUnit, SpawnPanels::ElitistEdit);
    MatchAllLines();
}

void SpawnEditorView::Show(const StageWaveData& stage) {
    StageWaveData shown = stage;
    DescribeTop(FormOf(*topPanel, RowForm::Way::Fill), shown);
    // A missing list and an empty one look the same here. ReadWaves turns an empty one into a
    // missing one again.
    allowedUnitList->Fill(stage.allowedUnitTypes.value_or(std::vector<UnitType>{}),
                          SpawnPanels::AllowedUnitEdit);
    wavesList->Fill(stage.Waves, SpawnPanels::WavesEdit);
    MatchAllLines();
}

AllowedUnitSetting SpawnEditorView::ReadSetting() const {
    AllowedUnitSetting setting;
    const std::vector<UnitGroup> groups = typesList->Read(SpawnPanels::UnitTypesEdit);
    if (groups.size() < GroupsWithoutThreshold) throw std::runtime_error("怪物分组 至少需要两组");
    for (const UnitGroup& group : groups) {
        setting.UnitSetting.push_back(group.ids);
        // The size already includes this group. With four groups, the first (1 + 2 <= 4) and the
        // second (2 + 2 <= 4) store a threshold, and the third (3 + 2 > 4) doesn't. With two
        // groups the list stays empty.
        if (setting.UnitSetting.size() + GroupsWithoutThreshold <= groups.size())
            setting.DifficultyFactorList.push_back(static_cast<float>(group.threshold));
    }
    setting.UnitTypeMin = ReadRule(*minRule);
    setting.UnitTypeMax = ReadRule(*maxRule);
    setting.allowedElitistUnit = elitistList->Read(SpawnPanels::ElitistEdit);
    return setting;
}

StageWaveData SpawnEditorView::ReadWaves(StageWaveData stage) const {
    DescribeTop(FormOf(*topPanel, RowForm::Way::Read), stage);
    stage.allowedUnitTypes = allowedUnitList->Read(SpawnPanels::AllowedUnitEdit);
    // An empty list means that the level has no list of its own. If it were kept,
    // TellForbiddenUnits would report every entry.
    if (stage.allowedUnitTypes->empty()) stage.allowedUnitTypes.reset();
    stage.Waves = wavesList->Read(SpawnPanels::WavesEdit);
    return stage;
}

void SpawnEditorView::ShowPreview(const std::vector<UnitType>& drawn, const StageWaveData& stage) {
    // Takes away the figures of the last preview, which would otherwise stay beside the new ones.
    Tools::DestroyAllChildren(*previewKinds);
    Tools::DestroyAllChildren(*previewWaves);
    for (const UnitType type : drawn)
        AddFigure(*previewKinds, "PreviewKind", type, "");
    for (const WaveData& wave : stage.Waves) {
        Object& line = Instantiate("PreviewWave", previewWaves.Get());
        line.Get<Text>("Number").SetText(wave.Wave);
        for (const auto& [type, count] : wave.CountKinds())
            AddFigure(line.GetChild("Items"), "PreviewUnit", type, std::to_string(count));
    }
}

void SpawnEditorView::OnStart() {
    for (const auto& [row, add] : {std::pair{minRule, minAdd}, {maxRule, maxAdd}}) {
        // The handlers copy row and add, because the loop's own variables are gone by the time a
        // button is clicked.
        row->Get<Button>("Remove").onClick.Listen(*this, [row, add] { SetShown(*row, *add, false); });
        add->onClick.Listen(*this, [row, add] { SetShown(*row, *add, true); });
    }
}

void SpawnEditorView::OnFrame() {
    // Only a changed count leads to sorting, so a row keeps its place while its number is being
    // typed.
    if (typesList->ShownCount() != groupCount || wavesList->ShownCount() != waveCount) MatchAllLines();
    for (const InputEvent& event : Input::Events()) {
        if (event.kind == InputKind::KeyDown && event.key == Key::Tab) FocusNextField();
    }
}

/// Is called whenever a row was added or removed.
void SpawnEditorView::MatchAllLines() {
    SortBy(*typesList, "DF");
    SortBy(*wavesList, "Wave");
    // Has to come after sorting, because the position of a group decides whether it has a
    // threshold. The condition below matches the one in ReadSetting: of four rows, those at 0 and
    // 1 show the field.
    const std::vector<Object*> groups = typesList->ShownRows();
    for (std::size_t i = 0; i < groups.size(); ++i)
        groups[i]->GetChild("DF").SetActive(i + GroupsWithoutThreshold < groups.size());
    // Remembers the counts that OnFrame compares with, or it would sort again in every frame.
    groupCount = groups.size();
    waveCount = wavesList->ShownCount();
}

// Collects the fields in reading order: wave by wave, entry by entry, and then the four fields of
// an entry.
void SpawnEditorView::FocusNextField() {
    std::vector<TextField*> inputFields;
    for (Object* wave : wavesList->ShownRows()) {
        for (Object* spawn : wave->Get<RowList>("Items").ShownRows()) {
            for (const char* field : {"ID", "Interval", "Num", "Route"})
                inputFields.push_back(&spawn->Get<TextField>(field));
        }
    }
    if (inputFields.empty() || !wavesList->IsActive()) return;
    auto next = std::ranges::find(inputFields, TextField::Focused());
    // If none of these fields has the focus, the first one gets it, and after the last one it
    // starts over. The order of the two tests matters, because an iterator at the end must not be
    // moved on.
    if (next == inputFields.end() || ++next == inputFields.end()) next = inputFields.begin();
    (*next)->Focus();
}
