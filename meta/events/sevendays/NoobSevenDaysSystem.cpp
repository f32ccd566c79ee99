#include "meta/events/sevendays/NoobSevenDaysSystem.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/time/FrameTime.h"
#include "meta/events/sevendays/RedDot_MenuNoobSevenDays_Root.h"
#include "services/platform/DateText.h"
#include "ui/UIEvent.h"

void NoobSevenDaysSystem::InitSystem() {
    missions.clear();
    for (const NoobSevenDayMissions& row : DataManager::Instance().GetRowDataList<NoobSevenDayMissions>()) {
        if (SevenDayGoals::IsKnown(row))
            missions.push_back({.sheetMission = &row});
        else
            LogError("tables/NoobSevenDayMissions.csv: row " + std::to_string(row.id) +
                     " has no missionType");
    }
    CheckAllMissionStates();
    if (!std::exchange(isEnterIconOnshow, true)) Listen();
}

void NoobSevenDaysSystem::OnFrame() {
    if (!isEnterIconOnshow) return;
    nowCheckTime += Time().realDelta;
    if (!TryUnlockSystem() && nowCheckTime < CHECKTIME) return;
    nowCheckTime = 0.0f;
    CheckAllMissionStates();
}

bool NoobSevenDaysSystem::TryUnlockSystem() {
    NoobSevenDaysStruct& record = Record();
    if (record.hasUnlocked || !Tools::IsUnlockFunction(Feature::SevenDays)) return false;
    const LocalTime now = DeviceLocalTime();
    record.hasUnlocked = true;
    record.unlockServerTime = now;
    record.expireServerTime = now + NOOBSEVENDAYSSYSTEMDURATION;
    record.checkDay = 1;
    PlayerData::Instance().Save();
    return true;
}

bool NoobSevenDaysSystem::IsRunning() {
    return Tools::IsUnlockFunction(Feature::SevenDays) && GetTimeLeft().count() > 0;
}

std::chrono::milliseconds NoobSevenDaysSystem::GetTimeLeft() {
    const std::chrono::milliseconds left = Record().expireServerTime.time - DeviceLocalTime();
    return std::clamp<std::chrono::milliseconds>(left, {}, NOOBSEVENDAYSSYSTEMDURATION);
}

NoobSevenDaysStruct& NoobSevenDaysSystem::Record() {
    return PlayerData::Instance().data.noobSevenDaysStruct;
}

// ---- Counting

template <NoobSevenDaysMissionType Type>
void NoobSevenDaysSystem::OnChange() {
    CheckAllMissionStates(Type);
}

template <NoobSevenDaysMissionType Type, auto Counter>
void NoobSevenDaysSystem::OnCount() {
    Record().*Counter = Saturate32(std::int64_t{Record().*Counter} + 1);
    PlayerData::Instance().Save();
    CheckAllMissionStates(Type);
}

void NoobSevenDaysSystem::OnGainGem(int amount) {
    Record().gainGemNum = Saturate32(std::int64_t{Record().gainGemNum} + amount);
    CheckAllMissionStates(NoobSevenDaysMissionType::GainGems);
}

void NoobSevenDaysSystem::Listen() {
    using namespace UIEvent;
    using enum NoobSevenDaysMissionType;
    using Self = NoobSevenDaysSystem;
    using Counted = NoobSevenDaysStruct;
    const std::pair<std::string_view, void (Self::*)()> handlers[] = {
        {NoobSevenDays_OpenChest, &Self::OnCount<OpenChest, &Counted::openChestNum>},
        {NoobSevenDays_TrapUpGrade, &Self::OnChange<TrapUpGrade>},
        {NoobSevenDays_RoleUpGrade, &Self::OnChange<RoleUpGrade>},
        {NoobSevenDays_RoleSkillUpGrade, &Self::OnChange<RoleSkillUpGrade>},
        {NoobSevenDays_KillMonster, &Self::OnCount<MonsterKill, &Counted::killMonsterNum>},
        {NoobSevenDays_RaelyRelease, &Self::OnCount<EarlyRelease, &Counted::earlyReleaseNum>},
        {NoobSevenDays_VideoView, &Self::OnCount<VideoView, &Counted::videoNum>},
        {NoobSevenDays_EquipmentGain, &Self::OnChange<GainGradeEquipment>},
        {NoobSevenDays_EquipmentUpGrade, &Self::OnCount<EquipmentUpGrade, &Counted::equipmentUpGradeNum>},
        {NoobSevenDays_EquipmentCombine, &Self::OnCount<EquipmentCombine, &Counted::equipmentCombineNum>},
        {NoobSevenDays_TalentPointUse, &Self::OnCount<TalentPointUse, &Counted::talentPointUseNum>},
        {NoobSevenDays_GainTrap, &Self::OnChange<GainGradeTrap>},
        {NoobSevenDays_AccountLv, &Self::OnChange<AccountLvTo>},
        {NoobSevenDays_EquipmentLvTo, &Self::OnChange<EquipmentLvTo>},
    };
    for (const auto& [key, handler] : handlers)
        EventCenter::AddListener(key, this, handler);
    EventCenter::AddListener(NoobSevenDays_GainGem, this, &Self::OnGainGem);
}

void NoobSevenDaysSystem::CheckAllMissionStates(NoobSevenDaysMissionType type) {
    const bool isAll = type == NoobSevenDaysMissionType::All;
    bool areBadgesStale = isAll;  // refreshed only when needed, not at every kill
    for (MissionProgress& mission : missions) {
        if (!isAll && SevenDayGoals::TypeOf(*mission.sheetMission) != type) continue;
        const bool wasComplete = mission.IsComplete();
        mission = SevenDayGoals::CheckMissionState(*mission.sheetMission);
        areBadgesStale |= mission.IsComplete() != wasComplete;
    }
    if (areBadgesStale) RedDot_MenuNoobSevenDays_Root::UpdateNoobSevenDaysRedDot();
}

// ---- Claiming

std::vector<MissionProgress> NoobSevenDaysSystem::GetMissionsOf(int day) const {
    std::vector<MissionProgress> ofTheDay = missions;
    std::erase_if(ofTheDay,
                  [day](const MissionProgress& mission) { return mission.sheetMission->blongDay != day; });
    return ofTheDay;
}

ShowRewardItemState NoobSevenDaysSystem::GetState(const MissionProgress& mission) {
    if (std::ranges::count(Record().hasGotMissions, mission.sheetMission->id) > 0)
        return ShowRewardItemState::Done;
    const bool isReady = mission.IsComplete() && mission.sheetMission->blongDay <= Record().checkDay;
    return isReady ? ShowRewardItemState::Claim : ShowRewardItemState::Lock;
}

std::vector<ShowRewardData> NoobSevenDaysSystem::GetRewards(const NoobSevenDayMissions& mission) {
    std::vector<ShowRewardData> rewards =
        RewardsOfColumns(mission.rdTypeList, mission.rdValueKey, mission.rdValueList);
    rewards.resize(std::min<std::size_t>(rewards.size(), 2));
    return rewards;
}

Receipt NoobSevenDaysSystem::Claim(const NoobSevenDayMissions& mission) {
    return Settle({
        .check =
            [&] { return GetState(SevenDayGoals::CheckMissionState(mission)) == ShowRewardItemState::Claim; },
        .rewards = GetRewards(mission),
        .mark = [&] { Record().hasGotMissions.push_back(mission.id); },
        .afterGrant = [this] { CheckAllMissionStates(); },
    });
}

ShowRewardItemState NoobSevenDaysSystem::GetState(const NoobSevenDayStepRewards& step) {
    if (std::ranges::count(Record().hasGotStepRewards, step.vitalityNeed) > 0)
        return ShowRewardItemState::Done;
    return Record().vitalityValue >= step.vitalityNeed ? ShowRewardItemState::Claim
                                                       : ShowRewardItemState::Lock;
}

std::vector<ShowRewardData> NoobSevenDaysSystem::GetRewards(const NoobSevenDayStepRewards& step) {
    return RewardsOfColumns(step.rdTypeList, step.rdValueKey, step.rdValueList);
}

Receipt NoobSevenDaysSystem::Claim(const NoobSevenDayStepRewards& step) {
    return Settle({
        .source = DTLogEvent::common_source::noobSevenDay,
        .check = [&] { return GetState(step) == ShowRewardItemState::Claim; },
        .rewards = GetRewards(step),
        .mark = [&] { Record().hasGotStepRewards.push_back(step.vitalityNeed); },
        .afterGrant = RedDot_MenuNoobSevenDays_Root::UpdateNoobSevenDaysRedDot,
    });
}

bool NoobSevenDaysSystem::HasRewardOn(int day) const {
    const auto dayOf = [](const MissionProgress& mission) { return mission.sheetMission->blongDay; };
    if (!missions.empty() && std::ranges::count(missions, day, dayOf) == 0) LogError("Day day Error");
    return std::ranges::any_of(missions, [day](const MissionProgress& mission) {
        return mission.sheetMission->blongDay == day && GetState(mission) == ShowRewardItemState::Claim;
    });
}

bool NoobSevenDaysSystem::HasReward() const {
    const auto isReady = [](const auto& reward) { return GetState(reward) == ShowRewardItemState::Claim; };
    return std::ranges::any_of(missions, isReady) ||
           std::ranges::any_of(DataManager::Instance().GetRowDataList<NoobSevenDayStepRewards>(), isReady);
}
