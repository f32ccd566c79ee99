#include "tools/spawn_editor/SpawnEditorController.h"

#include <algorithm>

#include "battle/map/waves/Map.h"
#include "battle/map/waves/SpawnManager.h"
#include "engine/system/Input.h"
#include "tools/editors/ToolScene.h"
#include "tools/spawn_editor/WavePreview.h"

namespace {

// What a file holds
constexpr std::string_view Settings = "settings", Waves = "waves";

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
        stageWaveData = view->ReadWaves(stageWaveData);
        TellForbiddenUnits();
        view->file->SaveProject(ToJson(stageWaveData).dump(4), Waves);
    });
}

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
        const auto setting = FromJson<AllowedUnitSetting>(text);
        if (setting.UnitSetting.empty()) throw std::runtime_error("怪物分组 至少需要两组");
        unitSetting = setting;
        view->Show(unitSetting);
    });
}

bool SpawnEditorController::OnOpenWaveDataFile(const std::string& text) {
    return ToolScene::Try([&] {
        stageWaveData = ReadWaves(text);
        view->Show(stageWaveData);
    });
}

StageWaveData SpawnEditorController::GetPreview() {
    AllowedUnitSetting setting = view->ReadSetting();
    // Goes through the reader of files, which checks the waves.
    stageWaveData = ReadWaves(ToJsonText(view->ReadWaves(stageWaveData)));
    unitSetting = std::move(setting);
    SpawnManager spawnManager;
    spawnManager.Init(stageWaveData.DF, stageWaveData.title, unitSetting, stageWaveData);
    return spawnManager.GetStageData();
}

void SpawnEditorController::OnPreviewClick() {
    ToolScene::Try([this] {
        const StageWaveData built = GetPreview();
        const std::vector<UnitType> drawn = Map::GenerateAllowedUnitTypesBySettings(
            stageWaveData.DF, SpawnManager::HashOf(stageWaveData.title), unitSetting.UnitSetting,
            unitSetting.DifficultyFactorList);
        view->ShowPreview(drawn, built);
        previewText = WavePreview::TextOf(drawn, built);
        Input::SetClipboardText(previewText);
    });
}
