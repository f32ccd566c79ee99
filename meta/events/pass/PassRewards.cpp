#include "meta/events/pass/PassRewards.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "data/formulas/Globality.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/EventSheets.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"

namespace {

using PassRewardList = std::vector<ShowRewardData>;

PassRewardList RewardsOfTrack(int type, const std::vector<int>& keyAndAmount, int gems, int gold, int power) {
    PassRewardList rewards;
    if (type == 0) {
        if (gems > 0) rewards.emplace_back(ShowRewardType::Gem, 1, gems);
        if (gold > 0) rewards.emplace_back(ShowRewardType::Gold, 0, gold);
        if (power > 0) rewards.emplace_back(ShowRewardType::Power, 3, power);
        return rewards;
    }
    const BattlePassSeason* season = BattlePassSystem::Instance().GetSeasonSheet();
    if (!season || keyAndAmount.size() < 2) return rewards;
    ShowRewardData& reward =
        rewards.emplace_back(static_cast<ShowRewardType>(type), keyAndAmount[0], keyAndAmount[1]);
    if (reward.rewardType == ShowRewardType::AvatarFrame) reward.rdKey = season->frameRewardId;
    if (reward.rewardType == ShowRewardType::Card) reward.rdKey = season->trapRewardId;
    return rewards;
}

int& ClaimedLevels(BattlePassSeasonData& record, PassArgRewardType track) {
    return track == PassArgRewardType::Free ? record.freeGetProgress : record.payGetProgress;
}

DTLogEvent::Source LogNameOf(PassArgRewardType track) {
    return track == PassArgRewardType::Free ? DTLogEvent::bp_type::freePass : DTLogEvent::bp_type::goldPass;
}

PassRewardList WithChestsOpened(const PassRewardList& rewards) {
    PassRewardList opened = rewards;
    std::erase_if(opened,
                  [](const ShowRewardData& reward) { return reward.rewardType == ShowRewardType::Chest; });
    for (const ShowRewardData& chest : rewards) {
        for (int i = 0; chest.rewardType == ShowRewardType::Chest && i < chest.rdValue; ++i) {
            for (const ShowRewardData& content : Tools::GetChestRewardByShopSheetId(chest.rdKey))
                Tools::MergeInto(opened, content);
        }
    }
    return opened;
}

}  // namespace

std::vector<ShowRewardData> PassRewards::GetFreeReward(const BattlePass& row) {
    return RewardsOfTrack(row.rewardType, row.rewardArgs, row.diamond, row.gold, row.power);
}

std::vector<ShowRewardData> PassRewards::GetPayReward(const BattlePass& row) {
    const BattlePassSeason* season = BattlePassSystem::Instance().GetSeasonSheet();
    if (season && season->roleunlock != 0 && season->roleReplaceLevel == row.id)
        return {{ShowRewardType::Role, season->roleunlock, 1}};
    return RewardsOfTrack(row.payRewardType, row.payRewardArgs, row.payDiamond, row.payGold, row.payPower);
}

std::vector<ShowRewardData> PassRewards::GetReward(PassArgRewardType track, int level) {
    const BattlePass* row = BattlePassSystem::GetBattlePassDataByLevel(level);
    if (!row) return {};
    return track == PassArgRewardType::Free ? GetFreeReward(*row) : GetPayReward(*row);
}

ShowRewardItemState PassRewards::GetState(PassArgRewardType track, int level) {
    BattlePassSeasonData* record = BattlePassSystem::Instance().PassData();
    if (!record || (track == PassArgRewardType::Gold && !record->isPayPass)) return ShowRewardItemState::Lock;
    if (level <= ClaimedLevels(*record, track)) return ShowRewardItemState::Done;
    const bool isReached = level <= std::min(record->level, BattlePassSystem::MaxLevel());
    return isReached ? ShowRewardItemState::Claim : ShowRewardItemState::Lock;
}

bool PassRewards::IsNextToClaim(PassArgRewardType track, int level) {
    return GetState(track, level) == ShowRewardItemState::Claim &&
           GetState(track, level - 1) == ShowRewardItemState::Done;
}

Receipt PassRewards::Claim(PassArgRewardType track, int level) {
    const PassRewardList rewards = GetReward(track, level);
    const bool isChest = !rewards.empty() && rewards.front().rewardType == ShowRewardType::Chest;
    const Receipt receipt = Settle({
        .source = isChest ? DTLogEvent::common_source::chest : DTLogEvent::common_source::battlePass,
        .check = [&] { return IsNextToClaim(track, level); },
        .draw = [&] { return WithChestsOpened(rewards); },
        .mark = [&] { ++ClaimedLevels(*BattlePassSystem::Instance().PassData(), track); },
    });
    EventCenter::Broadcast(UIEvent::BattlePass_RefreshMenuPass);
    DTLogEvent::Logbattlepass(rewards, LogNameOf(track), level);
    return receipt;
}

bool PassRewards::IsAnyLevelToClaim() {
    BattlePassSeasonData* const record = BattlePassSystem::Instance().PassData();
    return record && std::ranges::any_of(Tracks, [record](PassArgRewardType track) {
               return GetState(track, ClaimedLevels(*record, track) + 1) == ShowRewardItemState::Claim;
           });
}

Receipt PassRewards::GetAllReward() {
    BattlePassSystem& pass = BattlePassSystem::Instance();
    if (!pass.IsClaimReward()) return {};
    BattlePassSeasonData claimed = *pass.PassData();
    PassRewardList merged;
    for (const PassArgRewardType track : Tracks) {
        for (int& level = ClaimedLevels(claimed, track);
             GetState(track, level + 1) == ShowRewardItemState::Claim;) {
            for (const ShowRewardData& reward : GetReward(track, ++level)) {
                const ShowRewardData& sum = Tools::MergeInto(merged, reward);
                DTLogEvent::Logbattlepass(LogNameOf(track), level,
                                          std::to_string(sum.rdKey) + "_" + std::to_string(sum.rdValue));
            }
        }
    }
    const Receipt receipt = Settle({.source = DTLogEvent::common_source::battlePass,
                                    .draw = [&] { return WithChestsOpened(merged); },
                                    .mark = [&] { *pass.PassData() = claimed; }});
    EventCenter::Broadcast(UIEvent::BattlePass_RefreshMenuPass);
    return receipt;
}

int PassRewards::GetPoolGold() {
    const BattlePassSeasonData* record = BattlePassSystem::Instance().PassData();
    return record ? BattlePassSystem::CalcRealLevel(record->totalExp, record->season).extraGetGold : 0;
}

Receipt PassRewards::ClaimPoolGold() {
    const int gold = GetPoolGold();
    const Receipt receipt = Settle({
        .source = DTLogEvent::gold_get_source::battlePassGoldPool,
        .check = [gold] { return gold > 0; },
        .rewards = {{ShowRewardType::Gold, 0, gold}},
        .mark = [gold] { BattlePassSystem::Instance().PassData()->extraGoldProgress += gold; },
    });
    EventCenter::Broadcast(UIEvent::BattlePass_RefreshMenuPass);
    return receipt;
}

bool PassRewards::UpgradeLevel(int season, int level) {
    BattlePassSystem& pass = BattlePassSystem::Instance();
    const Receipt receipt = Settle({
        .check =
            [&] {
                return pass.IsUnLockPass() && pass.CurrentSeason() == season &&
                       pass.PassData()->level == level;
            },
        .charge =
            [level] {
                return PlayerData::Instance().CostGem(Globality::BattlePassBuyLevelCostGem,
                                                      DTLogEvent::gem_spend_source::BattlePassUpgradeLevel,
                                                      {std::to_string(level)});
            },
        .mark =
            [&] {
                ++pass.PassData()->gemUp;
                pass.UpgradePassLevel(1);
            },
    });
    if (!receipt) return false;
    SocialManager::Instance().LogEvent("Game_BattlePass",
                                       "DiamondUpgrade_Times" + std::to_string(pass.PassData()->gemUp));
    return true;
}
