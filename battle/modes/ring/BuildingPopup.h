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

/// The ring around a tapped tile: what can be built there; on a trap, what it can learn, what it has learnt,
/// and its sale. The battle runs at a tenth of its speed meanwhile.
class BuildingPopup final : public BaseWindow {
public:
    static constexpr LatePhase Late = LatePhase::Canvas;  // it lies over a place on the map

    enum class ShowState { Build, Upgrade, None };

    void ShowBuild(TileBase& tile, bool isOnlyDemon, bool isMovingTile);
    void ShowUpgrade(TileBase& tile);
    /// Not while the game is paused or over.
    static void DownTimeScale(bool isDown);

    /// It shows what the trap on that tile can learn.
    bool IsUpgradeOf(const TileBase& place) const {
        return state == ShowState::Upgrade && tile.Get() == &place;
    }

    // What the tutorial points at; none when the ring doesn't offer it.
    Object* GetTrapCell(TrapType trap) const;
    /// The arrow towards that neighbour: 0 right, 2 up, 4 left, 6 down.
    Object* GetArrowRect(int neighbour) const;
    Object* GetUpgradeCell(int slot) const;
    template <class Visitor>
    void VisitOwnOperations(Visitor& visitor) {
        visitor("GetTrapCellByString", OperationOf(*this, &BuildingPopup::GetTrapCell));
        visitor("GetArrowRectByString", OperationOf(*this, &BuildingPopup::GetArrowRect));
        visitor("GetUpgradeCellByString", OperationOf(*this, &BuildingPopup::GetUpgradeCell));
    }

    void OnCreate() override;
    /// On a free tile; with a `TrapType`, that trap is bought first.
    void ShowExample(std::string_view which) override;
    /// Gives time and camera back, whoever closes it.
    void OnClose() override;
    void OnLateFrame() override;

private:
    void Open(TileBase& openedTile, ShowState newState);
    Routine PopIn();
    /// The tutorial follows each step that the player takes here, in the lessons that ask for it.
    static void MatchGuide();
    void PlaceAtTile();
    /// The place number `index`, as the ring has `count`; `firstDegrees` clockwise from the top.
    RingCell& CellAt(std::size_t index, std::size_t count, float firstDegrees);
    Object* FindShownCell(std::string_view name) const;
    void ShowDetail(const Object& cell, const std::string& title, const std::string& info);
    void HideDetail();

    // A free tile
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

    // A trap
    Trap* TileTrap() const;
    void ShowTraits();
    void ShowTiers();
    void OnTierClick(std::size_t index);
    void OnTraitClick(std::size_t choice);
    void OnSellClick();

    Ref<TileBase> tile;
    ShowState state = ShowState::None;
    const TrapSheet* selectTrap = nullptr;
    int selectedTrait = -1;  // the next tap on it buys
    bool isFirstBuild = false;
    Routine explaining;

    Ref<Button> darken;
    Ref<Object> selectCell;  // lies on the tile and is as large
    Ref<Image> ghost;        // of the trap that would stand there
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
