#include "meta/events/missions/ActivityChests.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/ShopSheets.h"
#include "engine/base/Numbers.h"
#include "meta/events/missions/RedDot_MenuDailyMission_Root.h"

namespace ActivityChests {
namespace {

constexpr int FullScore = 100;
constexpr int DaysAChest = 2, DaysACycle = DaysAChest * StepCount;

std::vector<std::string_view> Split(std::string_view text, std::string_view separators) {
    std::vector<std::string_view> pieces;
    for (std::size_t end; (end = text.find_first_of(separators)) != text.npos; text.remove_prefix(end + 1))
        pieces.push_back(text.substr(0, end));
    pieces.push_back(text);
    return pieces;
}

std::optional<int> NumberAt(std::string_view groups, std::size_t group, std::size_t position) {
    const auto all = Split(groups, "}");
    const auto items = Split(group < all.size() ? all[group] : "", "{,");
    if (position >= items.size()) return std::nullopt;
    std::string_view item = items[position];
    while (item.starts_with(' '))
        item.remove_prefix(1);
    while (item.ends_with(' '))
        item.remove_suffix(1);
    int number = 0;
    const auto [end, problem] = std::from_chars(item.data(), item.data() + item.size(), number);
    return problem == std::errc() && end == item.data() + item.size() ? std::optional(number) : std::nullopt;
}

std::vector<std::vector<ShowRewardData>> ChestsOf(Track track) {
    const auto& rows = DataManager::Instance().GetRowDataList<ActivityReward>();
    if (rows.empty()) return {};
    const ActivityReward& row = rows[std::min(static_cast<std::size_t>(track), rows.size() - 1)];
    return ParseRewards(row.rdType, row.rdKeyList, row.rdQuantity);
}

int& ClaimedBits(Track track) {
    DailyMissionData& record = PlayerData::Instance().data.dailyMission;
    return track == Track::DailyMission ? record.dailyLivenessRewardRecord : record.weekLivenessRewardRecord;
}

StepGraphicType StateOf(bool isReached, bool isClaimed) {
    return !isReached  ? StepGraphicType::Short
           : isClaimed ? StepGraphicType::Opened
                       : StepGraphicType::PreOpen;
}

Bar BarOfPoints(Track track) {
    const DailyMissionData& record = PlayerData::Instance().data.dailyMission;
    const int score = track == Track::DailyMission ? record.dailyScore : record.weekScore;
    Bar bar{score, static_cast<float>(score) / FullScore, {}};
    for (int index = 0; index < StepCount; ++index) {
        const int threshold = FullScore * (index + 1) / StepCount;
        bar.steps.push_back({threshold, StateOf(score >= threshold, (ClaimedBits(track) >> index) & 1), {}});
    }
    return bar;
}

/// The bar of the days played. It doesn't grow while a chest waits to be opened.
Bar BarOfDays() {
    const SignInData& days = PlayerData::Instance().data.signInData;
    const int paid = days.accumulateSignInRewardNum;
    const int ready = std::clamp(days.totalSignInCount - paid, 0, DaysAChest);
    Bar bar{days.totalSignInCount, static_cast<float>(ready + paid % DaysACycle) / DaysACycle, {}};
    for (int index = 0; index < StepCount; ++index) {
        const int threshold = paid / DaysACycle * DaysACycle + DaysAChest * (index + 1);
        bar.steps.push_back({threshold, StateOf(paid + ready >= threshold, paid >= threshold), {}});
    }
    return bar;
}

/// Raises gold and gems by a tenth for every round of five chests that the player has finished.
void RaiseByCycles(std::vector<ShowRewardData>& rewards) {
    const int cycles = PlayerData::Instance().data.signInData.accumulateSignInRewardNum / DaysACycle;
    const float factor = 1.0f + 0.1f * static_cast<float>(cycles);
    for (ShowRewardData& reward : rewards) {
        if (reward.rewardType == ShowRewardType::Gold || reward.rewardType == ShowRewardType::Gem)
            reward.rdValue = Truncate(static_cast<float>(reward.rdValue) * factor);
    }
}

}  // namespace

std::vector<std::vector<ShowRewardData>> ParseRewards(std::string_view types, std::string_view keys,
                                                      std::string_view amounts) {
    std::vector<std::vector<ShowRewardData>> chests;
    const auto groups = Split(types, "}");
    for (std::size_t group = 0; group < groups.size(); ++group) {
        std::vector<ShowRewardData> rewards;
        for (std::size_t position = 0; position < Split(groups[group], "{,").size(); ++position) {
            const auto type = NumberAt(types, group, position), key = NumberAt(keys, group, position),
                       amount = NumberAt(amounts, group, position);
            if (type && key && amount)
                rewards.emplace_back(static_cast<ShowRewardType>(*type), *key, *amount);
        }
        if (!rewards.empty()) chests.push_back(std::move(rewards));
    }
    return chests;
}

Bar GetBar(Track track) {
    Bar bar = track == Track::SignIn ? BarOfDays() : BarOfPoints(track);
    const auto chests = ChestsOf(track);
    for (std::size_t index = 0; index < std::min(chests.size(), bar.steps.size()); ++index) {
        bar.steps[index].rewards = chests[index];
        if (track == Track::SignIn) RaiseByCycles(bar.steps[index].rewards);
    }
    return bar;
}

bool HasReadyChest(Track track) {
    const Bar bar = track == Track::SignIn ? BarOfDays() : BarOfPoints(track);
    return std::ranges::count(bar.steps, StepGraphicType::PreOpen, &Step::state) > 0;
}

Receipt Claim(Track track, int index) {
    const Step step = GetBar(track).steps.at(static_cast<std::size_t>(index));
    const auto mark = [&] {
        if (track == Track::SignIn) {
            PlayerData::Instance().data.signInData.accumulateSignInRewardNum += DaysAChest;
        } else {
            ClaimedBits(track) |= 1 << index;
        }
    };
    const Receipt receipt = Settle({.check = [&] { return step.state == StepGraphicType::PreOpen; },
                                    .rewards = step.rewards,
                                    .mark = mark});
    RedDot_MenuDailyMission_Root::UpdateAll();
    return receipt;
}

int GetVideoCount() {
    return std::clamp(PlayerData::Instance().data.dailyMission.dailyVideoCount, 0, Max_DM_RD_COUNT);
}

Receipt ClaimVideoChest() {
    return Settle({.source = DTLogEvent::common_source::dailymission,
                   .check =
                       [] {
                           return GetVideoCount() == Max_DM_RD_COUNT &&
                                  DataManager::Instance().GetData<ShopSheet>(VideoChest);
                       },
                   .draw = [] { return Tools::GetChestRewardByShopSheetId(VideoChest); },
                   .mark = [] { PlayerData::Instance().data.dailyMission.dailyVideoCount = 0; }});
}

}  // namespace ActivityChests
