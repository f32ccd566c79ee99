#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "data/GameTypes.h"

// What a level spawns, as its file tells it: WaveData/<name>.txt. docs/waves.md explains it to those who
// write waves.

/// Units of one kind, one after the other. The generator of waves uses the other fields for its groups; it
/// turns them into plain entries before anybody else sees them.
struct SpawnData {
    float Interval = 0.0f;     // seconds before each unit
    float TimeOffset = -1.0f;  // groups: seconds after the start of the group before
    UnitType Type = UnitType::Count;
    std::vector<UnitType> Types;  // groups: the kinds of a round
    float TypeInterval = 0.0f;    // groups: seconds between these
    int Route = 0;
    std::vector<int> Routes;  // groups: the routes on which each kind of a round comes
    int Count = 0;            // 0 counts as one
    bool Shuffle = false;

    bool operator==(const SpawnData&) const = default;
};

struct WaveData {
    int Wave = 0;  // the generated wave that it changes, from 1
    bool ReplaceGeneratedWave = true;
    bool AppendToGeneratedWave = false;
    std::optional<std::vector<int>> SpawnPercentagePerRoute;
    float PostDelay = 0.0f;
    std::optional<std::vector<SpawnData>> Spawns;  // never null in a wave that was read
    bool HasBoss = false;
    UnitType Boss = UnitType::Count;
    int BossRoute = 0;

    // The routes of walking and of flying units. Only aircraft count as flying.
    std::set<int> LandUnitRoutes() const;
    std::set<int> FlyingUnitRoutes() const;
    /// Returns how many units of each kind come, in the order in which the kinds first come, without the
    /// boss.
    std::vector<std::pair<UnitType, std::int64_t>> CountKinds() const;

    bool operator==(const WaveData&) const = default;
};

struct StageWaveData {
    std::string title;     // seeds the generator; "Random": other waves each time
    float DF = 0.0f;       // difficulty, where there is no level row
    int MaxWaveCount = 0;  // generated waves; 0: by the difficulty
    std::optional<std::vector<UnitType>> allowedUnitTypes;
    bool UseOriginalWaves = false;  // play the waves as written; else they change generated ones
    std::vector<WaveData> Waves;

    // The routes that any of its waves takes
    std::set<int> LandUnitRoutes() const;
    std::set<int> FlyingUnitRoutes() const;

    bool operator==(const StageWaveData&) const = default;
};

/// Throws std::runtime_error with the place of the fault. The tables must be loaded: they say which kinds of
/// units there are.
StageWaveData ReadWaves(const std::string& text);

template <class Visitor>
void Describe(Visitor& visitor, SpawnData& record) {
    visitor("interval", record.Interval);
    visitor("timeOffset", record.TimeOffset);
    visitor("type", record.Type);
    visitor("types", record.Types);
    visitor("typeInterval", record.TypeInterval);
    visitor("route", record.Route);
    visitor("routes", record.Routes);
    visitor("count", record.Count);
    visitor("shuffle", record.Shuffle);
}

template <class Visitor>
void Describe(Visitor& visitor, WaveData& record) {
    visitor("wave", record.Wave);
    visitor("replaceGeneratedWave", record.ReplaceGeneratedWave);
    visitor("appendToGeneratedWave", record.AppendToGeneratedWave);
    visitor("spawnPercentagePerRoute", record.SpawnPercentagePerRoute);
    visitor("postDelay", record.PostDelay);
    visitor("spawn", record.Spawns);
    visitor("hasBoss", record.HasBoss);
    visitor("boss", record.Boss);
    visitor("boss_route", record.BossRoute);
}

template <class Visitor>
void Describe(Visitor& visitor, StageWaveData& record) {
    visitor("title", record.title);
    visitor("df", record.DF);
    visitor("maxWaveCount", record.MaxWaveCount);
    visitor("allowedUnitTypes", record.allowedUnitTypes);
    visitor("useOriginalWaves", record.UseOriginalWaves);
    visitor("waves", record.Waves);
}
