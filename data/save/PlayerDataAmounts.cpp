#include <algorithm>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/time/TimerSvc.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/TalentSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "meta/board/RedDot_MenuMonopolyEvnet_Root.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"

// Currencies, stamina, keys, tickets and experience.

using namespace DTLogEvent;

namespace {

/// Amounts stop at the largest number instead of turning negative.
void Add(std::int64_t& amount, std::int64_t change) {
    amount = AddSaturating(amount, change);
}
void Add(int& amount, int change) {
    amount = Saturate32(std::int64_t{amount} + change);
}

void GainThing(int& held, int count, Source resource, Source source) {
    if (count < 1) return;
    Add(held, count);
    Logresource_get(resource, source, count);
}

}  // namespace

bool PlayerData::MaySpend(std::int64_t held, std::int64_t amount, std::string_view what) {
    if (amount >= 0 && amount <= held) return true;
    LogWarning("refused to spend " + std::to_string(amount) + " " + std::string(what) + " of " +
               std::to_string(held));
    return false;
}

// ---- Gold and gems

int PlayerData::GetGoldCount() const {
    return Saturate32(data.gold);
}
int PlayerData::GetGemCount() const {
    return Saturate32(data.gem);
}

void PlayerData::AddGoldCount(int amount, Source source) {
    amount = std::max(amount, 0);
    Add(data.gold, amount);
    DailyMissionManager::ReportProgress(DailyMissionType::GainGold, amount);
    EventCenter::Broadcast(UIEvent::GOLD_CHANGE);
    Logresource_get(resource_type::gold, source, amount);
}

bool PlayerData::CostGold(int amount, Source source, const Details& details) {
    if (!MaySpend(data.gold, amount, "gold")) return false;
    data.gold -= amount;
    EventCenter::Broadcast(UIEvent::GOLD_CHANGE);
    Logresource_spend(resource_type::gold, source, amount, details);
    return true;
}

void PlayerData::AddGemCount(int amount, Source source) {
    amount = std::max(amount, 0);
    Add(data.gem, amount);
    EventCenter::Broadcast(UIEvent::GEM_CHANGE);
    Logresource_get(resource_type::gem, source, amount);
    EventCenter::Broadcast(UIEvent::NoobSevenDays_GainGem, amount);
}

bool PlayerData::CostGem(int amount, Source source, const Details& details) {
    if (!MaySpend(data.gem, amount, "gems")) return false;
    data.gem -= amount;
    EventCenter::Broadcast(UIEvent::GEM_CHANGE);
    Logresource_spend(resource_type::gem, source, amount, details);
    return true;
}

// ---- Gears and talent points

void PlayerData::AddGear(int amount) {
    Add(data.cardGear, amount);
    EventCenter::Broadcast(UIEvent::GEAR_CHANGE);
}

bool PlayerData::CostGear(int amount) {
    if (!MaySpend(data.cardGear, amount, "gears")) return false;
    data.cardGear -= amount;
    EventCenter::Broadcast(UIEvent::GEAR_CHANGE);
    return true;
}

void PlayerData::AddTalentSpCount(int amount, Source source) {
    amount = std::max(amount, 0);
    Add(data.talent, amount);
    EventCenter::Broadcast(UIEvent::TALENT_CHANGE);
    Logresource_get(resource_type::sp, source, amount);
}

bool PlayerData::MinusTalentSpCount(int amount, Source source, const Details& details) {
    amount = std::max(amount, 0);
    if (!MaySpend(data.talent, amount, "talent points")) return false;
    data.talent -= amount;
    Logresource_spend(resource_type::sp, source, amount, details);
    EventCenter::Broadcast(UIEvent::NoobSevenDays_TalentPointUse);
    return true;
}

// ---- Stamina

MonthlyCardBonusValue PlayerData::GetTotalMonthlyCardBonusValue() const {
    MonthlyCardBonusValue total;
    for (const MonthlyCard* card : {&data.monthlyCardNormal, &data.monthlyCardSenior}) {
        if (card->daysFromcheckStartDay < data.lastDayTime) continue;
        const MonthlyCardBonusValue& bonus = card->_monthlyCardBonusValue;
        total.afkBounsRate += bonus.afkBounsRate;
        total.quickAfkCountPlus += bonus.quickAfkCountPlus;
        total.powerLimitUp += bonus.powerLimitUp;
        total.unLockSpeedFour |= bonus.unLockSpeedFour;
        total.dailyGemCount += bonus.dailyGemCount;
        total.dailyVideoTicketCount += bonus.dailyVideoTicketCount;
    }
    return total;
}

int PlayerData::GetPlayerMaxPower() const {
    return Globality::PlayerMaxPower + GetTotalMonthlyCardBonusValue().powerLimitUp;
}

int PlayerData::GetQuickAFKgemCountLimit() const {
    return 3 + GetTotalMonthlyCardBonusValue().quickAfkCountPlus;
}

void PlayerData::ChangePower(int change) {
    const int most = GetPlayerMaxPower();
    const bool wasFull = data.power >= most;
    Add(data.power, change);
    data.power = std::max(data.power, 0);
    if (wasFull && data.power < most) data.powerTime = Tools::GetTimestamp();  // the refill begins
    EventCenter::Broadcast(UIEvent::POWER_CHANGE);
}

void PlayerData::AddPower(int amount, Source source) {
    ChangePower(amount);
    Logresource_get(resource_type::power, source, amount);
}

void PlayerData::MinusPower(int amount, Source source, const Details& details) {
    ChangePower(-amount);
    Logresource_spend(resource_type::power, source, amount, details);
}

// ---- Challenge coins, keys and tickets

void PlayerData::AddChallengeCoin(std::int64_t amount, Source source) {
    if (amount < 1) return;
    Add(data.challengeCoin, amount);
    EventCenter::Broadcast(UIEvent::ChallengeCoinChange);
    Logresource_get(resource_type::challengeCoin, source, static_cast<double>(amount));
    Save();
    AchievementSystem::CheckAchievements(LogicType::resourceGain, AchievementSystem::ResourceGainLogicStruct{
                                                                      .challengeCoins = Saturate32(amount)});
}

bool PlayerData::ConsumeChallengeCoin(std::int64_t amount) {
    if (data.challengeCoin >= 1 && amount >= 1) {  // what was asked counts, also when it is refused
        AchievementSystem::CheckAchievements(
            LogicType::resourceSpend,
            AchievementSystem::ResourceSpendLogicStruct{.challengeCoins = Saturate32(amount)});
    }
    if (!MaySpend(data.challengeCoin, amount, "challenge coins")) return false;
    data.challengeCoin -= amount;
    EventCenter::Broadcast(UIEvent::ChallengeCoinChange);
    Save();
    return true;
}

namespace {

void RefreshKeyBadge(ChestKeyType grade) {
    constexpr std::array badges{"Store_WoodChestKey", "Store_GoldenChestKey", "Store_GrandMasterChestKey"};
    const auto place = static_cast<std::size_t>(grade);
    if (place < badges.size()) RedDotSystem::Instance().UpdateRedDotState(badges[place]);
}

}  // namespace

int PlayerData::GetChestKeyCount(ChestKeyType grade) const {
    const int* const held = data.chestKeyDict.Find(grade);
    return held ? std::max(*held, 0) : 0;
}

bool PlayerData::CampareChestKey(ChestKeyType grade, int count) const {
    const int* const held = data.chestKeyDict.Find(grade);
    return held && *held >= count;
}

void PlayerData::AddChestKey(ChestKeyType grade, int count) {
    Add(data.chestKeyDict[grade], count);
    RefreshKeyBadge(grade);
}

bool PlayerData::ConsumeChestKey(ChestKeyType grade, int count, Source source, const Details& details) {
    if (!MaySpend(GetChestKeyCount(grade), count, "chest keys") || !HasChestKey(grade)) return false;
    data.chestKeyDict[grade] -= count;
    RefreshKeyBadge(grade);
    Logresource_spend(resource_type::chestKey, source, count, details);
    return true;
}

void PlayerData::AddEquipmentChestTicket(int count, Source source) {
    Add(data.shopData.equipmentChestTicket, count);
    Logresource_get(resource_type::equipmentTicket, source, count);
}

bool PlayerData::CostEquipmentChestTicket(int count) {
    int& held = data.shopData.equipmentChestTicket;
    if (!MaySpend(held, count, "equipment tickets")) {
        if (count > held) held = 0;
        return false;
    }
    held -= count;
    Logresource_spend(resource_type::equipmentTicket, equipment_ticket_spend_source::shop, count);
    return true;
}

void PlayerData::AddVideoTicket(int count, Source source) {
    if (count < 1) return;
    GainThing(data.videoTicketCount, count, resource_type::videoTicket, source);
    EventCenter::Broadcast(UIEvent::VideoTicketConsume);
}

bool PlayerData::MinusVideoTicket(int count, std::string_view scene) {
    if (count < 1 || !MaySpend(data.videoTicketCount, count, "video tickets")) return false;
    data.videoTicketCount -= count;
    Logresource_spend(resource_type::videoTicket, Source{scene}, count);
    EventCenter::Broadcast(UIEvent::VideoTicketConsume);
    return true;
}

// ---- Board event and newcomer's days

void PlayerData::AddMonopolyDice(int count, Source source) {
    data.monopolyDataV2.monopolyPlayerData.diceTime = Truncate64(TimerSvc::serverTime);
    GainThing(data.monopolyDataV2.monopolyPlayerData.diceCount, count, resource_type::monopolydice, source);
}

void PlayerData::AddMonopolyControlDice(int count, Source source) {
    data.monopolyDataV2.monopolyPlayerData.diceTime = Truncate64(TimerSvc::serverTime);
    GainThing(data.monopolyDataV2.monopolyPlayerData.controlDiceCount, count,
              resource_type::monopolycontroldice, source);
}

void PlayerData::AddMonopolyScore(int count, Source source) {
    if (count < 1) return;
    GainThing(data.monopolyDataV2.monopolyPlayerData.score, count, resource_type::monopolyScore, source);
    EventCenter::Broadcast(UIEvent::MonopolyShop_GainScore);
}

void PlayerData::AddMonopolyRoleClip(int count, Source source) {
    GainThing(data.monopolyDataV2.roleClipNum, count, resource_type::monopolyRoleClip, source);
}

bool PlayerData::MinusMonopolyDice(int count, Source source) {
    int& held = data.monopolyDataV2.monopolyPlayerData.diceCount;
    if (count < 1 || !MaySpend(held, count, "dice")) return false;
    held -= count;
    Logresource_spend(resource_type::monopolydice, source, count);
    RedDot_MenuMonopolyEvnet_Root::UpdateMonopolyRedDot();
    return true;
}

bool PlayerData::MinusMonopolyControlDice(int count, Source source) {
    int& held = data.monopolyDataV2.monopolyPlayerData.controlDiceCount;
    if (count < 1 || !MaySpend(held, count, "control dice")) return false;
    held -= count;
    Logresource_spend(resource_type::monopolycontroldice, source, count);
    return true;
}

void PlayerData::AddNoobSevenDaysVitality(int count, Source source) {
    if (count < 1) return;
    GainThing(data.noobSevenDaysStruct.vitalityValue, count, resource_type::noobSevenDaysVitality, source);
    EventCenter::Broadcast(UIEvent::NoobSevenDays_GainVitality);
}

// ---- Experience

bool PlayerData::AddExp(std::int64_t exp) {
    const int highest = DataManager::Instance().GameLimit().playerLevel_maxLv;
    if (data.level >= highest) return false;
    Add(data.exp, exp);
    if (data.exp < CalcUtility::GetLevelTotalExp(data.level)) return false;
    while (data.exp >= CalcUtility::GetLevelTotalExp(data.level)) {
        // A chain that ends at the highest level counts as no rise: no window, no seven-day mission.
        if (data.level >= highest) return false;
        data.exp -= CalcUtility::GetLevelTotalExp(data.level);
        RiseOneLevel();
    }
    EventCenter::Broadcast(UIEvent::NoobSevenDays_AccountLv);
    AchievementSystem::ReportCount(AchievementSystem::Counter::playerLevel);
    return true;
}

void PlayerData::RiseOneLevel() {
    ++data.level;
    if (const PlayerLevel* row = DataManager::Instance().GetData<PlayerLevel>(data.level)) {
        AddGemCount(row->diamondBonus, gem_get_source::levelUp);
        AddTalentSpCount(row->talentPointBonus, sp_get_source::levelUp);
        Add(data.goldBonus, row->goldBonus);
        ++data.levelPoint;
    }
    SocialManager::Instance().LogEvent("Game_AccountLevel", "LV" + std::to_string(data.level));
}

void PlayerData::CostLevelPoint(int count) {
    data.levelPoint = std::max(data.levelPoint - count, 0);
}

int PlayerData::GetChestLv() {
    data.chestLv = std::clamp(data.chestLv, 1, Globality::maxChestLv);
    return data.chestLv;
}

int PlayerData::GetChestUpgradeExp(int level) {
    const float lv = static_cast<float>(level);
    return Truncate(2.2917f * lv * lv * lv * lv + 20.917f * lv * lv * lv - 155.29f * lv * lv + 548.08f * lv -
                    364.0f);
}

void PlayerData::GainChestEXP(int exp) {
    Add(data.chestExp, exp);
    const int start = GetChestLv();
    while (data.chestLv < Globality::maxChestLv && data.chestExp >= GetChestUpgradeExp(data.chestLv)) {
        data.chestExp -= GetChestUpgradeExp(data.chestLv);
        ++data.chestLv;
    }
    if (start == Globality::maxChestLv) data.chestExp = 0;
}
