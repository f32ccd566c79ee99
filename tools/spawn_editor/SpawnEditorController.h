#pragma once

#include "tools/spawn_editor/SpawnEditorView.h"

/// The root of the spawn editor: builds the settings of the waves' generator and a level's wave record from
/// the lists, and shows what the battle would make of them. Nothing of it outlasts the scene; nonsense is
/// logged and changes nothing.
class SpawnEditorController final : public Component {
public:
    void SaveConfig();
    /// Also tells of each entry whose unit isn't among the allowed ones.
    void SaveWaveData();
    void OnOpenFile(const std::string& text);
    void OnOpenWaveDataFile(const std::string& text);
    /// Throws std::runtime_error at nonsense.
    StageWaveData GetPreview();
    /// The preview also goes to the clipboard, as a text.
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
