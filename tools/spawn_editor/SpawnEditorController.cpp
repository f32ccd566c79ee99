#include "tools/spawn_editor/SpawnEditorController.h"

#include <algorithm>

#include "battle/map/waves/Map.h"
#include "battle/map/waves/SpawnManager.h"
#include "engine/base/Log.h"
#include "engine/system/Input.h"
#include "tools/editors/ToolScene.h"
#include "tools/spawn_editor/WavePreview.h"

void SpawnEditorController::OnStart() {
    view->saveBtn->onClick.Listen(*this, &SpawnEditorController::SaveConfig);
    view->saveConfigBtn->onClick.Listen(*this, &SpawnEditorController::SaveWaveData);
    view->previewBtn->onClick.Listen(*this, &SpawnEditorController::OnPreviewClick);
    unitSetting = AllowedUnitSetting::OfTheGame();
    view->Show(unitSetting);
    view->Show(stageWaveData);
}

void SpawnEditorController::SaveConfig() {
    ToolScene::Try([this] { unitSetting = view->ReadSetting(); });
}

void SpawnEditorController::SaveWaveData() {
    if (!ToolScene::Try([this] { stageWaveData = view->ReadWaves(); }) || !stageWaveData.allowedUnitTypes)
        return;
    for (const WaveData& wave : stageWaveData.Waves) {
        for (const SpawnData& spawn : *wave.Spawns) {
            if (std::ranges::count(*stageWaveData.allowedUnitTypes, spawn.Type) == 0)
                LogError(std::string(NameOf(spawn.Type)) + "不在允许列表中");
        }
    }
}

void SpawnEditorController::OnOpenFile(const std::string& text) {
    if (ToolScene::Try([&] { unitSetting = FromJson<AllowedUnitSetting>(text); })) view->Show(unitSetting);
}

void SpawnEditorController::OnOpenWaveDataFile(const std::string& text) {
    if (ToolScene::Try([&] { stageWaveData = ReadWaves(text); })) view->Show(stageWaveData);
}

StageWaveData SpawnEditorController::GetPreview() {
    AllowedUnitSetting setting = view->ReadSetting();
    // Goes through the reader of files, which checks the waves.
    stageWaveData = ReadWaves(ToJsonText(view->ReadWaves()));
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
