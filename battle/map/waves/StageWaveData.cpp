#include "battle/map/waves/StageWaveData.h"

#include <algorithm>
#include <map>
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

void CheckWave(const WaveData& wave, const std::string& place) {
    if (!wave.Spawns) throw std::runtime_error(place + " has no \"spawn\"");
    for (std::size_t i = 0; i < wave.Spawns->size(); ++i)
        CheckType((*wave.Spawns)[i].Type, place + ", \"spawn\", entry " + std::to_string(i + 1));
    if (wave.HasBoss) CheckType(wave.Boss, place + ", \"boss\"");
}

}  // namespace

StageWaveData ReadWaves(const std::string& text) {
    StageWaveData stage;
    ReadJson(WithKnownKeys(ParseJson(text)), stage);
    for (std::size_t i = 0; i < stage.Waves.size(); ++i)
        CheckWave(stage.Waves[i], "\"waves\", entry " + std::to_string(i + 1));
    for (const UnitType type : stage.allowedUnitTypes.value_or(std::vector<UnitType>()))
        CheckType(type, "\"allowedUnitTypes\"");
    return stage;
}
