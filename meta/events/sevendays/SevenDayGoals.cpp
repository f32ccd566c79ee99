/*
 * Turns a row of the mission table into progress by reading the save. Some missions use the
 * event's own counters, others the player's present state, such as levels, equipment and cards.
 * CheckMissionState picks the source by mission type and gives back either a capped count or a
 * plain yes or no. It keeps no state between calls, and IsKnown tells beforehand whether a type
 * has a case here.
 */
#include "meta/events/sevendays/SevenDayGoals.h"

#include <algorithm>
#include <stdexcept>

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/TrapSheets.h"

namespace {

template <class Type, class Measure>
int HighestOfAll(Measure measure) {
    // Type must run from 0 to Count without gaps, as each number is cast to a value. The result is
    // never below 0.
    int highest = 0;
    for (int type = 0; type < static_cast<int>(Type::Count); ++type)
        highest = std::max(highest, measure(static_cast<Type>(type)));
    return highest;
}

int HighestSkillLevel(RoleType hero) {
    const GameRole* row = DataManager::Instance().GetRoleSheetByType(hero);
    // A hero without a table row counts as level 0, so the walk over all heroes goes on.
    if (!row) return 0;
    int highest = 0;
    for (const int skill : row->SkillList)
        highest =
            std::max(highest, PlayerData::Instance().GetRoleSkillLv(hero, static_cast<SkillType>(skill)));
    return highest;
}

template <class Measure>
int HighestOfEquipment(Measure measure) {
    int highest = 0;
    for (const EquipItem& item : PlayerData::Instance().data.equipAll)
        highest = std::max(highest, measure(*item));
    return highest;
}

int GradeNumberOf(const BaseEquipItem& item) {
    // Quality 3 without stars gives 31, and quality 2 with 9 stars gives 30. Quality therefore
    // outweighs stars as long as there are fewer than 10 of them.
    return static_cast<int>(item.Quality) * 10 + item.Star + 1;
}

bool HasTrapOfGrade(int grade) {
    return std::ranges::any_of(PlayerData::Instance().data.cardQuality, [grade](const auto& card) {
        const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(card.first);
        // The grade must match exactly; a card of a higher grade doesn't count. Cards without a
        // table row are passed over.
        return row && row->cardQuality == grade;
    });
}

}  // namespace

// The cast checks nothing, so a number from the table may lie outside the enum. IsKnown tests for
// that.
NoobSevenDaysMissionType SevenDayGoals::TypeOf(const NoobSevenDayMissions& mission) {
    return static_cast<NoobSevenDaysMissionType>(mission.missionType);
}

bool SevenDayGoals::IsKnown(const NoobSevenDayMissions& mission) {
    using enum NoobSevenDaysMissionType;
    // Relies on All being the first value and EquipmentLvTo the last. A type added behind it needs
    // this bound moved as well as a case in CheckMissionState.
    return TypeOf(mission) > All && TypeOf(mission) <= EquipmentLvTo;
}

MissionProgress SevenDayGoals::CheckMissionState(const NoobSevenDayMissions& mission) {
    const PlayerData& player = PlayerData::Instance();
    const NoobSevenDaysStruct& counted = player.data.noobSevenDaysStruct;
    const int need = mission.needValue;
    // The cap matters because IsComplete compares for equality: 12 chests of 10 must become 10 of
    // 10.
    const auto upTo = [&](int value) { return MissionProgress{&mission, need, std::min(value, need)}; };
    // Here the target is a level or a grade and not an amount, so the progress runs from 0 to 1: a
    // target of 33 shows as 0 of 1 until it is met.
    const auto whether = [&](bool isDone) { return MissionProgress{&mission, 1, isDone ? 1 : 0}; };
    using enum NoobSevenDaysMissionType;
    switch (TypeOf(mission)) {
        case OpenChest:
            return upTo(counted.openChestNum);
        case LevelClear:
            return whether(player.data.missionProgress >= need);
        case TrapUpGrade:
            return upTo(HighestOfAll<TrapType>([&](TrapType trap) { return player.GetTrapLv(trap); }));
        case RoleUpGrade:
            return upTo(HighestOfAll<RoleType>([&](RoleType hero) { return player.GetRoleLv(hero); }));
        case RoleSkillUpGrade:
            return upTo(HighestOfAll<RoleType>(HighestSkillLevel));
        case MonsterKill:
            return upTo(counted.killMonsterNum);
        case EarlyRelease:
            return upTo(counted.earlyReleaseNum);
        case VideoView:
            return upTo(counted.videoNum);
        case EquipmentUpGrade:
            return upTo(counted.equipmentUpGradeNum);
        case GainGradeEquipment:
            // Better equipment also fulfils this one, unlike the trap's grade below.
            return whether(HighestOfEquipment(GradeNumberOf) >= need);
        case EquipmentCombine:
            return upTo(counted.equipmentCombineNum);
        case TalentPointUse:
            return upTo(counted.talentPointUseNum);
        case LogInDays:
            return upTo(counted.checkDay);
        case GainGems:
            return upTo(counted.gainGemNum);
        case AccountLvTo:
            return upTo(player.data.level);
        case GainGradeTrap:
            return whether(HasTrapOfGrade(need));
        case EquipmentLvTo:
            return upTo(HighestOfEquipment([](const BaseEquipItem& item) { return item.Level; }));
        case All:
            break;
    }
    // Reached by All and by numbers outside the enum.
    throw std::runtime_error("CheckMissionState Error");
}
