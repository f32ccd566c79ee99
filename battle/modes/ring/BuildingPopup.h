#pragma once

#include <vector>

#include "battle/modes/rules/TrapTrade.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/pages/BaseWindow.h"

class RingCell;
class TileBase;
class Trap;

/// The ring around a tapped tile. On a free tile it shows what can be built there; on a trap, what the trap
/// can learn and has learnt, and what its sale brings. The battle runs at a tenth of its speed meanwhile.
class BuildingPopup final : public BaseWindow {
public:
    static constexpr LatePhase Late = LatePhase::Canvas;  // it lies over a place on the map

    enum class ShowState { Build, Upgrade, None };

    void ShowBuild(TileBase& tile, bool isOnlyDemon, bool isMovingTile);
    void ShowUpgrade(TileBase& tile);
    /// Slows the battle down or lets it run again, unless it is over.
    static void DownTimeScale(bool isDown);

    /// Tells whether it shows what the trap on that tile can learn.
    bool IsUpgradeOf(const TileBase& place) const {
        return state == ShowState::Upgrade && tile.Get() == &place;
    }

    // What the tutorial points at; null when the ring doesn't offer it.
    Object* GetTrapCell(TrapType trap) const;
    /// Returns the arrow towards that neighbour: 0 right, 2 up, 4 left, 6 down.
    Object* GetArrowRect(int neighbour) const;
    Object* GetUpgradeCell(int slot) const;
    template <class Visitor>
    void VisitOwnOperations(Visitor& visitor) {
        visitor("GetTrapCellByString", OperationOf(*this, &BuildingPopup::GetTrapCell));
        visitor("GetArrowRectByString", OperationOf(*this, &BuildingPopup::GetArrowRect));
        visitor("GetUpgradeCellByString", OperationOf(*this, &BuildingPopup::GetUpgradeCell));
    }

    void OnCreate() override;
    /// Opens the ring on a free tile. When `which` names a `TrapType`, that trap is bought first.
    void ShowExample(std::string_view which) override;
    /// Restores the battle's speed and frees the camera, however the ring was closed.
    void OnClose() override;
    void OnLateFrame() override;

private:
    void Open(TileBase& openedTile, ShowState newState);
    Routine PopIn();
    /// Tells the tutorial of each step that the player takes here, in the lessons that ask for it.
    static void MatchGuide();
    void PlaceAtTile();
    /// Returns the place number `index` of a ring with `count` places. The first one lies `firstDegrees`
    /// clockwise from the top.
    RingCell& CellAt(std::size_t index, std::size_t count, float firstDegrees);
    Object* FindShownCell(std::string_view name) const;
    void ShowDetail(const Object& cell, const std::string& title, const std::string& info);
    void HideDetail();

    // On a free tile
    void ShowTraps(const std::vector<const TrapSheet*>& rows);
    void OnHoldTrap(RingCell& cell, const TrapSheet& row, bool isHeld);
    Routine ExplainHeldTrap(const Object& cell, const TrapSheet& row);
    void OnTrapClick(const TrapSheet& row);
    void ChooseDirection(const TrapSheet& row);
    void ShowDirections(const std::vector<Direction>& directions);
    void OnDirectionClick(Direction direction);
    void ShowBox();
    void OnBoxClick(std::size_t button);
    bool CanSpawnAt(int neighbour) const;
    bool IsTaken(int neighbour) const;
    TrapType GetCurTrapType() const;
    std::string_view FlagPicture() const;
    void ShowFlag();
    Routine CloseOnFlag(std::size_t button);
    void Build(Direction direction);
    void Install(Direction direction, int posIndex);

    // On a trap
    Trap* TileTrap() const;
    void ShowTraits();
    void ShowTiers();
    void OnTierClick(std::size_t index);
    void OnTraitClick(std::size_t choice);
    void OnSellClick();

    Ref<TileBase> tile;
    ShowState state = ShowState::None;
    const TrapSheet* selectTrap = nullptr;
    int selectedTrait = -1;  // the next tap on this trait buys it
    bool isFirstBuild = false;
    Routine explaining;

    Ref<Button> darken;
    Ref<Object> selectCell;  // lies on the tile and has its size
    Ref<Image> ghost;        // shows the trap that would stand there
    Ref<Object> popup;
    Ref<Object> ring;
    Ref<Object> trapCells;
    Ref<Object> directionBtns;
    Ref<Object> box;
    Ref<Object> boxTip;
    Ref<Button> sellBtn;
    Ref<Text> sellPrice;
    Ref<Button> flagBtn;
    Ref<Image> flagShow;  // on the tile where the trap's units appear
    Ref<Object> levelMax;
    Ref<Object> list;
    Ref<Object> tiers;
    Ref<Text> nameText;
    Ref<Object> detailPanel;
    Ref<Text> detailName;
    Ref<Text> detailText;

    FIELDS(BuildingPopup, darken, selectCell, ghost, popup, ring, trapCells, directionBtns, box, boxTip,
           sellBtn, sellPrice, flagBtn, flagShow, levelMax, list, tiers, nameText, detailPanel, detailName,
           detailText);
};
REGISTER_COMPONENT(BuildingPopup);
