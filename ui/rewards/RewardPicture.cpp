#include "ui/rewards/RewardPicture.h"

#include <algorithm>
#include <array>

#include "core/Tools.h"
#include "data/PathDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/FirstRow.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/ProfileSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

namespace {

struct Look {
    ShowRewardType type;
    std::string_view picture;  // in treasure/reward
    int grade;
    bool hasKey = false;
};
constexpr auto Looks = std::to_array<Look>({
    {ShowRewardType::Gold, "gold", 1},
    {ShowRewardType::Gem, "gem", 2},
    {ShowRewardType::Card, "card", 3, true},
    {ShowRewardType::Power, "stamina", 1},
    {ShowRewardType::TalentSP, "talent", 2},
    {ShowRewardType::Chest, "chest", 2, true},
    {ShowRewardType::Role, "hero", 3, true},
    {ShowRewardType::PassExp, "pass_exp", 0},
    {ShowRewardType::RandomCard, "card", 3, true},
    {ShowRewardType::AccountExp, "account_exp", 1},
    {ShowRewardType::ChestKey, "chest_key_2", 1, true},
    {ShowRewardType::ChallengeCoin, "challenge_coin", 1},
    {ShowRewardType::Avatar, "avatar", 2, true},
    {ShowRewardType::AvatarFrame, "avatar_frame", 2, true},
    {ShowRewardType::Equipment, "equipment", 2, true},
    {ShowRewardType::EquipmentChestJYB, "equipment_ticket", 2},
    {ShowRewardType::RandomEquipmentBluePrint, "random_blueprint", 1},
    {ShowRewardType::EquipmentBluePrint, "blueprint", 1, true},
    {ShowRewardType::DailyScore, "daily_score", 0},
    {ShowRewardType::WeekScore, "week_score", 0},
    {ShowRewardType::CardGear, "gear_0", 0, true},
    {ShowRewardType::CardChip, "card_chip", 2, true},
    {ShowRewardType::VideoTicket, "video_ticket", 2},
    {ShowRewardType::MonopolyDice, "die", 1},
    {ShowRewardType::MonopolyControlDice, "control_die", 2},
    {ShowRewardType::MonopolyScore, "board_score", 1},
    {ShowRewardType::MonopolyRoleClip, "hero_clip", 3},
    {ShowRewardType::NoobSevenDaysVitality, "vitality", 0},
});

template <class Row>
const Row* Find(int id) {
    return DataManager::Instance().GetData<Row>(id);
}
std::string Numbered(std::string_view name, int number) {
    return "treasure/reward/" + std::string(name) + "_" + std::to_string(number);
}

/// Gives the picture of an equipment area, whose numbers begin at 1.
std::string OfArea(std::string_view folder, int area) {
    constexpr std::string_view names[] = {"head", "ring", "necklace", "belt", "glove", "shoe"};
    return "treasure/" + std::string(folder) + "/" + std::to_string(area) + "_" +
           std::string(names[std::clamp(area, 1, 6) - 1]);
}

RewardPicture PictureOfChest(const ShopSheet& chest) {
    const int first = chest.ExtraRewardGrade.empty() ? 0 : chest.ExtraRewardGrade.front();
    const int grade = chest.ExtraRewardGrade.empty() || (first >= 2 && first <= 4) ? first : 1;
    if (chest.itemPath == "Grandchest") return {"treasure/puppet/chest_grand", grade};
    const bool isWooden = chest.itemPath.empty() || chest.itemPath == "Woodenchest";
    return {isWooden ? "treasure/puppet/chest_wood" : "treasure/puppet/chest_gold", grade};
}

/// Finds the picture that belongs to the reward's key; nothing when the key has none.
std::optional<RewardPicture> FindByKey(const ShowRewardData& reward) {
    const int key = reward.rdKey;
    switch (reward.rewardType) {
        case ShowRewardType::Card:
        case ShowRewardType::CardChip:
        case ShowRewardType::RandomCard:
            if (const auto* trap = Find<TrapSheet>(key))
                return RewardPicture{
                    PathDefine::GetTrapPicture(*trap), trap->cardQuality,
                    reward.rewardType == ShowRewardType::CardChip ? "treasure/reward/card_chip" : ""};
            if (reward.rewardType != ShowRewardType::RandomCard || key < 0 || key > 4) break;
            return RewardPicture{Numbered("random_card", key), key};
        case ShowRewardType::Role:
            if (const auto* role = Find<GameRole>(key))
                return RewardPicture{
                    "treasure/avatar/" + std::to_string(key - FirstRow::Role) + "_" + role->path, 3};
            break;
        case ShowRewardType::Avatar:
            if (const auto* row = Find<HeadIcon>(key))
                return RewardPicture{"treasure/avatar/" + row->path, 2};
            break;
        case ShowRewardType::AvatarFrame:
            if (const auto* row = Find<HeadFrame>(key))
                return RewardPicture{"treasure/frame/" + row->path, 2};
            break;
        case ShowRewardType::ChestKey:
            if (const auto* row = Find<Consumables>(key))
                return RewardPicture{Numbered("chest_key", key - 50), row->quality};
            break;
        case ShowRewardType::Equipment: {
            int row = 0, grade = 0;
            CalcUtility::ConvertRewardKeyToEquipmentInfo(key, row, grade);
            if (const auto* item = Find<Equipment>(row))
                return RewardPicture{"treasure/equipment/" + std::to_string(row), grade,
                                     OfArea("area", item->area)};
            break;
        }
        case ShowRewardType::EquipmentBluePrint:
            if (key >= 55 && key <= 60) return RewardPicture{OfArea("blueprint", key - 54), 1};
            break;
        case ShowRewardType::Chest:
            if (const auto* chest = Find<ShopSheet>(key)) return PictureOfChest(*chest);
            break;
        case ShowRewardType::CardGear:
            if (key >= 0 && key <= 2) return RewardPicture{Numbered("gear", key), key};
            break;
        default:
            break;
    }
    return std::nullopt;
}

}  // namespace

RewardPicture GetRewardPicture(const ShowRewardData& reward, std::string_view where) {
    if (auto picture = FindByKey(reward)) return *picture;
    RewardPicture picture = GetKindPicture(reward.rewardType);
    if (IsKeyless(reward.rewardType)) return picture;
    picture.isStandIn = true;
    const std::string what =
        reward.rewardType == ShowRewardType::CardGear ? "CardGear Type Error" : "unknown reward";
    LogError(what + ": type " + std::to_string(static_cast<int>(reward.rewardType)) + ", key " +
             std::to_string(reward.rdKey) + " in " + std::string(where));
    return picture;
}

RewardPicture GetKindPicture(ShowRewardType type) {
    const auto look = std::ranges::find(Looks, type, &Look::type);
    if (look == Looks.end()) return {"interface/icons/gift", 0, {}, true};
    return {"treasure/reward/" + std::string(look->picture), look->grade};
}

bool IsKnownReward(const ShowRewardData& reward) {
    const ShowRewardType type = reward.rewardType;
    if (IsKeyless(type)) return true;
    if (type == ShowRewardType::Chest) return false;  // it can only be opened in its window
    if (type == ShowRewardType::ChestKey) {
        const ChestKeyType key = DataManager::Instance().GetChestKeyTypeById(std::max(reward.rdKey, 0));
        if (key < ChestKeyType::key_1 || key > ChestKeyType::key_3) return false;
    }
    const std::optional<RewardPicture> picture = FindByKey(reward);
    return picture && picture->grade >= 0 && picture->grade <= static_cast<int>(QualityState::Golden);
}

bool IsKeyless(ShowRewardType type) {
    const auto look = std::ranges::find(Looks, type, &Look::type);
    return look != Looks.end() && !look->hasKey;
}

std::vector<ShowRewardData> SumForDisplay(const std::vector<ShowRewardData>& rewards) {
    std::vector<ShowRewardData> shown;
    for (const ShowRewardData& reward : rewards) {
        const auto earlier = std::ranges::find(shown, reward.rewardType, &ShowRewardData::rewardType);
        if (earlier != shown.end() && IsKeyless(reward.rewardType)) {
            earlier->rdValue = Saturate32(std::int64_t{earlier->rdValue} + reward.rdValue);
            earlier->otherReward.insert(earlier->otherReward.end(), reward.otherReward.begin(),
                                        reward.otherReward.end());
        } else {
            const bool isDrawnCard =
                reward.rewardType == ShowRewardType::RandomCard && !reward.otherReward.empty();
            shown.push_back(isDrawnCard ? reward.otherReward.front() : reward);
        }
    }
    return shown;
}

std::string GetRewardName(const ShowRewardData& reward) {
    const ShowRewardType type = reward.rewardType;
    const bool isCard = type == ShowRewardType::Card || type == ShowRewardType::CardChip ||
                        type == ShowRewardType::RandomCard;
    if (const auto* trap = isCard ? Find<TrapSheet>(reward.rdKey) : nullptr)
        return Tools::GetLanguageText(*trap, "trapName");
    if (const auto* role = type == ShowRewardType::Role ? Find<GameRole>(reward.rdKey) : nullptr)
        return Tools::GetLanguageText(*role, "name");
    if (const auto* chestKey = type == ShowRewardType::ChestKey ? Find<Consumables>(reward.rdKey) : nullptr)
        return Tools::GetLanguageText(*chestKey, "name");
    if (type == ShowRewardType::Equipment) {
        int row = 0, grade = 0;
        CalcUtility::ConvertRewardKeyToEquipmentInfo(reward.rdKey, row, grade);
        if (const auto* item = Find<Equipment>(row)) return Tools::GetLanguageText(*item, "name");
    }
    std::string title, text;
    DataManager::Instance().GetRewardNodeTitleAndDesc(type, title, text);
    return title;
}
