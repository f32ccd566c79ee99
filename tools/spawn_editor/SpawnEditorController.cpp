/*
 * Moves two records, the settings and the waves, between files, the lists of the view and the
 * preview. Opening a file parses its text into a record and shows it. Saving and previewing go the
 * other way and first read the lists, so the members hold the last valid state and not what is
 * being typed. Errors are thrown as exceptions, and the handlers of the buttons run inside
 * ToolScene::Try.
 */
#include "tools/spawn_editor/SpawnEditorController.h"

#include <algorithm>

#include "battle/map/waves/Map.h"
#include "battle/map/waves/SpawnManager.h"
#include "engine/system/Input.h"
#include "tools/editors/JsonLines.h"
#include "tools/editors/ToolScene.h"
#include "tools/spawn_editor/WavePreview.h"

namespace {

// What a file holds
constexpr std::string_view Settings = "settings", Waves = "waves";

// Erases the keys whose value is the same as in a default Record. The loop walks the defaults and
// not the record, because erasing from the object that is being walked would break the iteration.
template <class Record>
void LeaveOutDefaults(Json& record) {
    const Json defaults = ToJson(Record());
    for (const auto& [key, value] : defaults.items()) {
        if (record[key] == value) record.erase(key);
    }
}

/// Writes waves as people do: one a line, with nothing that goes without saying.
std::string FileTextOf(const StageWaveData& stage) {
    Json file = ToJson(stage);
    // Works from the inside out: entries, then their wave, then the file. The entries have to be
    // visited before the wave is trimmed, because trimming may erase the "spawn" key itself.
    for (Json& wave : file["waves"]) {
        for (Json& spawn : wave["spawn"])
            LeaveOutDefaults<SpawnData>(spawn);
        LeaveOutDefaults<WaveData>(wave);
    }
    LeaveOutDefaults<StageWaveData>(file);
    return JsonLines::Write(file.dump(), JsonLines::Style::Indented);
}

/// Maps and settings would be read as a file without waves, and the next Save would replace them.
void RefuseOtherFiles(const std::string& text) {
    const Json file = ParseJson(text);
    if (file.contains("field")) throw std::runtime_error("这是地图文件");
    if (file.contains("unitSetting")) throw std::runtime_error("这是配置文件");
}

}  // namespace

void SpawnEditorController::OnStart() {
    view->loadBtn->onClick.Listen(*this, &SpawnEditorController::LoadConfig);
    view->saveBtn->onClick.Listen(*this, &SpawnEditorController::SaveConfig);
    view->loadConfigBtn->onClick.Listen(*this, &SpawnEditorController::LoadWaveData);
    view->saveConfigBtn->onClick.Listen(*this, &SpawnEditorController::SaveWaveData);
    view->previewBtn->onClick.Listen(*this, &SpawnEditorController::OnPreviewClick);
    unitSetting = AllowedUnitSetting::OfTheGame();
    view->Show(unitSetting);
    view->Show(stageWaveData);
}

void SpawnEditorController::LoadConfig() {
    ToolScene::Try([this] {
        view->file->OpenProject([this](const auto&, const std::string& text) { return OnOpenFile(text); },
                                Settings);
    });
}

void SpawnEditorController::SaveConfig() {
    ToolScene::Try([this] {
        // When a field isn't valid, ReadSetting throws here, so unitSetting keeps its old value
        // and nothing is saved.
        unitSetting = view->ReadSetting();
        view->file->SaveProject(ToJson(unitSetting).dump(4), Settings);
    });
}

void SpawnEditorController::LoadWaveData() {
    ToolScene::Try([this] {
        view->file->OpenProject(
            [this](const auto&, const std::string& text) { return OnOpenWaveDataFile(text); }, Waves);
    });
}

void SpawnEditorController::SaveWaveData() {
    ToolScene::Try([this] {
        stageWaveData = ReadCheckedWaves();
        // Only a message: the waves are saved even if some of their units aren't allowed.
        TellForbiddenUnits();
        view->file->SaveProject(FileTextOf(stageWaveData), Waves);
    });
}

/// Goes through the reader of files, which refuses what no battle could play.
StageWaveData SpawnEditorController::ReadCheckedWaves() const {
    // The current record goes in so that the parts without a list survive. The text made from it
    // is parsed again, which puts the lists under the same checks as an opened file.
    return ReadWaves(ToJsonText(view->ReadWaves(stageWaveData)));
}

// A stage without a list of its own allows every unit, so there is nothing to tell. Otherwise
// there is one message for each entry, so a unit in three entries is told three times.
void SpawnEditorController::TellForbiddenUnits() const {
    if (!stageWaveData.allowedUnitTypes) return;
    for (const WaveData& wave : stageWaveData.Waves) {
        for (const SpawnData& spawn : *wave.Spawns) {
            if (std::ranges::count(*stageWaveData.allowedUnitTypes, spawn.Type) == 0)
                ToolScene::Tell(std::string(NameOf(spawn.Type)) + "不在允许列表中");
        }
    }
}

bool SpawnEditorController::OnOpenFile(const std::string& text) {
    return ToolScene::Try([&] {
        // Parsed and checked as a local copy, so a file that fails leaves the settings and the
        // lists as they were.
        const auto setting = FromJson<AllowedUnitSetting>(text);
        if (setting.UnitSetting.empty()) throw std::runtime_error("怪物分组 至少需要两组");
        unitSetting = setting;
        view->Show(unitSetting);
    });
}

bool SpawnEditorController::OnOpenWaveDataFile(const std::string& text) {
    return ToolScene::Try([&] {
        RefuseOtherFiles(text);
        stageWaveData = ReadWaves(text);
        view->Show(stageWaveData);
    });
}

StageWaveData SpawnEditorController::GetPreview() {
    // Both reads come before either member changes. If the waves turn out not to be valid, the new
    // setting is dropped with this local copy.
    AllowedUnitSetting setting = view->ReadSetting();
    stageWaveData = ReadCheckedWaves();
    unitSetting = std::move(setting);
    SpawnManager spawnManager;
    spawnManager.Init(stageWaveData.DF, stageWaveData.title, unitSetting, stageWaveData);
    return spawnManager.GetStageData();
}

void SpawnEditorController::OnPreviewClick() {
    ToolScene::Try([this] {
        const StageWaveData built = GetPreview();
        // Must follow GetPreview, which has just brought stageWaveData and unitSetting up to date
        // with the lists.
        const std::vector<UnitType> drawn = Map::GenerateAllowedUnitTypesBySettings(
            stageWaveData.DF, SpawnManager::HashOf(stageWaveData.title), unitSetting.UnitSetting,
            unitSetting.DifficultyFactorList);
        view->ShowPreview(drawn, built);
        previewText = WavePreview::TextOf(drawn, built);
        Input::SetClipboardText(previewText);
    });
}
