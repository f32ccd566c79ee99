#pragma once

struct NoobSevenDayMissions;

/// The values of the column `missionType`.
enum class NoobSevenDaysMissionType {
    All,
    OpenChest,
    LevelClear,
    TrapUpGrade,
    RoleUpGrade,
    RoleSkillUpGrade,
    MonsterKill,
    EarlyRelease,
    VideoView,
    EquipmentUpGrade,
    GainGradeEquipment,  // its target is quality x 10 + stars + 1
    EquipmentCombine,
    TalentPointUse,
    LogInDays,
    GainGems,
    AccountLvTo,
    GainGradeTrap,
    EquipmentLvTo,
};

/// How far a mission of the seven days has come.
struct MissionProgress {
    const NoobSevenDayMissions* sheetMission = nullptr;
    int maxProgress = 1;
    int nowProgress = 0;

    bool IsComplete() const { return nowProgress == maxProgress; }
};

/// Measures the missions of the seven days against the save.
namespace SevenDayGoals {

NoobSevenDaysMissionType TypeOf(const NoobSevenDayMissions& mission);
bool IsKnown(const NoobSevenDayMissions& mission);
/// Throws when the mission is of no known type.
MissionProgress CheckMissionState(const NoobSevenDayMissions& mission);

}  // namespace SevenDayGoals
