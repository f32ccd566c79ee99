#pragma once

#include "tools/spawn_editor/SpawnEditorView.h"

/// The root of the spawn editor. It makes the settings of the wave generator and the waves of a level from
/// the lists, and shows the waves that a battle would get. Nothing is kept when the scene ends. Input that
/// isn't valid is logged and changes nothing.
class SpawnEditorController final : public Component {
public:
    void SaveConfig();
    /// Also logs each entry whose unit isn't among the allowed ones.
    void SaveWaveData();
    void OnOpenFile(const std::string& text);
    void OnOpenWaveDataFile(const std::string& text);
    /// Throws std::runtime_error when a text isn't valid.
    StageWaveData GetPreview();
    /// Shows the preview, and copies it to the clipboard as text.
    void OnPreviewClick();

    void OnStart() override;

    AllowedUnitSetting unitSetting;
    StageWaveData stageWaveData;
    std::string previewText;

private:
    Ref<SpawnEditorView> view;

    FIELDS(SpawnEditorController, view);
};
REGISTER_COMPONENT(SpawnEditorController);
