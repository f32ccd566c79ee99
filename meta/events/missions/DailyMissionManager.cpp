#include "meta/events/missions/DailyMissionManager.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "engine/base/Log.h"
#include "meta/events/missions/ActivityChests.h"
#include "meta/events/missions/DailyMission.h"
#include "meta/events/missions/DailyMissionTips.h"
#include "meta/events/missions/RedDot_MenuDailyMission_Root.h"
#include "meta/heroes/cards/CardGrowth.h"
#include "meta/heroes/roster/Heroes.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"

namespace {

constexpr int CommunityMission = 16026, BindingMission = 16035;
constexpr int FirstMissionId = 16000;  // lower ids are those of an older table
constexpr int OlderIdOffset = 3000;    // added to an older id, it gives the new one

/// Missions that need a feature.
constexpr std::pair<DailyMissionType, Feature> NeededFeatures[] = {
    {DailyMissionType::QuickAFKBonus, Feature::IdleRewards},
    {DailyMissionType::LevelPassDungeon, Feature::GoldDungeon},
    {DailyMissionType::UseVideoBuff, Feature::Blessings},
    {DailyMissionType::LevelPassChallenge, Feature::EndlessChallenge},
};

const DailyTasks* FindMissionRow(int id) {
    return DataManager::Instance().GetData<DailyTasks>(id);
}

bool HasHeroLevelLeft(const RoleData& hero) {
    return hero.Lv < DataManager::Instance().GameLimit().role_maxLv;
}

bool HasSkillLevelLeft(const RoleData& hero) {
    return std::ranges::any_of(hero.skillLv,
                               [](const auto& skill) { return skill.second < Heroes::SkillLevelCap; });
}

bool CanBeDone(DailyMissionType type) {
    const PlayerData& player = PlayerData::Instance();
    const PlayerDataStruct& save = player.data;
    const auto anyHero = [&save](bool (*fits)(const RoleData&)) {
        return std::ranges::any_of(save.roleDatas, [fits](const auto& hero) { return fits(hero.second); });
    };
    switch (type) {
        case DailyMissionType::JoinDiscord:
            return !save.gotoDiscord;
        case DailyMissionType::BindingGoogle:
            return !save.bindingGoogleMission;
        case DailyMissionType::UpgradeCardLevel:
            return std::ranges::any_of(save.cardCollection, CardGrowth::HasLevelLeft);
        case DailyMissionType::UpgradeTrapCharacter:  // a card of the lowest grade learns no trait
            return std::ranges::any_of(save.cardCollection,
                                       [&player](TrapType trap) { return player.GetCardQuality(trap) > 0; });
        case DailyMissionType::UpgradeRole:
            return anyHero(HasHeroLevelLeft);
        case DailyMissionType::UpgradeRoleSkill:
            return anyHero(HasSkillLevelLeft);
        default:
            return std::ranges::none_of(NeededFeatures, [type](const auto& need) {
                return need.first == type && !Tools::IsUnlockFunction(need.second);
            });
    }
}

int WeightOf(const DailyTasks* row) {
    return std::max(row->weight >= 1 ? row->weight : row->passWeight, 0);
}

/// Draws rows by their weight, each at most once.
std::vector<const DailyTasks*> GetRandomItemList(std::vector<const DailyTasks*> candidates, int count) {
    int total = 0;
    for (const DailyTasks* row : candidates)
        total += WeightOf(row);
    std::vector<const DailyTasks*> picked;
    while (total > 0 && std::ssize(picked) < count) {
        int rest = Tools::RandomNum(1, total + 1);
        const auto hit = std::ranges::find_if(
            candidates, [&](const DailyTasks* row) { return (rest -= WeightOf(row)) <= 0; });
        total -= WeightOf(*hit);
        picked.push_back(*hit);
        candidates.erase(hit);
    }
    return picked;
}

/// Makes the missions of a list from the save. Entries without a row, or whose row now belongs to the other
/// list, are removed from the save.
DailyMissionManager::Missions MakeMissions(std::vector<DailyMissionStruct>& entries, bool isWeekly) {
    DailyMissionManager::Missions missions;
    std::vector<DailyMissionStruct> kept;
    for (DailyMissionStruct entry : entries) {
        const DailyTasks* row = FindMissionRow(entry.sheetId);
        if (!row && entry.sheetId < FirstMissionId) row = FindMissionRow(entry.sheetId + OlderIdOffset);
        if (!row || (row->missionGroup == static_cast<int>(MissionGroup::Weekly)) != isWeekly) continue;
        entry.sheetId = row->id;
        missions.push_back(std::make_unique<DailyMission>(*row, kept.size()));
        kept.push_back(entry);
    }
    entries = std::move(kept);
    return missions;
}

}  // namespace

DailyMissionManager::DailyMissionManager() = default;
DailyMissionManager::~DailyMissionManager() = default;

void DailyMissionManager::Init() {
    if (!std::exchange(isInit, true))
        SocialManager::Instance().OnCloseADEvent += {this, &DailyMissionManager::OnCloseAD};
    LoadMission();
}

void DailyMissionManager::OnCloseAD(bool isWatched) {
    if (!isWatched) return;
    ReportProgress(DailyMissionType::WatchADS, 1);
    EventCenter::Broadcast(UIEvent::NoobSevenDays_VideoView);
}

void DailyMissionManager::LoadMission() {
    PlayerData& player = PlayerData::Instance();
    DailyMissionData& record = player.GetDailyMissionData();
    if (record.dailyMissionStructs.empty() || record.dailyMissionStructs.front().sheetId < FirstMissionId)
        GenerateTodayMission();
    if (record.weekMissionStructs.empty()) GenerateWeekMission();
    dmList = MakeMissions(record.dailyMissionStructs, false);
    weeklyList = MakeMissions(record.weekMissionStructs, true);
    for (const auto& mission : dmList) {
        if (mission->Type() == DailyMissionType::JoinDiscord && player.data.gotoDiscord &&
            !mission->IsComplete())
            mission->Change();
    }
    UpdateDoneAllMissionProgress();
    ReportProgress(DailyMissionType::LoginGame, 1);
    player.Save();
    RedDot_MenuDailyMission_Root::UpdateAll();
}

void DailyMissionManager::DynamicUpdateMission() {
    PlayerData& player = PlayerData::Instance();
    SignInData& days = player.data.signInData;
    days.totalSignInCount =
        std::max(std::min(days.totalSignInCount + 1, days.accumulateSignInRewardNum + 2), 0);
    player.ClearDailyMission();
    LoadMission();
}

// ---- Drawing

void DailyMissionManager::GenerateTodayMission() {
    PlayerDataStruct& save = PlayerData::Instance().data;
    std::vector<DailyMissionStruct>& today = save.dailyMission.dailyMissionStructs;
    today.clear();
    refreshExistMissionType.clear();
    if (!save.gotoDiscord) today.push_back({.sheetId = CommunityMission, .isRH = true});
    if (!save.bindingGoogleMission) today.push_back({.sheetId = BindingMission, .isRH = true});

    const std::pair<MissionGroup, int> wanted[] = {
        {MissionGroup::Normal, MAX_DAILY_MISSION_COUNT - static_cast<int>(today.size())},
        {MissionGroup::Video, MAX_AD_MISSION_COUNT},
        {MissionGroup::Pass, MAX_PASS_MISSION_COUNT}};
    for (const auto& [group, count] : wanted) {
        for (const DailyTasks* row : GetRandomItemList(GetCandidates(group), count)) {
            if (group == MissionGroup::Normal) refreshExistMissionType.push_back(row->missionType);
            today.push_back({.sheetId = row->id});
        }
    }
}

void DailyMissionManager::GenerateWeekMission() {
    for (const DailyTasks& row : DataManager::Instance().GetRowDataList<DailyTasks>()) {
        if (row.missionGroup == static_cast<int>(MissionGroup::Weekly))
            PlayerData::Instance().data.dailyMission.weekMissionStructs.push_back({.sheetId = row.id});
    }
}

std::vector<const DailyTasks*> DailyMissionManager::GetCandidates(MissionGroup group) const {
    std::vector<int> had = group == MissionGroup::Normal ? refreshExistMissionType : std::vector<int>();
    for (const DailyMissionStruct& entry : PlayerData::Instance().data.dailyMission.dailyMissionStructs) {
        const DailyTasks* row = FindMissionRow(entry.sheetId);
        if (row && row->missionGroup == static_cast<int>(group)) had.push_back(row->missionType);
    }
    std::vector<const DailyTasks*> candidates;
    for (const DailyTasks& row : DataManager::Instance().GetRowDataList<DailyTasks>()) {
        if (row.missionGroup == static_cast<int>(group) && std::ranges::count(had, row.missionType) == 0 &&
            CanBeDone(static_cast<DailyMissionType>(row.missionType)))
            candidates.push_back(&row);
    }
    return candidates;
}

const DailyTasks* DailyMissionManager::DrawReplacement(const DailyMission& mission) {
    const std::vector<const DailyTasks*> drawn = GetRandomItemList(GetCandidates(mission.Group()), 1);
    if (drawn.empty()) return nullptr;
    if (mission.Group() == MissionGroup::Normal)
        refreshExistMissionType.push_back(drawn.front()->missionType);
    return drawn.front();
}

// ---- Progress

void DailyMissionManager::ReportCommunityVisit() {
    ReportProgress(DailyMissionType::JoinDiscord, 1);
    PlayerData::Instance().data.gotoDiscord = true;
    PlayerData::Instance().Save();
}

void DailyMissionManager::ReportProgress(DailyMissionType type, int increment) {
    DailyMissionManager* manager = FindInstance();
    if (!manager || !Tools::IsUnlockFunction(Feature::DailyMissions)) return;
    if (type == DailyMissionType::DoneAllMission) return manager->UpdateDoneAllMissionProgress();
    for (const Missions* missions : {&manager->weeklyList, &manager->dmList}) {
        for (const auto& mission : *missions) {
            if (mission->Type() == type && mission->AddProgress(increment)) PlayerData::Instance().Save();
        }
    }
}

/// Updates the mission that asks for all others. It counts claims, so it is complete without showing a
/// banner.
void DailyMissionManager::UpdateDoneAllMissionProgress() {
    const auto isOfAll = [](const auto& mission) {
        return mission->Type() == DailyMissionType::DoneAllMission;
    };
    const auto claimed = std::ranges::count_if(dmList, [&](const auto& mission) {
        return mission->IsSendReward() && mission->Group() != MissionGroup::Pass && !isOfAll(mission);
    });
    for (const auto& mission : dmList) {
        if (!isOfAll(mission)) continue;
        for (DailyMissionStruct& entry : PlayerData::Instance().data.dailyMission.dailyMissionStructs) {
            if (entry.sheetId == mission->SheetData().id) entry.curCount = static_cast<int>(claimed);
        }
        mission->OnDataChange();
    }
}

void DailyMissionManager::NotifyDMTips(const DailyMission& mission) {
    preTips.emplace_back(&mission);
    DailyMissionTips::Open();
}

bool DailyMissionManager::CheckDailyMissionRedDot() const {
    return std::ranges::any_of(dmList, &DailyMission::IsReportRedDot);
}

bool DailyMissionManager::CheckWeeklyMissionRedDot() const {
    return std::ranges::any_of(weeklyList, &DailyMission::IsReportRedDot);
}

bool DailyMissionManager::CheckRedDot() const {
    return CheckDailyMissionRedDot() || CheckWeeklyMissionRedDot() ||
           ActivityChests::GetVideoCount() >= ActivityChests::Max_DM_RD_COUNT;
}
