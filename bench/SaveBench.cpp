#include <benchmark/benchmark.h>

#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Registration.h"
#include "engine/system/Preferences.h"

namespace {

/// Everything won and owned: 500 items, all cards, heroes, talents and levels.
void PlayForYears(PlayerDataStruct& data) {
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        data.missionStar[level.id] = 3;
        data.IAP_LogEventData.levelPlayCount[level.id] = 12;
        data.rankingData.chapterRankingDic[level.id].usedTraps.resize(5);
    }
    for (int trap = 0; trap < TrapTypeCount; ++trap) {
        const auto type = static_cast<TrapType>(trap);
        if (trap > 2) data.cardCollection.push_back(type);
        data.cardCount[type] = data.trapLv[type] = 55;
        data.cardQuality[type] = 4;
        data.redDot_Data.card_trap_redDotDic[5001 + trap] = {5001 + trap, true};
    }
    for (int role = 0; role < RoleTypeCount; ++role) {
        for (int skill = 0; skill < 4; ++skill) {
            data.roleDatas[static_cast<RoleType>(role)]
                .skillLv[static_cast<SkillType>(1101 + 20 * role + skill)] = 9;
        }
    }
    data.talentStudy.assign(TalentTypeCount, 10);
    for (int unit = 0; unit < UnitTypeCount; ++unit) {
        data.meetUnits.push_back(2001 + unit);
        data.handBookStruct.hasMetUnitid[2001 + unit] = LocalTime(std::chrono::hours(500'000 + unit));
    }
    for (int item = 0; item < 500; ++item) {
        data.equipAll.push_back(std::make_shared<BaseEquipItem>());
        data.equipAll.back()->Id = item % 29;
        data.equipAll.back()->Level = item % 70;
    }
    for (int payment = 0; payment < 50; ++payment) {
        data.paymentTimeRecord.paymentinfoList.push_back(
            {LocalTime(std::chrono::hours(500'000)), "Pack14003", 2});
    }
}

}  // namespace

/// What a frame pays for writing the save of a long-time player.
static void WriteSave(benchmark::State& state) {
    static const bool isRegistered = (RegisterTypes(), true);
    benchmark::DoNotOptimize(isRegistered);
    DataManager::Instance().Init();
    PlayerData& player = PlayerData::Instance();
    player.Init();
    PlayForYears(player.data);
    for (auto _ : state) {
        player.Save();
        player.SaveNow();
    }
    state.counters["bytes"] = static_cast<double>(player.ToText().size());
    EndSingletons();
}
BENCHMARK(WriteSave)->Unit(benchmark::kMicrosecond);

static void GetDamage(benchmark::State& state) {
    struct Target final : DamageTarget {
        UnitDefence defence;
        UnitDefence* FindDefence() override { return &defence; }
        bool IsDie() const override { return false; }
    };
    std::array<Target, 64> units;
    int hit = 0;
    for (auto _ : state) {
        ++hit;
        benchmark::DoNotOptimize(CalcUtility::GetDamage(units[static_cast<std::size_t>(hit % 64)], 100.0f,
                                                        AttackType::Magic, hit % 29));
    }
}
BENCHMARK(GetDamage);
