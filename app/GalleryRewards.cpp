#include "app/GalleryRewards.h"

#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/ProfileSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/scene/Template.h"
#include "engine/ui/Layout.h"
#include "ui/cards/TrapCell.h"
#include "ui/cards/VideoPlayPanel.h"
#include "ui/rewards/RewardInfoContainer.h"

namespace {

Object& MakeGalleryGrid(Object& room, Vec2 cellSize, Vec2 spacing) {
    DataManager::Instance().Init();
    PlayerData::Instance().Init();
    Object& grid = room.AddChild("grid");
    grid.Add<RectTransform>().Fill();
    auto& layout = grid.Add<GridLayout>();
    layout.cellSize = cellSize;
    layout.spacing = spacing;
    layout.align = ChildAlign::Top;
    return grid;
}

std::vector<ShowRewardData> EveryKindOfReward() {
    using enum ShowRewardType;
    const DataManager& tables = DataManager::Instance();
    std::vector<ShowRewardData> rewards = {{Gold, 0, 20000},
                                           {Card, 5001, 5},
                                           {Card, 5018, 1},
                                           {Chest, 11543, 1},
                                           {Role, 1005, 1},
                                           {ChestKey, 52, 2},
                                           {Avatar, tables.GetRowDataList<HeadIcon>().back().id, 1},
                                           {AvatarFrame, tables.GetRowDataList<HeadFrame>().back().id, 1},
                                           {Equipment, 47003, 1},
                                           {RandomEquipmentBluePrint, 0, 3},
                                           {EquipmentBluePrint, 56, 5},
                                           {EquipmentChestJYB, 0, 10001},
                                           {Chest, 11542, 1},
                                           {Chest, 11544, 1},
                                           {RandomCard, 3, 2},
                                           {CardChip, 5009, 4},
                                           {CardGear, 2, 15},
                                           {EquipmentBluePrint, 60, 1200}};
    for (const auto& [type, name] : EnumNames<ShowRewardType>) {
        if (type != None && std::ranges::count(rewards, type, &ShowRewardData::rewardType) == 0)
            rewards.emplace_back(type, 0, 10000);
    }
    return rewards;
}

}  // namespace

void GalleryRewards::ShowPanel(Object& room) {
    Object& grid = MakeGalleryGrid(room, {172.0f, 180.0f}, {36.0f, 92.0f});
    Instantiate("RewardPanel", &room).GetChild("cell").Clone(&grid);
    room.GetChild("rewardPanel").SetActive(false);
    grid.Add<RewardInfoContainer>().AddDisplayItem(EveryKindOfReward());
}

void GalleryRewards::ShowStates(Object& room) {
    Object& grid = MakeGalleryGrid(room, {116.0f, 124.0f}, {12.0f, 24.0f});
    std::vector<ShowRewardData> rewards = EveryKindOfReward();
    std::erase_if(rewards, [](const ShowRewardData& reward) {
        return reward.rewardType > ShowRewardType::EquipmentBluePrint;
    });
    using enum ShowRewardItemState;
    for (const ShowRewardData& reward : rewards) {
        for (const ShowRewardItemState state : {None, Lock, Claim, Done}) {
            auto& cell = *InstantiateAs<RewardShowItem>("RewardCell", &grid);
            cell.Init(reward);
            cell.SetState(state);
            if (state == Claim) cell.SetCurClaimState();
        }
    }
}

void GalleryRewards::ShowCards(Object& room) {
    Object& grid = MakeGalleryGrid(room, {172.0f, 180.0f}, {36.0f, 84.0f});
    const auto& traps = DataManager::Instance().GetRowDataList<TrapSheet>();
    using enum TrapCell::ShowState;
    for (int i = 0; i <= static_cast<int>(ChallengeBuild); ++i) {
        const auto state = static_cast<TrapCell::ShowState>(i);
        auto& cell = *InstantiateAs<TrapCell>("TrapCell", &grid);
        cell.SetTrap(traps[static_cast<std::size_t>(2 * i)], i % 5);
        if (state >= Upgrade && state <= CharacterLock)
            cell.SetTrapCharacter(
                DataManager::Instance().GetRowDataList<TrapCharacter>()[static_cast<std::size_t>(2 * i)]);
        cell.SetShowState(state);
        cell.SetRewardCount("x3");
    }
    InstantiateAs<TrapCell>("TrapCell", &grid)->SetCardChip(traps[8], 12);
    for (int i = 0; i < 4; ++i) {
        auto& card = *InstantiateAs<TrapCell>("TrapCard", &room);
        card.GetObject().Rect()->SetAnchoredPosition({260.0f * static_cast<float>(i) - 390.0f, -160.0f});
        card.ShowWithLevel(traps[static_cast<std::size_t>(8 + 3 * i)], 1 + i, 9);
        card.ShowName();
        card.SetProgress(8 * i + 4, 20);
        card.SetTrapLayer(0);
    }
}

void GalleryRewards::ShowPreviews(Object& room) {
    Object& grid = MakeGalleryGrid(room, {424.0f, 246.0f}, {24.0f, 28.0f});
    grid.Get<GridLayout>().columns = 3;
    grid.Get<GridLayout>().align = ChildAlign::Middle;
    grid.SetLocalScale({0.68f, 0.68f});
    for (const TrapSheet& trap : DataManager::Instance().GetRowDataList<TrapSheet>())
        InstantiateAs<VideoPlayPanel>("VideoPlayPanel", &grid)->PlayVideo(trap.path);
    InstantiateAs<VideoPlayPanel>("VideoPlayPanel", &grid)->PlayVideo("1101");
}
