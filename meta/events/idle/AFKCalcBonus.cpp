#include "meta/events/idle/AFKCalcBonus.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "core/time/TimerSvc.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/RewardSheets.h"
#include "engine/base/Numbers.h"
#include "meta/campaign/Campaign.h"
#include "services/facade/SocialManager.h"

void AFKCalcBonus::Launch() {
    AFKData& idle = PlayerData::Instance().GetAFKData();
    if (idle.afkt != 0 || !TimerSvc::CheckServerTime()) return;
    idle.afkt = Truncate64(TimerSvc::serverTime);
    PlayerData::Instance().Save();
}

std::chrono::milliseconds AFKCalcBonus::GetAFKTime() {
    if (!TimerSvc::CheckServerTime()) return {};
    Launch();
    const double start = static_cast<double>(PlayerData::Instance().GetAFKData().afkt);
    const std::chrono::milliseconds away{Truncate64(TimerSvc::serverTime - start)};
    return std::clamp<std::chrono::milliseconds>(away, {}, UPPER_LIMIT_HOURS);
}

const AFKGains& AFKCalcBonus::GetRewardDataModel() {
    const auto& tiers = DataManager::Instance().GetRowDataList<AFKGains>();
    if (tiers.empty()) throw std::runtime_error("the sheet AFKGains is empty");
    PlayerData& player = PlayerData::Instance();
    const int index = std::clamp(player.data.chapterProgress - Campaign::FirstChapter, 0,
                                 static_cast<int>(tiers.size()) - 1);
    if (int& reached = player.GetAFKData().curTier; reached < index + 1) {
        reached = index + 1;
        player.Save();
        SocialManager::Instance().LogEvent("Game_AFK", "AfK_chapter" + std::to_string(reached));
    }
    return tiers[static_cast<std::size_t>(index)];
}

bool AFKCalcBonus::AccumulateAFKReward() {
    const std::int64_t due = GetBonusCount();
    AFKData& idle = PlayerData::Instance().GetAFKData();
    const std::int64_t gathered = std::max<std::int64_t>(idle.ac, 0);
    if (gathered >= due) return false;
    RewardMap rewards = idle.abk;  // a copy, so that a broken table can't leave half of them in the save
    CalcBonus(due - gathered, rewards);
    CalcRandomPackBonus(due / RANDOM_BONUS_GEN_INTERVAL - gathered / RANDOM_BONUS_GEN_INTERVAL, rewards);
    idle.abk = std::move(rewards);
    idle.ac = due;
    PlayerData::Instance().Save();
    return true;
}

void AFKCalcBonus::CalcBonus(std::int64_t count, RewardMap& rewards) {
    if (count < 1) return;
    const auto add = [&](ShowRewardType type, int each) {
        int& amount = rewards[static_cast<int>(type)][static_cast<int>(type)];
        amount = Saturate32(amount + count * each);
    };
    const AFKGains& tier = GetRewardDataModel();
    add(ShowRewardType::AccountExp, tier.XP);
    add(ShowRewardType::Gold, tier.gold);
}

void AFKCalcBonus::CalcRandomPackBonus(std::int64_t count, RewardMap& rewards) {
    const AFKGains& tier = GetRewardDataModel();
    for (std::int64_t i = 0; i < count; ++i) {
        const RewardSheet* pack = DataManager::Instance().GetData<RewardSheet>(tier.desc);
        if (!pack) throw std::runtime_error("AFKGains: there is no RewardSheet " + std::to_string(tier.desc));
        for (const ShowRewardData& drawn : Tools::GetChestReward(*pack))
            rewards[static_cast<int>(drawn.rewardType)][drawn.rdKey] += drawn.rdValue;
        MergeRewardList(tier.rdTypeList, tier.rdValueKey, tier.rdValueList, rewards);
    }
    CalcUtility::CalculateRandomEquipmentBlueprint(rewards);
}

void AFKCalcBonus::MergeRewardList(const std::vector<int>& types, const std::vector<int>& keys,
                                   const std::vector<int>& values, RewardMap& rewards) {
    if (types.size() != keys.size() || types.size() != values.size()) return;
    for (std::size_t i = 0; i < types.size(); ++i) {
        const int key = keys[i] == -1 && rewards.Has(types[i]) ? types[i] : keys[i];
        rewards[types[i]][key] += values[i];
    }
}

void AFKCalcBonus::GenerateQuickAFKBonus(RewardMap& rewards) {
    CalcBonus(QUICK_BONUS_COUNT, rewards);
    constexpr int Gold = static_cast<int>(ShowRewardType::Gold);
    const int ofTheTier = rewards[Gold][0];
    CalcRandomPackBonus(QUICK_BONUS_COUNT / RANDOM_BONUS_GEN_INTERVAL, rewards);
    const int ofThePacks = std::exchange(rewards[Gold][0], ofTheTier) - ofTheTier;
    if (ofThePacks > 0) rewards[Gold][-1] += ofThePacks;
}
