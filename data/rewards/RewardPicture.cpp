#include "data/rewards/RewardPicture.h"

#include <algorithm>
#include <array>

#include "data/PathDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/EquipmentSheets.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/ProfileSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TrapSheets.h"

namespace {

struct Look {
    ShowRewardType type;
    std::string_view picture;  // in treasure/reward
    int grade;
};
constexpr auto Looks = std::to_array<Look>({
    {ShowRewardType::Gold, "gold", 1},
    {ShowRewardType::Gem, "gem", 2},
    {ShowRewardType::Card, "card", 3},
    {ShowRewardType::Power, "stamina", 1},
    {ShowRewardType::TalentSP, "talent", 2},
    {ShowRewardType::Chest, "chest", 2},
    {ShowRewardType::Role, "hero", 3},
    {ShowRewardType::PassExp, "pass_exp", 0},
    {ShowRewardType::RandomCard, "card", 3},
    {ShowRewardType::AccountExp, "account_exp", 1},
    {ShowRewardType::ChestKey, "chest_key_2", 1},
    {ShowRewardType::ChallengeCoin, "challenge_coin", 1},
    {ShowRewardType::Avatar, "avatar", 2},
    {ShowRewardType::AvatarFrame, "avatar_frame", 2},
    {ShowRewardType::Equipment, "equipment", 2},
    {ShowRewardType::EquipmentChestJYB, "equipment_ticket", 2},
    {ShowRewardType::RandomEquipmentBluePrint, "random_blueprint", 1},
    {ShowRewardType::EquipmentBluePrint, "blueprint", 1},
    {ShowRewardType::DailyScore, "daily_score", 0},
    {ShowRewardType::WeekScore, "week_score", 0},
    {ShowRewardType::CardGear, "gear_0", 0},
    {ShowRewardType::CardChip, "card_chip", 2},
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

/// What the key says about it; none when it says nothing.
std::optional<RewardPicture> FindByKey(const ShowRewardData& reward) {
    const int key = reward.rdKey;
    switch (reward.rewardType) {
        case ShowRewardType::Card:
        case ShowRewardType::CardChip:
        case ShowRewardType::RandomCard:
            if (const auto* trap = Find<TrapSheet>(key))
                return RewardPicture{PathDefine::GetTrapPicture(*trap), trap->cardQuality};
            if (reward.rewardType != ShowRewardType::RandomCard || key < 0 || key > 4) break;
            return RewardPicture{Numbered("random_card", key), key};
        case ShowRewardType::Role:
            if (const auto* role = Find<GameRole>(key))
                return RewardPicture{"treasure/avatar/" + std::to_string(key - 1001) + "_" + role->path, 3};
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
            if (Find<Equipment>(row))
                return RewardPicture{"treasure/equipment/" + std::to_string(row), grade};
            break;
        }
        case ShowRewardType::CardGear:
            if (key >= 0 && key <= 2) return RewardPicture{Numbered("gear", key), key};
            break;
        default:
            break;
    }
    return std::nullopt;
}

}  // namespace

RewardPicture GetRewardPicture(const ShowRewardData& reward) {
    if (auto picture = FindByKey(reward)) return *picture;
    const auto look = std::ranges::find(Looks, reward.rewardType, &Look::type);
    if (look == Looks.end()) return {"interface/icons/gift", 0};
    return {"treasure/reward/" + std::string(look->picture), look->grade};
}
