#pragma once

#include <array>
#include <optional>
#include <vector>

#include "data/rewards/ShowRewardData.h"
#include "data/save/BoardRecords.h"
#include "engine/base/Math.h"

enum class CellType { none, StartOrEnd, Item, RouteSign, ToTheEnd, Battle };

struct MonopolyCellDefine {
    int id = 0;
    CellType cellType = CellType::none;
    int column = 0;  // from the left
    int row = 0;     // from the top
    int next = 0;
    int branch = -1;  // for whoever has stopped on the sign or the slide

    Vec2 Place() const { return {static_cast<float>(column), static_cast<float>(row)}; }
};

/// The board's part of the save.
MonopolyData& GetMonopolyData();
MonopolyPlayerData& GetMonopolyPlayerData();

/// The forty cells, and what lies on them. Prizes are drawn a group of cells at a time, as one row of the
/// sheet `MonopolyCellReward`; the save keeps which.
class BoardCells {
public:
    static constexpr int Count = 40;
    static constexpr int StartCell = 0;

    static const MonopolyCellDefine& Get(int id);
    /// Where the slide that begins on that cell leads: straight on, up to the first corner.
    static std::vector<int> WayOfSlide(int id);

    /// As the save has them; drawn, if that has never happened.
    void Load();
    void RefreshCellItems(bool whetherToReassignRewardGroups);
    /// None for a cell of another kind, and for one that the sheet has forgotten.
    const ShowRewardData* FindReward(int id) const;

    /// For designers: what so many rolls round the cells, in the order of their numbers, would bring. Gives
    /// nothing, but each lap draws the real board anew.
    std::vector<ShowRewardData> SimulateRolls(int rollCount);

private:
    struct RewardGroup {
        int group = 0;
        std::vector<int> cellIds;
        std::vector<std::vector<ShowRewardData>> alternatives;
    };

    void InitRewardGroup();
    void DrawAlternatives() const;
    const ShowRewardData* FindDrawnReward(int id) const;

    std::vector<RewardGroup> rewardGroup;
    std::array<std::optional<ShowRewardData>, Count> rewards;
};
