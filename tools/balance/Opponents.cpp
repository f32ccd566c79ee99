#include "tools/balance/Opponents.h"

#include <algorithm>

#include "battle/map/waves/SpawnManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/UnitSheets.h"

Opponents::Opponents(std::span<const WaveData> waves) : Opponents() {
    float heads = 0.0f, health = 0.0f, squares = 0.0f, pastArmour = 0.0f, pastWards = 0.0f;
    const auto add = [&](UnitType type, float count) {
        const UnitSheet* const row = DataManager::Instance().GetUnitSheetByType(type);
        if (!row) return;
        heads += count;
        health += count * row->HP;
        squares += count * row->HP * row->HP;
        kinds.push_back({row->mass, count * row->HP});
        pastArmour += count * row->HP * (1.0f - row->physicResistance);
        pastWards += count * row->HP * (1.0f - row->magicResistance);
    };
    for (const WaveData& wave : waves) {
        if (wave.HasBoss) add(wave.Boss, 1.0f);
        for (const auto& [type, count] : wave.CountKinds())
            add(type, static_cast<float>(count));
    }
    if (health <= 0.0f) return;
    meanHealth = health / heads;
    healthStruck = squares / health;
    shares[static_cast<std::size_t>(AttackType::Physic)] = pastArmour / health;
    shares[static_cast<std::size_t>(AttackType::Magic)] = pastWards / health;
}

float Opponents::HealthStruck(float difficulty) const {
    return CalcUtility::CalculateUnitHp(healthStruck, difficulty, 1.0f);
}

float Opponents::ShareUpTo(float mass) const {
    float all = 0.0f, light = 0.0f;
    for (const Kind& kind : kinds) {
        all += kind.health;
        if (kind.mass <= mass) light += kind.health;
    }
    return all > 0.0f ? light / all : 1.0f;
}

Opponents Opponents::In(const Levels& level) {
    const StageWaveData file = ReadWaves(DataManager::Instance().GetWaveData(level.MonsterFile));
    SpawnManager waves;
    waves.Init(level.df, file.title, AllowedUnitSetting::OfTheGame(), file);
    return Opponents(waves.GetStageData().Waves);
}
