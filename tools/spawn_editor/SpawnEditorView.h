#pragma once

#include "battle/map/waves/AllowedUnitSetting.h"
#include "battle/map/waves/StageWaveData.h"
#include "engine/ui/TextField.h"
#include "tools/editors/FileField.h"
#include "tools/editors/RowList.h"
#include "ui/pages/BaseWindow.h"

/// The lists and the preview of the spawn editor. Reading them throws std::runtime_error when a text isn't
/// valid.
class SpawnEditorView final : public BaseWindow {
public:
    void Show(const AllowedUnitSetting& setting);
    void Show(const StageWaveData& stage);
    AllowedUnitSetting ReadSetting() const;
    /// Reads the lists into the record that they show, which also holds what they don't show, such as bosses.
    StageWaveData ReadWaves(StageWaveData stage) const;
    /// `drawn` holds the kinds of units for a level that has no list of its own.
    void ShowPreview(const std::vector<UnitType>& drawn, const StageWaveData& stage);

    void OnStart() override;
    void OnFrame() override;

    Ref<Button> loadBtn, saveBtn;              // for settings
    Ref<Button> loadConfigBtn, saveConfigBtn;  // for waves
    Ref<FileField> file;
    Ref<Button> previewBtn;

private:
    void MatchAllLines();
    void FocusNextField();

    std::size_t groupCount = 0;
    std::size_t waveCount = 0;

    Ref<Object> topPanel;
    Ref<RowList> typesList;
    Ref<Object> minRule;
    Ref<Object> maxRule;
    Ref<Button> minAdd, maxAdd;  // each stands in the place of a rule that was removed
    Ref<RowList> elitistList;
    Ref<RowList> allowedUnitList;
    Ref<RowList> wavesList;
    Ref<Object> previewKinds;
    Ref<Object> previewWaves;

    FIELDS(SpawnEditorView, loadBtn, saveBtn, loadConfigBtn, saveConfigBtn, file, previewBtn, topPanel,
           typesList, minRule, maxRule, minAdd, maxAdd, elitistList, allowedUnitList, wavesList, previewKinds,
           previewWaves);
};
REGISTER_COMPONENT(SpawnEditorView);
