#pragma once

#include <vector>

/// Units that fill up a small wave.
struct AllowedUnitMinMax {
    int Id = 0;           // unit row
    float WavaDF = 0.0f;  // the early rule holds before this wave, the late one above this difficulty
    int NumLimit = 0;     // a wave with fewer units is small
    int NumMin = 0;
    int NumMax = 0;       // exclusive
    bool IsFill = false;  // adds units up to the limit, instead of a random number
};

/// A group that may be added to a wave.
struct AllowedElitistUnit {
    int Id = 0;           // unit row
    float WavaDF = 0.0f;  // from this wave on
    int NumMin = 0;
    int NumMax = 0;            // exclusive
    float Probability = 0.0f;  // percent
};

/// Which units generated waves are made of. The game's own are in `MapConstants::ConfigText`.
struct AllowedUnitSetting {
    std::vector<std::vector<int>> UnitSetting;  // unit rows by tier; the last list is for all difficulties
    std::vector<float> DifficultyFactorList;    // difficulties that open the tiers from the second on
    AllowedUnitMinMax UnitTypeMin;
    AllowedUnitMinMax UnitTypeMax;
    std::vector<AllowedElitistUnit> allowedElitistUnit;

    static AllowedUnitSetting OfTheGame();
};

template <class Visitor>
void Describe(Visitor& visitor, AllowedUnitMinMax& record) {
    visitor("id", record.Id);
    visitor("wavaDF", record.WavaDF);
    visitor("numLimit", record.NumLimit);
    visitor("numMin", record.NumMin);
    visitor("numMax", record.NumMax);
    visitor("isFill", record.IsFill);
}

template <class Visitor>
void Describe(Visitor& visitor, AllowedElitistUnit& record) {
    visitor("id", record.Id);
    visitor("wavaDF", record.WavaDF);
    visitor("numMin", record.NumMin);
    visitor("numMax", record.NumMax);
    visitor("probability", record.Probability);
}

template <class Visitor>
void Describe(Visitor& visitor, AllowedUnitSetting& record) {
    visitor("unitSetting", record.UnitSetting);
    visitor("difficultyFactorList", record.DifficultyFactorList);
    visitor("unitTypeMin", record.UnitTypeMin);
    visitor("unitTypeMax", record.UnitTypeMax);
    visitor("allowedElitistUnit", record.allowedElitistUnit);
}
