/*
 * Turns rewards from plain data into changes of the player's save. `SendReward` hands the reward
 * to `Give`, which picks the matching call on `PlayerData` or the battle pass by type. A random
 * reward is first resolved by `InitOtherReward` into concrete parts, and these go through `Give`
 * again. The parts stay in `otherReward`, so a page that resolved them earlier for showing and the
 * later grant agree.
 */
#include "data/rewards/ShowRewardData.h"

#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "menu/unlocks/LevelUpView.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "ui/pages/GUIManager.h"

bool ShowRewardData::IsCounted() const {
    using enum ShowRewardType;
    // A type that isn't listed here counts as an amount, so a new type of which a player has only
    // one must be added.
    return rewardType != Role && rewardType != Avatar && rewardType != AvatarFrame && rewardType != Equipment;
}

// Equipment is refused even when the keys are equal. A second hero, avatar or frame is taken in,
// but the amount stays: 1 and 1 remain 1, and the caller can drop the other one.
bool ShowRewardData::Absorb(const ShowRewardData& other) {
    if (!IsSame(other) || rewardType == ShowRewardType::Equipment) return false;
    // The sum is made in 64 bits, because 2,000,000,000 + 2,000,000,000 would overflow an `int`
    // before it could be limited.
    if (IsCounted()) rdValue = Saturate32(std::int64_t{rdValue} + other.rdValue);
    return true;
}

void ShowRewardData::InitOtherReward() {
    // Filled parts are the only sign that the draw has happened. Clearing them makes the next call
    // draw again, perhaps with another result.
    if (!otherReward.empty()) return;
    if (rewardType == ShowRewardType::RandomEquipmentBluePrint) {
        otherReward = CalcUtility::CalculateRandomEquipmentBlueprint(*this);
    }
    if (rewardType == ShowRewardType::RandomCard) {
        // One trap is drawn and gets the whole amount: a value of 5 becomes five cards of the same
        // trap, not five draws.
        const TrapType trap = PlayerData::Instance().GetRandomGradeCard(1, rdKey);
        otherReward.emplace_back(ShowRewardType::Card, DataManager::Instance().GetTrapIdByType(trap),
                                 rdValue);
    }
}

namespace {

void GiveExperience(int exp) {
    PlayerData& player = PlayerData::Instance();
    // The level has to be read before `AddExp`, which may change it.
    const int before = player.data.level;
    player.AddExp(exp);
    const int level = player.data.level;
    // A rise over several levels, say from 3 to 5, is announced once. Arriving at
    // `playerLevel_maxLv` isn't announced here.
    if (level > before && level < DataManager::Instance().GameLimit().playerLevel_maxLv) {
        LevelUpView::Announce();
    }
}

// Takes the reward by reference to change it, since a random one keeps its drawn parts. There is
// no default case: a number from a table that matches no type passes through the switch and gives
// nothing.
void Give(ShowRewardData& reward, DTLogEvent::Source source) {
    PlayerData& player = PlayerData::Instance();
    const DataManager& tables = DataManager::Instance();
    const int key = reward.rdKey, value = reward.rdValue;
    switch (reward.rewardType) {
        case ShowRewardType::None:
            return;
        case ShowRewardType::Gold:
            return player.AddGoldCount(value, source);
        case ShowRewardType::Gem:
            return player.AddGemCount(value, source);
        case ShowRewardType::Card:
        case ShowRewardType::CardChip:
            return player.AddTrapCard(tables.GetTrapTypeById(key), value, source, true);
        case ShowRewardType::Power:
            return player.AddPower(value, source);
        case ShowRewardType::TalentSP:
            return player.AddTalentSpCount(value, source);
        case ShowRewardType::Chest:
            // Nothing is given here, and the caller isn't told: only the log shows it.
            return LogError("无法自动发方宝箱奖励");
        case ShowRewardType::Role:
            return player.UnlockRole(tables.GetRoleTypeBySheetId(key));
        case ShowRewardType::PassExp:
            return BattlePassSystem::Instance().AddBattlePassExp(value);
        case ShowRewardType::AccountExp:
            return GiveExperience(value);
        case ShowRewardType::ChestKey:
            return player.AddChestKey(tables.GetChestKeyTypeById(key), value);
        case ShowRewardType::ChallengeCoin:
            return player.AddChallengeCoin(value, source);
        case ShowRewardType::Avatar:
            return player.AddProfileAvatar(key);
        case ShowRewardType::AvatarFrame:
            return player.AddProfileFrame(key);
        case ShowRewardType::Equipment: {
            int row = 0, grade = 0;
            // The key carries both row and quality. The amount isn't read, so one such reward is
            // one piece, whatever `rdValue` says.
            CalcUtility::ConvertRewardKeyToEquipmentInfo(key, row, grade);
            return player.SetEquip(row, static_cast<QualityState>(grade), source);
        }
        case ShowRewardType::EquipmentChestJYB:
            return player.AddEquipmentChestTicket(value, source);
        case ShowRewardType::RandomCard:
        case ShowRewardType::RandomEquipmentBluePrint: {
            // Analytics has always received drawn blueprints without their source.
            const bool isCard = reward.rewardType == ShowRewardType::RandomCard;
            reward.InitOtherReward();
            for (ShowRewardData& part : reward.otherReward)
                Give(part, isCard ? source : DTLogEvent::common_source::none);
            return;
        }
        case ShowRewardType::EquipmentBluePrint:
            // Keys begin at 54 while areas begin at 0: key 54 is area 0, key 57 is area 3.
            return player.SetBlueprint(key - 54, value, source);
        case ShowRewardType::DailyScore:
            player.GetDailyMissionData().dailyScore += value;
            return;
        case ShowRewardType::WeekScore:
            player.GetDailyMissionData().weekScore += value;
            return;
        case ShowRewardType::CardGear:
            return player.AddGear(value);
        case ShowRewardType::VideoTicket:
            return player.AddVideoTicket(value, source);
        case ShowRewardType::MonopolyDice:
            return player.AddMonopolyDice(value, source);
        case ShowRewardType::MonopolyControlDice:
            return player.AddMonopolyControlDice(value, source);
        case ShowRewardType::MonopolyScore:
            return player.AddMonopolyScore(value, source);
        case ShowRewardType::MonopolyRoleClip:
            return player.AddMonopolyRoleClip(value, source);
        case ShowRewardType::NoobSevenDaysVitality:
            return player.AddNoobSevenDaysVitality(value, source);
    }
}

}  // namespace

void ShowRewardData::SendReward(DTLogEvent::Source source, bool savePlayerData) {
    Give(*this, source);
    // Off by default, so whoever grants several rewards in a row can save once after the last.
    // Without it, saving is left to the caller.
    if (savePlayerData) PlayerData::Instance().Save();
}

void ItemData::AddItemToPlayer(DTLogEvent::Source source) const {
    PlayerData& player = PlayerData::Instance();
    switch (type) {
        case ItemDataType::GOLD:
            return player.AddGoldCount(num, source);
        case ItemDataType::TRAP:
            // Here `itemId` is the trap type itself, not a trap row as in `ShowRewardData`, so the
            // two ids can't be exchanged. For gold it is ignored.
            return player.AddTrapCard(static_cast<TrapType>(itemId), num, source, true);
    }
}

std::vector<ShowRewardData> RewardsOfColumns(const std::vector<int>& types, const std::vector<int>& keys,
                                             const std::vector<int>& amounts) {
    std::vector<ShowRewardData> rewards;
    // The shortest column sets the count: with 3 types, 3 keys and 2 amounts, two rewards are made
    // and the third is dropped.
    for (std::size_t i = 0; i < std::min({types.size(), keys.size(), amounts.size()}); ++i)
        rewards.emplace_back(static_cast<ShowRewardType>(types[i]), keys[i], amounts[i]);
    return rewards;
}
