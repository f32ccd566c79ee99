#include "tools/balance/MapThings.h"

#include <set>
#include <string_view>

namespace {

struct Removal {
    const char* thing;
    void (*apply)(MapDataStruct& map);
};

void Replace(MapDataStruct& map, std::string_view cells, char substitute) {
    for (std::string& row : *map.Field) {
        for (char& cell : row) {
            if (cells.find(cell) != std::string_view::npos) cell = substitute;
        }
    }
}

void RemoveRails(MapDataStruct& map, RailType type) {
    if (map.Rails) std::erase_if(*map.Rails, [type](const RailData& rail) { return rail.Type == type; });
}

void RemovePlatforms(MapDataStruct& map) {
    map.MovingPlatformDatas.reset();
    if (map.PrebuiltTrapDatas)
        std::erase_if(*map.PrebuiltTrapDatas,
                      [](const PrebuiltTrapData& trap) { return trap.FieldIndex > 0; });
}

constexpr Removal Removals[] = {
    {"carts", [](MapDataStruct& map) { RemoveRails(map, RailType::Cart); }},
    {"tunnels", [](MapDataStruct& map) { RemoveRails(map, RailType::Tunnel); }},
    {"sliding platforms", RemovePlatforms},
    {"rising platforms", [](MapDataStruct& map) { map.HeavyPlatformDatas.reset(); }},
    {"traps of the map", [](MapDataStruct& map) { map.PrebuiltTrapDatas.reset(); }},
    {"planks", [](MapDataStruct& map) { Replace(map, "#", '2'); }},  // as if they were broken
    {"loose walls", [](MapDataStruct& map) { Replace(map, "@", '1'); }},
    {"spikes", [](MapDataStruct& map) { Replace(map, "MW{}", '1'); }},
};

}  // namespace

std::vector<PoorerMap> TakeThingsOut(const MapDataStruct& map) {
    std::vector<PoorerMap> poorer;
    std::set<std::string> kinds;
    for (const DecorationData& thing : map.Decorations.value_or(std::vector<DecorationData>{})) {
        if (thing.Type) kinds.insert(*thing.Type);
    }
    for (const std::string& kind : kinds) {
        std::erase_if(*poorer.emplace_back(kind, map).map.Decorations,
                      [&](const DecorationData& thing) { return thing.Type == kind; });
    }
    for (const Removal& removal : Removals) {
        MapDataStruct without = map;
        removal.apply(without);
        if (without != map) poorer.push_back({removal.thing, std::move(without)});
    }
    return poorer;
}

bool HasWaterBesideFloor(const MapDataStruct& map) {
    constexpr int Enough = 3;
    const std::vector<std::string>& rows = *map.Field;
    const auto isWater = [&](std::size_t row, std::size_t col) {
        return row < rows.size() && col < rows[row].size() && rows[row][col] == '2';
    };
    int shores = 0;
    for (std::size_t row = 0; row < rows.size(); ++row) {
        for (std::size_t col = 0; col < rows[row].size(); ++col) {
            shores += rows[row][col] == '0' && (isWater(row - 1, col) || isWater(row + 1, col) ||
                                                isWater(row, col - 1) || isWater(row, col + 1));
        }
    }
    return shores >= Enough;
}
