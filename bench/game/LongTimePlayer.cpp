#include "bench/game/LongTimePlayer.h"

#include <algorithm>

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/LevelSheets.h"

void PlayForYears(PlayerDataStruct& data) {
    data.gold = data.gem = 100'000;
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        if (level.id / 10000 == 1) data.missionProgress = std::max(data.missionProgress, level.id);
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
    const auto kinds = static_cast<int>(DataManager::Instance().GetRowDataList<Equipment>().size());
    for (int item = 0; item < 500; ++item) {
        data.equipAll.push_back(std::make_shared<BaseEquipItem>());
        data.equipAll.back()->Id = item % kinds;
        data.equipAll.back()->Level = item % 70;
    }
    for (int payment = 0; payment < 50; ++payment) {
        data.paymentTimeRecord.paymentinfoList.push_back(
            {LocalTime(std::chrono::hours(500'000)), "Pack14003", 2});
    }
}
