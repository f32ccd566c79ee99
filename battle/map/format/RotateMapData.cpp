/*
 * Loads one map file on creation and logs its cells, then its weight layers, as quoted rows turned
 * clockwise.
 */
#include "battle/map/format/RotateMapData.h"

#include "battle/map/format/MapDataStruct.h"
#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

void RotateMapData::OnCreate() {
    const auto mapData = FromJson<MapDataStruct>(LoadText(mapText));
    if (mapData.Field) Log(Turned(*mapData.Field));
    if (!mapData.Weights) return;
    for (const auto& [layer, rows] : *mapData.Weights)
        Log(Turned(rows));
}

std::string RotateMapData::Turned(const std::vector<std::string>& rows) {
    std::string text = "\n";
    for (std::size_t col = 0; !rows.empty() && col < rows.front().size(); ++col) {
        text += '"';
        // Read from the bottom up, so "ab" above "cd" becomes "ca" and "db"; at() throws on a row
        // shorter than the first.
        for (auto row = rows.rbegin(); row != rows.rend(); ++row)
            text += row->at(col);
        text += "\",\n";
    }
    return text + ",";
}
