#include "battle/modes/RewardPicture.h"

#include <algorithm>
#include <array>

#include "battle/modes/TrapCell.h"
#include "data/tables/DataManager.h"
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
    {ShowRewardType::Power, "stamina", 1},
    {ShowRewardType::TalentSP, "talent", 2},
    {ShowRewardType::Chest, "chest", 2},
    {ShowRewardType::Role, "hero", 3},
    {ShowRewardType::PassExp, "pass_exp", 1},
    {ShowRewardType::RandomCard, "card", 2},
    {ShowRewardType::AccountExp, "account_exp", 1},
    {ShowRewardType::ChestKey, "chest_key_1", 2},
    {ShowRewardType::ChallengeCoin, "challenge_coin", 1},
    {ShowRewardType::Avatar, "avatar", 2},
    {ShowRewardType::AvatarFrame, "avatar_frame", 2},
    {ShowRewardType::Equipment, "equipment", 2},
    {ShowRewardType::EquipmentChestJYB, "equipment_ticket", 2},
    {ShowRewardType::RandomEquipmentBluePrint, "random_blueprint", 1},
    {ShowRewardType::EquipmentBluePrint, "blueprint", 1},
    {ShowRewardType::CardGear, "gear_0", 0},
    {ShowRewardType::VideoTicket, "video_ticket", 2},
});

}  // namespace

RewardPicture GetRewardPicture(const ShowRewardData& reward) {
    if (reward.rewardType == ShowRewardType::Card || reward.rewardType == ShowRewardType::CardChip) {
        if (const TrapSheet* trap = DataManager::Instance().GetData<TrapSheet>(reward.rdKey))
            return {TrapCell::PictureOf(*trap), trap->cardQuality};
    }
    const auto look = std::ranges::find(Looks, reward.rewardType, &Look::type);
    if (look == Looks.end()) return {"interface/icons/gift", 0};
    return {"treasure/reward/" + std::string(look->picture), look->grade};
}
