#include "meta/board/rules/BoardCells.h"

#include <algorithm>
#include <string>

#include "core/Tools.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "engine/base/Log.h"
#include "meta/board/rules/DiceBattle.h"

namespace {

//   14 13 12  6  5  4  3  2
//   15    11     7        1
//   16    10  9  8        0
//   17                   39
//   18                   38
//   19 27 28 29 30       37
//   20          31       36
//   21    25 26 32 33 34 35
//   22 23 24
constexpr auto CellDefines = std::to_array<MonopolyCellDefine>({
    {0, CellType::StartOrEnd, 7, 2, 1}, {1, CellType::Item, 7, 1, 2},
    {2, CellType::Item, 7, 0, 3},       {3, CellType::Item, 6, 0, 4},
    {4, CellType::Item, 5, 0, 5},       {5, CellType::RouteSign, 4, 0, 6, 7},
    {6, CellType::Item, 3, 0, 12},      {7, CellType::Item, 4, 1, 8},
    {8, CellType::Item, 4, 2, 9},       {9, CellType::Item, 3, 2, 10},
    {10, CellType::Battle, 2, 2, 11},   {11, CellType::Item, 2, 1, 12},
    {12, CellType::Item, 2, 0, 13},     {13, CellType::Item, 1, 0, 14},
    {14, CellType::Item, 0, 0, 15},     {15, CellType::Item, 0, 1, 16},
    {16, CellType::Item, 0, 2, 17},     {17, CellType::Item, 0, 3, 18},
    {18, CellType::Item, 0, 4, 19},     {19, CellType::ToTheEnd, 0, 5, 20, 27},
    {20, CellType::Item, 0, 6, 21},     {21, CellType::Item, 0, 7, 22},
    {22, CellType::Item, 0, 8, 23},     {23, CellType::Item, 1, 8, 24},
    {24, CellType::Item, 2, 8, 25},     {25, CellType::Item, 2, 7, 26},
    {26, CellType::Item, 3, 7, 32},     {27, CellType::Item, 1, 5, 28},
    {28, CellType::Item, 2, 5, 29},     {29, CellType::Item, 3, 5, 30},
    {30, CellType::Item, 4, 5, 31},     {31, CellType::Item, 4, 6, 32},
    {32, CellType::Item, 4, 7, 33},     {33, CellType::Item, 5, 7, 34},
    {34, CellType::Item, 6, 7, 35},     {35, CellType::Item, 7, 7, 36},
    {36, CellType::Item, 7, 6, 37},     {37, CellType::Battle, 7, 5, 38},
    {38, CellType::Item, 7, 4, 39},     {39, CellType::Item, 7, 3, 0},
});
static_assert(CellDefines.size() == BoardCells::Count);
static_assert(std::ranges::is_sorted(CellDefines, {}, &MonopolyCellDefine::id));

bool IsUnknownBlueprint(const ShowRewardData& reward) {
    return reward.rewardType == ShowRewardType::EquipmentBluePrint &&
           (reward.rdKey < 55 || reward.rdKey > 60);
}

}  // namespace

MonopolyData& GetMonopolyData() {
    return PlayerData::Instance().data.monopolyDataV2;
}

MonopolyPlayerData& GetMonopolyPlayerData() {
    return GetMonopolyData().monopolyPlayerData;
}

const MonopolyCellDefine& BoardCells::Get(int id) {
    return CellDefines.at(static_cast<std::size_t>(id));
}

std::vector<int> BoardCells::WayOfSlide(int id) {
    const auto direction = [](int from, int to) { return Get(to).Place() - Get(from).Place(); };
    std::vector<int> way{Get(id).branch};
    while (direction(way.back(), Get(way.back()).next) == direction(id, way.front()))
        way.push_back(Get(way.back()).next);
    return way;
}

void BoardCells::Load() {
    InitRewardGroup();
    RefreshCellItems(GetMonopolyPlayerData().cellId_randomIdx.IsEmpty());
}

void BoardCells::InitRewardGroup() {
    rewardGroup.clear();
    for (const MonopolyCellReward& row : DataManager::Instance().GetRowDataList<MonopolyCellReward>()) {
        auto group = std::ranges::find(rewardGroup, row.group, &RewardGroup::group);
        if (group == rewardGroup.end()) group = rewardGroup.insert(group, {row.group, row.cellid, {}});
        group->alternatives.push_back(RewardsOfColumns(row.rdTypeList, row.rdValueKey, row.rdValueList));
    }
}

void BoardCells::RefreshCellItems(bool whetherToReassignRewardGroups) {
    if (whetherToReassignRewardGroups) DrawAlternatives();
    for (const MonopolyCellDefine& cell : CellDefines) {
        if (cell.cellType != CellType::Item) continue;
        const ShowRewardData* drawn = FindDrawnReward(cell.id);
        if (!drawn) {
            LogError("Error: no reward for cell " + std::to_string(cell.id) + " of the board");
        } else if (IsUnknownBlueprint(*drawn)) {
            LogError("EquipmentBluePrint Error: cell " + std::to_string(cell.id) + " of the board");
        } else {
            rewards[static_cast<std::size_t>(cell.id)] = *drawn;
        }
    }
}

void BoardCells::DrawAlternatives() const {
    OrderedMap<int, int>& drawn = GetMonopolyPlayerData().cellId_randomIdx;
    drawn.Clear();
    for (const RewardGroup& group : rewardGroup) {
        const int index = Tools::RandomNum(0, static_cast<int>(group.alternatives.size()));
        for (const int id : group.cellIds)
            drawn[id] = index;
    }
    PlayerData::Instance().Save();
}

const ShowRewardData* BoardCells::FindDrawnReward(int id) const {
    const int* drawn = GetMonopolyPlayerData().cellId_randomIdx.Find(id);
    for (const RewardGroup& group : rewardGroup) {
        const auto cell = std::ranges::find(group.cellIds, id);
        if (cell == group.cellIds.end()) continue;
        if (!drawn || *drawn < 0 || *drawn >= std::ssize(group.alternatives)) return nullptr;
        const std::vector<ShowRewardData>& row = group.alternatives[static_cast<std::size_t>(*drawn)];
        const auto place = static_cast<std::size_t>(cell - group.cellIds.begin());
        return place < row.size() ? &row[place] : nullptr;
    }
    return nullptr;
}

const ShowRewardData* BoardCells::FindReward(int id) const {
    const std::optional<ShowRewardData>& reward = rewards.at(static_cast<std::size_t>(id));
    return reward ? &*reward : nullptr;
}

std::vector<ShowRewardData> BoardCells::SimulateRolls(int rollCount) {
    std::vector<ShowRewardData> sums;
    for (int roll = 0, id = StartCell; roll < rollCount; ++roll) {
        id += DrawDieFace();
        if (id >= Count) RefreshCellItems(true);
        id %= Count;
        if (const ShowRewardData* reward = FindReward(id)) Tools::MergeInto(sums, *reward);
    }
    return sums;
}
