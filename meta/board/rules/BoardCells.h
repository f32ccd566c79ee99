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
    int branch = -1;  // the next cell after a stop on the sign or the slide

    Vec2 Place() const { return {static_cast<float>(column), static_cast<float>(row)}; }
};

/// The board's part of the save.
MonopolyData& GetMonopolyData();
MonopolyPlayerData& GetMonopolyPlayerData();

/// The forty cells and their prizes. One row of the sheet `MonopolyCellReward` has the prizes of a whole
/// group of cells. It is drawn, and the save keeps which one it was.
class BoardCells {
public:
    static constexpr int Count = 40;
    static constexpr int StartCell = 0;

    static const MonopolyCellDefine& Get(int id);
    /// The cells that the slide on this cell passes: straight on, up to the first corner.
    static std::vector<int> WayOfSlide(int id);

    /// Lays out the prizes that the save names, or draws them when it names none yet.
    void Load();
    void RefreshCellItems(bool whetherToReassignRewardGroups);
    /// Null for cells of another kind, and when the sheet has no prize for the cell.
    const ShowRewardData* FindReward(int id) const;

    /// For designers: adds up what so many rolls would bring if the token took the cells in the order of
    /// their numbers. Grants nothing, but each lap draws new prizes for the real board.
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
