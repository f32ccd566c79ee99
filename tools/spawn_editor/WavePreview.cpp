#include "tools/spawn_editor/WavePreview.h"

#include <algorithm>

#include "data/tables/DataManager.h"
#include "data/tables/UnitSheets.h"

namespace {

const std::string& SheetNameOf(UnitType type) {
    return DataManager::Instance().GetUnitSheetByType(type)->name;
}

}  // namespace

std::vector<std::pair<UnitType, std::int64_t>> WavePreview::UnitsOf(const WaveData& wave) {
    std::vector<std::pair<UnitType, std::int64_t>> units;
    for (const SpawnData& spawn : *wave.Spawns) {
        auto kind = std::ranges::find(units, spawn.Type, &std::pair<UnitType, std::int64_t>::first);
        if (kind == units.end()) kind = units.emplace(units.end(), spawn.Type, 0);
        kind->second += std::max(spawn.Count, 1);
    }
    return units;
}

std::string WavePreview::TextOf(const std::vector<UnitType>& drawn, const StageWaveData& stage) {
    std::string text = "本局所有怪物类型：";
    for (const UnitType type : drawn)
        text += SheetNameOf(type) + " ";
    text += "\n总波数: " + std::to_string(stage.Waves.size()) + "\n";
    for (const WaveData& wave : stage.Waves) {
        text += "第" + std::to_string(wave.Wave) + "波  所有怪: ";
        for (const auto& [type, count] : UnitsOf(wave))
            text += SheetNameOf(type) + " " + std::to_string(count) + " ";
        text += "\n";
    }
    return text;
}
