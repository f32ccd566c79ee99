#pragma once

#include "tools/spawn_editor/SpawnEditorView.h"

/// The root of the spawn editor. It makes the settings of the wave generator and the waves of a level from
/// the lists, and shows the waves that a battle would get. When the scene ends, only saved files remain.
/// Input that isn't valid is told and changes nothing.
class SpawnEditorController final : public Component {
public:
    // Open and save the file that the view names.
    void LoadConfig();
    void SaveConfig();
    void LoadWaveData();
    /// Also tells each entry whose unit isn't among the allowed ones.
    void SaveWaveData();
    /// Return false when the text holds no such record.
    bool OnOpenFile(const std::string& text);
    bool OnOpenWaveDataFile(const std::string& text);
    /// Throws std::runtime_error when a text isn't valid.
    StageWaveData GetPreview();
    /// Shows the preview, and copies it to the clipboard as text.
    void OnPreviewClick();

    void OnStart() override;

    AllowedUnitSetting unitSetting;
    StageWaveData stageWaveData;
    std::string previewText;

private:
    StageWaveData ReadCheckedWaves() const;
    void TellForbiddenUnits() const;

    Ref<SpawnEditorView> view;

    FIELDS(SpawnEditorController, view);
};
REGISTER_COMPONENT(SpawnEditorController);
