#include "meta/heroes/cards/CardGrowth.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "core/time/DailyTimer.h"
#include "data/I2KeysDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "engine/system/Languages.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"

namespace {

void LogGrowth(TrapType trap, std::string_view what, int reached) {
    const int row = DataManager::Instance().GetTrapIdByType(trap);
    SocialManager::Instance().LogEvent(
        "Game_Trap", "Trap" + std::to_string(row) + std::string(what) + std::to_string(reached));
    EventCenter::Broadcast(UIEvent::UPDATE_CARD_PANEL_LIST);
}

void ReportLevels(TrapType trap, int count) {
    LogGrowth(trap, "_Lv", PlayerData::Instance().GetTrapLv(trap));
    DailyMissionManager::ReportProgress(DailyMissionType::UpgradeCardLevel, count);
    EventCenter::Broadcast(UIEvent::NoobSevenDays_TrapUpGrade);
    MissionTaskSystem::CheckMissionProgress();
}

void TellOffersAndAchievements(TrapType trap, bool isStep) {
    if (DailyTimer* offers = DailyTimer::FindInstance()) offers->AddPrePushCard(trap, isStep);
    AchievementSystem::CheckAchievements(AchievementSystem::LogicType::outTrapImprove);
}

}  // namespace

std::string_view CardGrowth::FindLack(TrapType trap) {
    const PlayerData& player = PlayerData::Instance();
    const CardLevelUpConsume price = CalcUtility::GetCardConsumeWithLv(player.GetTrapLv(trap));
    if (!player.CampareGold(price.gold)) return I2KeysDefine::TIPS_NOTENOUGHGOLD;
    return player.CampareGear(price.gear) ? "" : I2KeysDefine::TIPS_NOTENOUGHGEAR;
}

bool CardGrowth::HasLevelLeft(TrapType trap) {
    return PlayerData::Instance().HasTrap(trap) && !PlayerData::Instance().IsCardMaxLv(trap);
}

int CardGrowth::LevelUp(TrapType trap, int most) {
    if (!HasLevelLeft(trap)) return 0;
    PlayerData& player = PlayerData::Instance();
    const int level = player.GetTrapLv(trap);
    CardLevelUpConsume total;
    int count = 0;
    for (; count < std::min(most, player.GetCardMaxLv(trap) - level); ++count) {
        const CardLevelUpConsume next = CalcUtility::GetCardConsumeWithLv(level + count);
        if (!player.CampareGold(total.gold + next.gold) || !player.CampareGear(total.gear + next.gear)) break;
        total = {total.gold + next.gold, total.gear + next.gear};
    }
    const Receipt receipt =
        Settle({.check = [&] { return count > 0; },
                .charge =
                    [&] {
                        return player.CostGear(total.gear) &&
                               player.CostGold(total.gold, DTLogEvent::gold_spend_source::CardUpgrade);
                    },
                .mark = [&] { player.TrapCardLvUp(trap, count); },
                .afterGrant =
                    [&] {
                        ReportLevels(trap, count);
                        TellOffersAndAchievements(trap, false);
                    }});
    return receipt ? count : 0;
}

bool CardGrowth::HasStepLeft(TrapType trap) {
    return !PlayerData::Instance().IsCardMaxGrade(trap) || !PlayerData::Instance().IsCardMaxLayer(trap);
}

bool CardGrowth::TakeStep(TrapType trap) {
    PlayerData& player = PlayerData::Instance();
    const int price = CalcUtility::GetCardUpGradeConsume(trap);
    const bool isLayer = player.IsCardMaxGrade(trap);
    return Settle({.check =
                       [&] {
                           return player.HasTrap(trap) && HasStepLeft(trap) &&
                                  player.CampareCardCount(trap, price);
                       },
                   .charge =
                       [&] {
                           return player.ConsumeCard(trap, price, DTLogEvent::card_spend_source::cardUpgrade);
                       },
                   .mark = [&] { isLayer ? player.CardLayerUpgrade(trap) : player.TrapCardGradeUp(trap, 1); },
                   .afterGrant =
                       [&] {
                           LogGrowth(trap, isLayer ? "_Layer" : "_Grade",
                                     isLayer ? player.GetCardLayer(trap) : player.GetCardQuality(trap));
                           TellOffersAndAchievements(trap, true);
                       }})
        .isDone;
}

bool CardGrowth::LevelUpForGear(TrapType trap) {
    PlayerData& player = PlayerData::Instance();
    return Settle({.check = [&] { return HasLevelLeft(trap) && FindLack(trap).empty(); },
                   .charge =
                       [&] {
                           return player.CostGear(
                               CalcUtility::GetCardConsumeWithLv(player.GetTrapLv(trap)).gear);
                       },
                   .mark = [&] { player.TrapCardLvUp(trap, 1); },
                   .afterGrant = [&] { ReportLevels(trap, 1); }})
        .isDone;
}

bool CardGrowth::GradeUpForPile(TrapType trap) {
    PlayerData& player = PlayerData::Instance();
    const DTLogEvent::Details row{std::to_string(DataManager::Instance().GetTrapIdByType(trap))};
    return Settle({.check =
                       [&] {
                           return player.HasTrap(trap) && !player.IsCardMaxGrade(trap) &&
                                  player.CampareCardCount(trap, WholePile);
                       },
                   .charge =
                       [&] {
                           return player.ConsumeCard(trap, WholePile,
                                                     DTLogEvent::card_spend_source::cardUpgrade, row);
                       },
                   .mark = [&] { player.TrapCardGradeUp(trap, 1); },
                   .afterGrant = [&] { LogGrowth(trap, "_Grade", player.GetCardQuality(trap)); }})
        .isDone;
}

std::string CardGrowth::UnlockText(TrapType trap) {
    constexpr std::string_view ways[] = {"Treasure", "BattlePass_Title", "Common_SpecialUnlock"};
    const auto& row = NeededRow<TrapSheet>(DataManager::Instance().GetTrapIdByType(trap));
    std::string way;
    if (row.unlock == 1 && row.unlockParam.size() >= 2)
        way = std::to_string(row.unlockParam[0]) + "-" + std::to_string(row.unlockParam[1]);
    if (row.unlock >= 2 && row.unlock <= 4) way = Languages::Translate(ways[row.unlock - 2]);
    TextParameters condition;
    condition["CARD_UNLOCK_CONDITION"] = way;
    return Languages::Translate("Card_Unlock", condition);
}
