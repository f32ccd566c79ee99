#include "data/rewards/RewardDraws.h"

#include <algorithm>
#include <array>
#include <map>

#include "data/formulas/RandomUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/NeededRow.h"
#include "data/tables/RewardSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"

namespace {

struct RewardAndRate {
    ShowRewardData rewardData;
    float rate = 0.0f;
};

/// Is true when the player can already have the card.
bool IsReachable(int trapRow) {
    const PlayerData& player = PlayerData::Instance();
    const auto& card = NeededRow<TrapSheet>(trapRow);
    enum { ByLevel = 1, ByChest = 2, ByPass = 3, BySpecialPack = 4 };
    switch (card.unlock) {
        case ByLevel: {
            if (card.unlockParam.size() < 2) return false;
            const int level = 10900 + 100 * card.unlockParam[0] + card.unlockParam[1];
            return player.data.missionProgress >= level;
        }
        case ByChest:
            return true;
        case ByPass:
        case BySpecialPack:
            return player.HasTrap(DataManager::Instance().GetTrapTypeById(trapRow));
        default:
            return false;
    }
}

std::vector<RewardAndRate> CandidatesOf(const RewardSheet& row, bool onlyReachableCards) {
    const std::size_t count =
        std::min({row.rdTypeList.size(), row.rdValueKey.size(), row.rdValueList.size(), row.rdRate.size()});
    if (count < row.rdTypeList.size()) {
        LogError("A list of reward row " + std::to_string(row.id) + " ends at " + std::to_string(count));
    }
    std::vector<RewardAndRate> candidates;
    for (std::size_t i = 0; i < count; ++i) {
        ShowRewardData reward(static_cast<ShowRewardType>(row.rdTypeList[i]), row.rdValueKey[i],
                              row.rdValueList[i]);
        if (reward.rewardType == ShowRewardType::Card) {
            if (onlyReachableCards && !IsReachable(reward.rdKey)) continue;
            const TrapType trap = DataManager::Instance().GetTrapTypeById(reward.rdKey);
            if (PlayerData::Instance().HasTrap(trap)) reward.rewardType = ShowRewardType::CardChip;
        }
        candidates.push_back({std::move(reward), row.rdRate[i]});
    }
    return candidates;
}

/// Draws a candidate by its rate; null when all rates are 0.
const RewardAndRate* Draw(const std::vector<RewardAndRate>& candidates) {
    float total = 0.0f;
    for (const RewardAndRate& candidate : candidates)
        total += candidate.rate;
    const float drawn = GameRandom().Range(0.0f, total);
    const RewardAndRate* chosen = nullptr;
    float passed = 0.0f;
    for (const RewardAndRate& candidate : candidates) {
        if (candidate.rate <= 0.0f) continue;
        chosen = &candidate;
        passed += candidate.rate;
        if (passed > drawn) break;
    }
    return chosen;
}

/// Counts the different rewards. Two random ones count as two, even when the same is drawn for both.
int CountKinds(const std::vector<RewardAndRate>& candidates) {
    std::map<std::pair<ShowRewardType, int>, std::int64_t> amounts;
    for (const auto& [reward, rate] : candidates)
        amounts[{reward.rewardType, reward.rdKey}] += reward.rdValue;
    return static_cast<int>(
        std::ranges::count_if(amounts, [](const auto& kind) { return kind.second >= 1; }));
}

/// Replaces random blueprints by the ones drawn for them, the last drawn first.
void DrawRandomBlueprints(std::vector<ShowRewardData>& rewards) {
    for (auto place = rewards.begin(); place != rewards.end();) {
        if (place->rewardType != ShowRewardType::RandomEquipmentBluePrint) {
            ++place;
            continue;
        }
        place->InitOtherReward();
        const std::vector<ShowRewardData> parts = std::move(place->otherReward);
        place = rewards.insert(rewards.erase(place), parts.rbegin(), parts.rend());
    }
}

}  // namespace

std::vector<ShowRewardData> Tools::GetChestReward(const RewardSheet& row, const ChestDraw& draw) {
    std::vector<RewardAndRate> candidates = CandidatesOf(row, draw.onlyReachableCards);
    const bool repeats = draw.repeats == ChestDraw::Repeats::AsTheRowSays
                             ? row.extractType != 0
                             : draw.repeats == ChestDraw::Repeats::Yes;
    int count = static_cast<int>(candidates.size());
    if (draw.count != -1) count = std::min(draw.count, count);
    if (!repeats) count = std::min(count, CountKinds(candidates));

    std::vector<ShowRewardData> drawn;
    while (static_cast<int>(drawn.size()) < count) {
        const RewardAndRate* const chosen = Draw(candidates);
        if (!chosen) break;
        drawn.push_back(chosen->rewardData);
        if (repeats) continue;  // equal ones are merged before anything is drawn for them
        drawn.back().InitOtherReward();
        std::erase_if(candidates, [&](const RewardAndRate& candidate) {
            return candidate.rewardData.IsSame(drawn.back()) &&
                   candidate.rewardData.rdValue == drawn.back().rdValue;
        });
    }
    return drawn;
}

std::vector<ShowRewardData> Tools::GetChestRewardByShopSheetId(int shopSheetId, const ChestDraw& draw) {
    const auto& chest = NeededRow<ShopSheet>(shopSheetId);
    std::vector<ShowRewardData> rewards;
    for (const float package : {chest.arg1, chest.arg2, chest.arg3, chest.arg4}) {
        if (package <= 0.0f) continue;
        const auto drawn = GetChestReward(NeededRow<RewardSheet>(Truncate(package)), draw);
        rewards.insert(rewards.end(), drawn.begin(), drawn.end());
    }
    if (draw.count != -1 && static_cast<int>(rewards.size()) > draw.count) {
        RandomUtility::RandomSort(rewards);
        rewards.resize(static_cast<std::size_t>(std::max(draw.count, 0)));
    }
    if (draw.needGold && chest.Gold > 0) {
        const auto gold = std::ranges::find(rewards, ShowRewardType::Gold, &ShowRewardData::rewardType);
        if (gold == rewards.end()) {
            rewards.emplace_back(ShowRewardType::Gold, -1, chest.Gold);
        } else {
            gold->rdValue = Saturate32(std::int64_t{gold->rdValue} + chest.Gold);
        }
    }
    return draw.isFormat ? FormatRewards(rewards) : rewards;
}

std::vector<ShowRewardData> Tools::ListChestCandidates(int shopSheetId) {
    const auto& chest = NeededRow<ShopSheet>(shopSheetId);
    std::vector<ShowRewardData> rewards;
    for (const float package : {chest.arg1, chest.arg2, chest.arg3, chest.arg4}) {
        if (package <= 0.0f) continue;
        for (RewardAndRate& candidate : CandidatesOf(NeededRow<RewardSheet>(Truncate(package)), false))
            if (candidate.rate > 0.0f) rewards.push_back(std::move(candidate.rewardData));
    }
    if (chest.Gold > 0) rewards.emplace_back(ShowRewardType::Gold, -1, chest.Gold);
    return rewards;
}

const ShowRewardData& Tools::MergeInto(std::vector<ShowRewardData>& list, const ShowRewardData& reward) {
    for (ShowRewardData& known : list)
        if (known.Absorb(reward)) return known;
    return list.emplace_back(reward);
}

std::vector<ShowRewardData> Tools::FormatRewards(std::vector<ShowRewardData>& rewards) {
    DrawRandomBlueprints(rewards);
    std::vector<ShowRewardData> merged;
    const auto add = [&](const ShowRewardData& reward) {
        // Rewards of one type stay together, at the place of the first.
        auto place = merged.end();
        for (auto known = merged.begin(); known != merged.end(); ++known) {
            if (known->Absorb(reward)) return;
            if (known->rewardType == reward.rewardType) place = known + 1;
        }
        merged.insert(place, {reward.rewardType, reward.rdKey, reward.IsCounted() ? reward.rdValue : 1});
    };
    for (const ShowRewardData& reward : rewards) {
        if (!reward.otherReward.empty()) {
            std::ranges::for_each(reward.otherReward, add);
        } else {
            add(reward);
        }
    }
    std::erase_if(merged, [](const ShowRewardData& reward) { return reward.rdValue < 1; });
    return merged;
}

std::vector<ShowRewardData> Tools::ConvertKeyValuePairsToRewardData(const RewardMap& rewards) {
    constexpr int mostPieces = 500;  // as many as a backpack holds
    std::vector<ShowRewardData> list;
    for (const auto& [type, amounts] : rewards) {
        for (const auto& [key, amount] : amounts) {
            const ShowRewardData reward(static_cast<ShowRewardType>(type), key, amount);
            const bool isOfPieces = reward.rewardType == ShowRewardType::Equipment;
            list.insert(list.end(), isOfPieces ? std::clamp(amount, 0, mostPieces) : 1, reward);
        }
    }
    return list;
}
