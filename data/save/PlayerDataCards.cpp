#include <algorithm>
#include <utility>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "core/time/TimerSvc.h"
#include "data/formulas/RandomUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/CardSheets.h"
#include "data/tables/ChallengeSheets.h"
#include "data/tables/DataManager.h"
#include "data/tables/FirstRow.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "meta/heroes/roster/NewRoleView.h"
#include "online/ranking/RankingSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"

// Trap cards, heroes, talents and progress.

using namespace DTLogEvent;

namespace {

template <class Key>
int ValueOr(const OrderedMap<Key, int>& map, Key key, int fallback) {
    const int* const value = map.Find(key);
    return value ? *value : fallback;
}

const std::vector<BreakthroughConsume>& Grades() {
    return DataManager::Instance().GetRowDataList<BreakthroughConsume>();
}

int BaseGrade(TrapType trap) {
    const TrapSheet* const row = DataManager::Instance().GetTrapSheetByType(trap);
    return row ? row->cardQuality : 0;
}

}  // namespace

// ---- What the player has

bool PlayerData::HasTrap(TrapType trap) const {
    return std::ranges::find(data.cardCollection, trap) != data.cardCollection.end();
}

int PlayerData::GetCardCount(TrapType trap) const {
    return HasTrap(trap) ? ValueOr(data.cardCount, trap, 0) : 0;
}

int PlayerData::GetCardQuality(TrapType trap) const {
    const int* const grade = data.cardQuality.Find(trap);
    return grade ? *grade : BaseGrade(trap);
}

int PlayerData::GetCardQuality(const TrapSheet& trap) const {
    return GetCardQuality(DataManager::Instance().GetTrapTypeBySheet(trap));
}

int PlayerData::GetCardLayer(TrapType trap) const {
    return std::max(ValueOr(data.cardLayer, trap, -1), -1);
}

int PlayerData::GetCardMaxLv(int grade, int layer) {
    if (Grades().empty()) return 1;
    const BreakthroughConsume& row =
        Grades()[static_cast<std::size_t>(std::clamp(grade, 0, CurVersionMaxGrade()))];
    int level = row.levelLimit;
    for (int i = 0; i <= layer; ++i)
        level += Tools::GetArrayItemSafe(row.LayerlevelLimit, i);
    return level;
}

int PlayerData::GetTrapLv(TrapType trap) const {
    const GameManager& game = GameManager::Instance();
    if (game.gameMode == GameMode::Challenge && game.IsInLevel()) return GetChallengeCardLv(trap);
    return HasTrap(trap) ? ValueOr(data.trapLv, trap, 0) : 0;
}

int PlayerData::GetChallengeCardLv(TrapType trap) const {
    if (HasTrap(trap)) return std::max(ValueOr(data.trapLv, trap, 0), 1);
    // A card that the player lacks is as good as those of its grade that they have.
    const auto grade = static_cast<std::size_t>(GetCardQuality(trap));
    const auto& pool = DataManager::Instance().GetRowDataList<WishingPool>();
    if (grade >= analyticalCardDict.size() || grade >= pool.size()) {
        LogError("!获取无尽试炼等级错误" + std::to_string(grade));
        return 1;
    }
    int sum = 0;
    for (const TrapType owned : analyticalCardDict[grade])
        sum += ValueOr(data.trapLv, owned, 0);
    if (sum == 0) return std::max(pool[grade].finallyLevel, 1);
    const float average = pool[grade].inexistenceCardLvRatio * static_cast<float>(sum) /
                          static_cast<float>(analyticalCardDict[grade].size());
    return std::max(Truncate(average), 1);
}

int PlayerData::CurVersionMaxGrade() {
    return static_cast<int>(Grades().size()) - 1;
}

int PlayerData::CurVersionMaxLayer() {
    return Grades().empty() ? -1 : static_cast<int>(Grades().back().LayerlevelLimit.size()) - 1;
}

int PlayerData::GetAnalyticalCount(int grade) const {
    return grade < 0 || grade > 4
               ? 0
               : static_cast<int>(analyticalCardDict[static_cast<std::size_t>(grade)].size());
}

TrapType PlayerData::GetRandomGradeCard(int exist, int grade) const {
    if (grade < 0 || grade > 4 || exist < 0 || exist > 1) return TrapType::Dart;
    const auto& owned = analyticalCardDict[static_cast<std::size_t>(grade)];
    if (exist == 1 && owned.size() >= 2) return RandomUtility::AnyOf(owned);
    return static_cast<TrapType>(GameRandom().Range(0, TrapTypeCount));
}

// ---- Cards gained, spent and raised

void PlayerData::AddTrapCard(TrapType trap, int count, Source source, bool isShowFightValueTip) {
    const std::string row = std::to_string(DataManager::Instance().GetTrapIdByType(trap));
    DailyMissionManager::ReportProgress(DailyMissionType::GainCardAtWill, count);
    if (count >= 1 && !HasTrap(trap)) {
        data.cardCollection.push_back(trap);
        data.trapLv[trap] = 1;
        SocialManager::Instance().LogEvent("Game_Trap", "Trap" + row + "_Lv1");
        data.cardQuality[trap] = BaseGrade(trap);
        UpdateAnalytical(trap);
        AchievementSystem::CheckAchievements(LogicType::outTrapGain);
        RankingSystem::CalcFighting(isShowFightValueTip);
        EventCenter::Broadcast(UIEvent::NoobSevenDays_GainTrap);
        MeetUnitsOf(trap);
    }
    int& spare = data.cardCount[trap];
    spare = Saturate32(std::int64_t{spare} + count);
    EventCenter::Broadcast(UIEvent::TRAP_CARD_CHANGE);
    Logresource_get(resource_type::card, source, count, {row + "_" + std::to_string(BaseGrade(trap))});
    MissionTaskSystem::CheckMissionProgress();
}

/// Who owns a summoning trap has seen whom it summons.
void PlayerData::MeetUnitsOf(TrapType trap) {
    const auto meet = [&](UnitType unit) {
        const int row = FirstRow::Unit + static_cast<int>(unit);
        if (!data.handBookStruct.hasMetUnitid.Has(row)) {
            data.handBookStruct.hasMetUnitid[row] = TimerSvc::GetServerTime();
        }
    };
    if (trap == TrapType::SpawnerDemon) {
        meet(UnitType::Demon);
        meet(UnitType::DemonLord);
    }
    if (trap == TrapType::SpawnerMagicRobot) meet(UnitType::MagicRobot);
}

bool PlayerData::ConsumeCard(TrapType trap, int count, Source source, const Details& details) {
    if (!MaySpend(GetCardCount(trap), count, "cards")) return false;
    data.cardCount[trap] -= count;
    EventCenter::Broadcast(UIEvent::TRAP_CARD_CHANGE);
    Logresource_spend(resource_type::card, source, count, details);
    return true;
}

void PlayerData::TrapCardLvUp(TrapType trap, int levels) {
    if (levels <= 0 || !HasTrap(trap)) return;
    int& level = data.trapLv[trap];
    level = std::clamp(level + levels, 1, std::max(GetCardMaxLv(trap), 1));
    RankingSystem::CalcFighting(true);
}

void PlayerData::TrapCardGradeUp(TrapType trap, int grades) {
    if (grades <= 0 || !HasTrap(trap)) return;
    data.cardQuality[trap] = std::max(GetCardQuality(trap) + grades, 1);
    UpdateAnalytical(trap);
    RankingSystem::CalcFighting(true);
}

void PlayerData::CardLayerUpgrade(TrapType trap) {
    data.cardLayer[trap] = GetCardLayer(trap) + 1;
    Save();
}

void PlayerData::UpdateAnalytical(TrapType trap) {
    if (!HasTrap(trap)) return;
    for (auto& grade : analyticalCardDict)
        std::erase(grade, trap);
    analyticalCardDict[static_cast<std::size_t>(std::clamp(GetCardQuality(trap), 0, 4))].push_back(trap);
}

// ---- Heroes

RoleData& PlayerData::GetCurRoleData() {
    return data.roleDatas[data.curUsedRole];
}

int PlayerData::GetRoleLv(RoleType role) const {
    const RoleData* const hero = data.roleDatas.Find(role);
    return hero ? hero->Lv : 1;
}

bool PlayerData::IsUnlockSkill(RoleType role, SkillType skill) const {
    const RoleData* const hero = data.roleDatas.Find(role);
    return hero && hero->skillLv.Has(skill);
}

int PlayerData::GetRoleSkillLv(RoleType role, SkillType skill) const {
    const RoleData* const hero = data.roleDatas.Find(role);
    return hero ? ValueOr(hero->skillLv, skill, 1) : 1;
}

void PlayerData::UnlockRole(RoleType role) {
    if (!IsUnlockRole(role)) {
        data.roleDatas[role].id = role;
        DetectBindingProfile();
        data.redDot_Data.AddPreSelectRole(role);
        if (GUIManager::FindInstance()) NewRoleView::Present(role);
        EventCenter::Broadcast(UIEvent::UPDATE_ROLE_REDDOT);
        RankingSystem::CalcFighting(true);
    }
    Save();
    AchievementSystem::CheckAchievements(
        LogicType::resourceGain,
        AchievementSystem::ResourceGainLogicStruct{.resourceType = AchievementSystem::ResourceType::role});
}

void PlayerData::UnlockSkill(RoleType role, SkillType skill) {
    if (!IsUnlockRole(role) || IsUnlockSkill(role, skill)) return;
    data.roleDatas[role].skillLv[skill] = 1;
    data.redDot_Data.AddPreSelectRoleSkill(role, skill);
    EventCenter::Broadcast(UIEvent::UPDATE_ROLE_REDDOT);
    RankingSystem::CalcFighting(true);
}

void PlayerData::RoleLvUp(RoleType role, int levels) {
    if (!IsUnlockRole(role)) return;
    data.roleDatas[role].Lv += levels;
    RankingSystem::CalcFighting(true);
}

void PlayerData::RoleSkillLvUp(RoleType role, SkillType skill, int levels) {
    if (!IsUnlockSkill(role, skill)) return;
    data.roleDatas[role].skillLv[skill] += levels;
    RankingSystem::CalcFighting(true);
}

// ---- Talents and progress

int PlayerData::GetTalentLv(TalentType talent) const {
    const auto place = static_cast<std::size_t>(talent);
    return place < data.talentStudy.size() ? std::max(data.talentStudy[place], 0) : 0;
}

/// A talent without a row gives its points back. When the row has returned, they go into it again, as long as
/// the player still has them.
void PlayerData::MatchTalents() {
    const auto hasRow = [](int talent) {
        return DataManager::Instance().GetTalentSheetByType(static_cast<TalentType>(talent)) != nullptr;
    };
    const auto giveBack = [this](int points) {
        data.talentCost -= points;
        data.talent = Saturate32(std::int64_t{data.talent} + points);
    };
    for (int talent = 0; talent < std::ssize(data.talentStudy); ++talent) {
        int& level = data.talentStudy[static_cast<std::size_t>(talent)];
        if (level == 0 || hasRow(talent)) continue;
        const int points = std::min(std::exchange(level, 0), data.talentCost);
        data.talentAside[talent] = points;
        giveBack(points);
    }
    const auto aside = data.talentAside;
    for (const auto& [talent, points] : aside) {
        if (!hasRow(talent)) continue;
        data.talentAside.Remove(talent);
        if (data.talent < points || GetTalentLv(static_cast<TalentType>(talent)) > 0) continue;
        const auto place = static_cast<std::size_t>(talent);
        data.talentStudy.resize(std::max(data.talentStudy.size(), place + 1));
        data.talentStudy[place] = points;
        giveBack(-points);
    }
}

void PlayerData::MatchChapterUp() {
    for (const Levels& level : DataManager::Instance().GetRowDataList<Levels>()) {
        if (level.Need != data.missionProgress || level.Chapter <= data.chapterProgress) continue;
        data.chapterProgress = data.chapter = level.Chapter;
        SocialManager::Instance().LogEvent("Game_AFK", "AFK_chapter" + std::to_string(level.Chapter));
        return;
    }
}

void PlayerData::AddReadFunc(Feature feature) {
    if (IsReadFunc(feature)) return;
    data.readFunc.push_back(static_cast<int>(feature));
    Save();
}

bool PlayerData::IsReadFunc(Feature feature) const {
    return std::ranges::find(data.readFunc, static_cast<int>(feature)) != data.readFunc.end();
}
