#include "battle/map/waves/StageWaveData.h"

#include <algorithm>
#include <map>
#include <span>
#include <stdexcept>

#include "data/tables/DataManager.h"
#include "engine/base/Json.h"

namespace {

std::string InLowerCase(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
}

/// The keys of all records, by their lower-case form: files may write them in any case.
struct KeyNames {
    std::map<std::string, std::string> names;

    template <class Field>
    void operator()(std::string_view name, Field&) {
        names[InLowerCase(std::string(name))] = name;
    }
};

const std::map<std::string, std::string>& AllKeys() {
    static const std::map<std::string, std::string> names = [] {
        KeyNames keys;
        StageWaveData stage;
        WaveData wave;
        SpawnData spawn;
        Describe(keys, stage);
        Describe(keys, wave);
        Describe(keys, spawn);
        return keys.names;
    }();
    return names;
}

Json WithKnownKeys(const Json& json) {
    if (!json.is_object() && !json.is_array()) return json;
    Json result = json.is_object() ? Json::object() : Json::array();
    for (const auto& [key, value] : json.items()) {
        if (json.is_array()) {
            result.push_back(WithKnownKeys(value));
            continue;
        }
        const auto known = AllKeys().find(InLowerCase(key));
        result[known == AllKeys().end() ? key : known->second] = WithKnownKeys(value);
    }
    return result;
}

void CheckType(UnitType type, const std::string& place) {
    if (DataManager::Instance().GetUnitSheetByType(type)) return;
    throw std::runtime_error(place + ": there is no unit " + std::to_string(static_cast<int>(type)));
}

void CheckRange(double value, int most, const std::string& place) {
    if (value < 0.0 || value > most)
        throw std::runtime_error(place + " must be from 0 to " + std::to_string(most));
}

void CheckSpawn(const SpawnData& spawn, const std::string& place) {
    constexpr int mostUnits = 1000, longestSeconds = 600;
    CheckType(spawn.Type, place);
    for (const UnitType type : spawn.Types)
        CheckType(type, place + ", \"types\"");
    CheckRange(std::max(spawn.Count, 0), mostUnits, place + ": \"count\"");
    CheckRange(std::max(spawn.Interval, 0.0f), longestSeconds, place + ": \"interval\"");
}

void CheckWave(const WaveData& wave, const std::string& place) {
    if (!wave.Spawns) throw std::runtime_error(place + " has no \"spawn\"");
    for (std::size_t i = 0; i < wave.Spawns->size(); ++i)
        CheckSpawn((*wave.Spawns)[i], place + ", \"spawn\", entry " + std::to_string(i + 1));
    if (wave.HasBoss) CheckType(wave.Boss, place + ", \"boss\"");
    for (const int share : wave.SpawnPercentagePerRoute.value_or(std::vector<int>()))
        CheckRange(share, 100, place + ": \"spawnPercentagePerRoute\"");
}

std::set<int> RoutesTaken(std::span<const WaveData> waves, bool byAir) {
    const auto goesSo = [byAir](UnitType type) { return (type == UnitType::Aircraft) == byAir; };
    std::set<int> routes;
    for (const WaveData& wave : waves) {
        for (const SpawnData& spawn : *wave.Spawns) {
            if (spawn.Types.empty() ? !goesSo(spawn.Type) : std::ranges::none_of(spawn.Types, goesSo))
                continue;
            if (spawn.Routes.empty()) routes.insert(spawn.Route);
            routes.insert(spawn.Routes.begin(), spawn.Routes.end());
        }
    }
    return routes;
}

}  // namespace

std::set<int> WaveData::LandUnitRoutes() const {
    return RoutesTaken({this, 1}, false);
}
std::set<int> WaveData::FlyingUnitRoutes() const {
    return RoutesTaken({this, 1}, true);
}
std::set<int> StageWaveData::LandUnitRoutes() const {
    return RoutesTaken(Waves, false);
}
std::set<int> StageWaveData::FlyingUnitRoutes() const {
    return RoutesTaken(Waves, true);
}

std::vector<std::pair<UnitType, std::int64_t>> WaveData::CountKinds() const {
    std::vector<std::pair<UnitType, std::int64_t>> units;
    for (const SpawnData& spawn : *Spawns) {
        auto kind = std::ranges::find(units, spawn.Type, &std::pair<UnitType, std::int64_t>::first);
        if (kind == units.end()) kind = units.emplace(units.end(), spawn.Type, 0);
        kind->second += std::max(spawn.Count, 1);
    }
    return units;
}

StageWaveData ReadWaves(const std::string& text) {
    constexpr int highestDifficulty = 1000;  // the last level has less than 20
    StageWaveData stage;
    ReadJson(WithKnownKeys(ParseJson(text)), stage);
    CheckRange(std::max(stage.DF, 0.0f), highestDifficulty, "\"df\"");
    if (stage.MaxWaveCount < 0) throw std::runtime_error("\"maxWaveCount\" is below 0");
    if (stage.UseOriginalWaves && stage.Waves.empty())
        throw std::runtime_error("there is no wave in \"waves\"");
    for (std::size_t i = 0; i < stage.Waves.size(); ++i)
        CheckWave(stage.Waves[i], "\"waves\", entry " + std::to_string(i + 1));
    for (const UnitType type : stage.allowedUnitTypes.value_or(std::vector<UnitType>()))
        CheckType(type, "\"allowedUnitTypes\"");
    return stage;
}
