#include "meta/heroes/roster/Heroes.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "core/state/GameManager.h"
#include "data/I2KeysDefine.h"
#include "data/SkillNames.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Numbers.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "meta/shop/newcomer/NewbiePacks.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"

namespace {
void ReportHeroLevel(RoleType hero) {
    SocialManager::Instance().LogEvent("Game_Role",
                                       "Role" + std::to_string(Heroes::RowOf(hero).id) + "_Lv" +
                                           std::to_string(PlayerData::Instance().GetRoleLv(hero)));
}

void ReportSkillLevel(RoleType hero, SkillType skill) {
    SocialManager::Instance().LogEvent(
        "Game_Skill", "Skill" + std::to_string(static_cast<int>(skill)) + "_Lv" +
                          std::to_string(PlayerData::Instance().GetRoleSkillLv(hero, skill)));
}

bool PayForLevel(Heroes::Errands errands, int gold, DTLogEvent::Source source, std::string_view name,
                 int level) {
    PlayerData& player = PlayerData::Instance();
    return (errands == Heroes::Errands::Count && GameManager::Instance().isGuide) ||
           (player.CampareGold(gold) &&
            player.CostGold(gold, source, {std::string(name), std::to_string(level)}));
}

/// Unlocks the skills that the hero's level allows. This only happens when a level is gained: new heroes have
/// no skills.
void UnlockDueSkills(RoleType hero) {
    PlayerData& player = PlayerData::Instance();
    for (const int id : Heroes::RowOf(hero).SkillList) {
        const auto skill = static_cast<SkillType>(id);
        if (player.IsUnlockSkill(hero, skill) ||
            NeededRow<GameRoleSkills>(id).SkillUnlockLevel > player.GetRoleLv(hero))
            continue;
        player.UnlockSkill(hero, skill);
        ReportSkillLevel(hero, skill);
    }
}

void JoinPlayer(RoleType hero) {
    PlayerData::Instance().UnlockRole(hero);
    ReportHeroLevel(hero);
}

}  // namespace

const GameRole& Heroes::RowOf(RoleType hero) {
    return NeededRow<GameRole>(DataManager::Instance().GetRoleSheetIdBytype(hero));
}

RoleLockType Heroes::LockOf(RoleType hero) {
    return static_cast<RoleLockType>(RowOf(hero).UnlockConditions);
}

int Heroes::LevelPrice(RoleType hero) {
    return CalcUtility::CalculateRoleUpGradeConsume(hero, PlayerData::Instance().GetRoleLv(hero) + 1);
}

int Heroes::SkillPrice(RoleType hero, SkillType skill) {
    return CalcUtility::CalculateRoleSkillUpGradeConsume(skill,
                                                         PlayerData::Instance().GetRoleSkillLv(hero, skill));
}

bool Heroes::IsAtLevelCap(RoleType hero) {
    return PlayerData::Instance().GetRoleLv(hero) >= DataManager::Instance().GameLimit().role_maxLv;
}

bool Heroes::IsSkillAffordable(RoleType hero, SkillType skill) {
    const PlayerData& player = PlayerData::Instance();
    return player.IsUnlockSkill(hero, skill) && player.GetRoleSkillLv(hero, skill) < SkillLevelCap &&
           player.CampareGold(SkillPrice(hero, skill));
}

bool Heroes::IsAnythingAffordable(RoleType hero) {
    const PlayerData& player = PlayerData::Instance();
    if (!player.IsUnlockRole(hero)) return false;
    if (!IsAtLevelCap(hero) && player.CampareGold(LevelPrice(hero))) return true;
    return std::ranges::any_of(RowOf(hero).SkillList, [hero](int id) {
        return IsSkillAffordable(hero, static_cast<SkillType>(id));
    });
}

bool Heroes::Buy(RoleType hero) {
    PlayerData& player = PlayerData::Instance();
    const int price = Truncate(RowOf(hero).roleCost);
    const DTLogEvent::Details details{RowOf(hero).path};
    const auto charge = [&] {
        if (LockOf(hero) == RoleLockType::Gold)
            return player.CampareGold(price) &&
                   player.CostGold(price, DTLogEvent::gold_spend_source::buyRole, details);
        return LockOf(hero) == RoleLockType::Gem && player.CampareGem(price) &&
               player.CostGem(price, DTLogEvent::gem_spend_source::buyRole, details);
    };
    return Settle({.check = [&] { return !player.IsUnlockRole(hero); },
                   .charge = charge,
                   .mark = [hero] { JoinPlayer(hero); },
                   .hasCloudCopy = true})
        .isDone;
}

bool Heroes::Raise(RoleType hero, Errands errands) {
    PlayerData& player = PlayerData::Instance();
    const int level = player.GetRoleLv(hero) + 1;
    const auto rise = [&] {
        AchievementSystem::CheckAchievements(AchievementSystem::LogicType::outRoleImprove);
        player.RoleLvUp(hero, 1);
        DailyMissionManager::ReportProgress(DailyMissionType::UpgradeRole, 1);
        UnlockDueSkills(hero);
        ReportHeroLevel(hero);
        if (errands == Errands::Count) MissionTaskSystem::CheckMissionProgress();
        EventCenter::Broadcast(UIEvent::NoobSevenDays_RoleUpGrade);
    };
    return Settle({.check = [&] { return player.IsUnlockRole(hero); },
                   .charge =
                       [&] {
                           return PayForLevel(errands, LevelPrice(hero),
                                              DTLogEvent::gold_spend_source::RoleUpgrade, RowOf(hero).path,
                                              level);
                       },
                   .mark = rise})
        .isDone;
}

bool Heroes::RaiseSkill(RoleType hero, SkillType skill, Errands errands) {
    PlayerData& player = PlayerData::Instance();
    const int level = player.GetRoleSkillLv(hero, skill) + 1;
    const auto rise = [&] {
        DailyMissionManager::ReportProgress(DailyMissionType::UpgradeRoleSkill, 1);
        player.RoleSkillLvUp(hero, skill, 1);
        ReportSkillLevel(hero, skill);
        if (errands == Errands::Count) MissionTaskSystem::CheckMissionProgress();
        EventCenter::Broadcast(UIEvent::NoobSevenDays_RoleSkillUpGrade);
        AchievementSystem::CheckAchievements(AchievementSystem::LogicType::outRoleImprove);
    };
    return Settle({.check = [&] { return player.IsUnlockSkill(hero, skill); },
                   .charge =
                       [&] {
                           return PayForLevel(errands, SkillPrice(hero, skill),
                                              DTLogEvent::gold_spend_source::RoleSkillUpgrade,
                                              SkillNameOf(skill), level);
                       },
                   .mark = rise})
        .isDone;
}

Delivery HeroOrder::Grant(const PaidOrder& order) {
    const RoleType hero = DataManager::Instance().GetRoleTypeBySheetId(order.row);
    Settle({.mark = [hero] { JoinPlayer(hero); }, .hasCloudCopy = true});
    return [] { GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_BUYSUCCESS); };
}

PaidOrder HeroOrder::Of(RoleType hero) {
    const GameRole& row = Heroes::RowOf(hero);
    return {.productId = row.paymentID, .row = row.id, .logsClick = false, .logsPayment = false};
}

std::optional<PaidOrder> HeroOrder::FindByProduct(std::string_view productId) {
    // A newcomer pack that is sold as the same product brings its hero, and more.
    const std::optional<PaidOrder> pack = NewbiePackOrder::FindByProduct(productId);
    if (pack && !NewbiePacks::IsBought(pack->row)) return std::nullopt;
    for (const GameRole& row : DataManager::Instance().GetRowDataList<GameRole>()) {
        const RoleType hero = DataManager::Instance().GetRoleTypeBySheetId(row.id);
        if (Heroes::LockOf(hero) == RoleLockType::PayMent && row.paymentID == productId) return Of(hero);
    }
    return std::nullopt;
}
