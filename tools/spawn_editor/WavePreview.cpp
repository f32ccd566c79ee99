/*
 * Writes the drawn kinds on one line, the number of waves on the next, and then a line for each
 * wave with its kinds and their counts.
 */
#include "tools/spawn_editor/WavePreview.h"

#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"

namespace {

// The type must have a row in the unit sheet. The name is returned by reference and stays owned by
// the table.
const std::string& SheetNameOf(UnitType type) {
    return DataManager::Instance().GetUnitSheetByType(type)->name;
}

}  // namespace

std::string WavePreview::TextOf(const std::vector<UnitType>& drawn, const StageWaveData& stage) {
    std::string text = "本局所有怪物类型：";
    for (const UnitType type : drawn)
        text += SheetNameOf(type) + " ";
    text += "\n总波数: " + std::to_string(stage.Waves.size()) + "\n";
    for (const WaveData& wave : stage.Waves) {
        text += "第" + std::to_string(wave.Wave) + "波  所有怪: ";
        for (const auto& [type, count] : wave.CountKinds())
            text += SheetNameOf(type) + " " + std::to_string(count) + " ";
        text += "\n";
    }
    return text;
}
