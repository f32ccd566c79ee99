#include "meta/shop/newcomer/NewbiePackShowItem.h"

#include <algorithm>
#include <array>
#include <string>

#include "core/Tools.h"
#include "data/tables/DataManager.h"
#include "data/tables/ShopSheets.h"
#include "meta/shop/goods/Goods.h"
#include "ui/rewards/RewardPicture.h"

bool NewbiePackShowItem::Init(const ShowRewardData& reward, bool show) {
    using enum ShowRewardType;
    constexpr std::array Icons{Gold, Gem, Power, TalentSP, ChestKey};
    rewardData = reward;
    Tools::HideAllChildren(GetObject());
    const ShowRewardType type = reward.rewardType;
    if (type == Role && show) {
        ShowHero();
    } else if (type == Role || std::ranges::count(Icons, type) > 0) {
        ShowIcon();
    } else if (type == Chest) {
        ShowChest();
    } else if (type == Avatar || type == AvatarFrame) {
        playerHeadItem->GetObject().SetActive(true);
        type == Avatar ? playerHeadItem->SetPlayerAvatar(reward.rdKey, true)
                       : playerHeadItem->SetPlayerAvatarFrame(reward.rdKey, true);
    } else {
        return false;
    }
    return true;
}

void NewbiePackShowItem::ShowIcon() {
    const RewardPicture picture = GetRewardPicture(rewardData, "the newcomer packs");
    img_icon->SetSprite(picture.sprite);
    img_icon->GetObject().SetActive(true);
    if (rewardData.rewardType != ShowRewardType::Role) ShowAmount(picture.grade);
}

void NewbiePackShowItem::ShowChest() {
    spine_chest->GetObject().SetActive(true);
    Tools::UpdateChestSpine(Goods::GetRow<ShopSheet>(rewardData.rdKey), *spine_chest);
    Tools::SetChestState(ShowRewardItemState::None, *spine_chest);
    ShowAmount(GetRewardPicture(rewardData, "the newcomer packs").grade);
}

void NewbiePackShowItem::ShowHero() {
    constexpr Color Violet{0x63 / 255.0f, 0.0f, 1.0f};
    role_root->SetActive(true);
    Tools::UpdateRoleSpine(rewardData.rdKey, *spine_role);
    spine_role->color = {};
    const bool isDark =
        DataManager::Instance().GetRoleTypeBySheetId(rewardData.rdKey) == RoleType::EvilLolita;
    img_role_glow->color = isDark ? Violet : Color{};
}

/// Shows the amount in front of a glow in the colour of the grade.
void NewbiePackShowItem::ShowAmount(int grade) {
    constexpr std::array Glows{Color{0.8f, 0.82f, 0.88f}, Color{0.5f, 0.95f, 0.5f}, Color{0.45f, 0.75f, 1.0f},
                               Color{0.75f, 0.55f, 1.0f}, Color{1.0f, 0.85f, 0.35f}};
    bg_reward->color = Glows[static_cast<std::size_t>(std::clamp(grade, 0, 4))];
    bg_reward->GetObject().SetActive(true);
    txt_num->SetText("x" + std::to_string(rewardData.rdValue));
    txt_num->GetObject().SetActive(true);
}

void NewbiePackShowItem::SetState(ShowRewardItemState state) {
    const bool isDone = state == ShowRewardItemState::Done;
    if (rewardData.rewardType == ShowRewardType::Chest) Tools::SetChestState(state, *spine_chest);
    spine_role->color = isDone ? Color{0.5f, 0.5f, 0.5f} : Color{};
    img_lock->SetActive(state == ShowRewardItemState::Lock);
    img_done->SetActive(isDone);
}

std::string NewbiePackShowItem::ChestSkin() const {
    return spine_chest->Skin();
}
