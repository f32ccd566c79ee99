#include <algorithm>
#include <array>

#include "battle/map/field/Field.h"
#include "battle/modes/ring/BuildingPopup.h"
#include "battle/modes/ring/RingCell.h"
#include "battle/modes/rules/GameModeBase.h"
#include "battle/traps/Trap.h"
#include "battle/traps/types/teleporter/Trap_Teleporter.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/I2KeysDefine.h"
#include "data/PathDefine.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/DataManager.h"
#include "data/tables/TrapSheets.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"

// The ring around a free tile.

namespace {

/// The neighbour behind each of the nine buttons, in reading order; the middle one is the tile itself.
constexpr std::array<int, 9> BoxPosIndex = {3, 2, 1, 4, 8, 0, 5, 6, 7};
constexpr int Middle = 8;

TrapType TypeOf(const TrapSheet& row) {
    return DataManager::Instance().GetTrapTypeBySheet(row);
}

}  // namespace

void BuildingPopup::ShowBuild(TileBase& openedTile, bool isOnlyDemon, bool isMovingTile) {
    const std::vector<const TrapSheet*> rows = GetBuildableTraps(openedTile, isOnlyDemon, isMovingTile);
    Open(openedTile, ShowState::Build);
    if (!rows.empty()) return ShowTraps(rows);
    GUIManager::Instance().ShowTipViewByI2("Tips_NoTrapCanBuild");
    tile = nullptr;  // closes the ring late in this frame, which also frees the camera
}

void BuildingPopup::ShowTraps(const std::vector<const TrapSheet*>& rows) {
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const TrapSheet& row = *rows[i];
        RingCell& cell = CellAt(i, rows.size(), 0.0f);
        cell.GetObject().name = NameOf(TypeOf(row));
        const int price = GameModeBase::Current().TrapPrice(TypeOf(row));
        cell.Show(PathDefine::GetTrapPicture(row), Tools::GetLanguageText(row, "trapName"), price,
                  [&row] { return CanPayTrap(TypeOf(row)); });
        cell.ShowPriceIcon(GameModeBase::Current().TrapPriceIcon());
        cell.ShowLevel(CalcUtility::GetTrapLevel(TypeOf(row)));
        cell.onHold = [this, &cell, &row](bool isHeld) { OnHoldTrap(cell, row, isHeld); };
        cell.GetObject().Get<Button>().onClick.Listen(*this, [this, &row] { OnTrapClick(row); });
    }
}

Object* BuildingPopup::GetTrapCell(TrapType trap) const {
    return FindShownCell(NameOf(trap));
}

Object* BuildingPopup::GetArrowRect(int neighbour) const {
    for (std::size_t i = 0; i < MapConstants::DIRECTION_NEIGHBOUR.size(); ++i) {
        if (static_cast<int>(MapConstants::DIRECTION_NEIGHBOUR[i]) == neighbour)
            return &directionBtns->Child(i);
    }
    return nullptr;
}

/// While a trap is held, explains it and shows how it would look on the tile.
void BuildingPopup::OnHoldTrap(RingCell& cell, const TrapSheet& row, bool isHeld) {
    cell.ShowChosen(isHeld);
    ghost->GetObject().SetActive(isHeld);
    explaining.Stop();
    if (!isHeld) return HideDetail();
    ghost->SetSprite(PathDefine::GetTrapPicture(row));
    explaining = ExplainHeldTrap(cell.GetObject(), row);
}

/// Waits a moment first, so that no text flashes up for players who only tap.
Routine BuildingPopup::ExplainHeldTrap(const Object& cell, const TrapSheet& row) {
    co_await RealSeconds(0.2f);
    ShowDetail(cell, Tools::GetLanguageText(row, "trapName"), Tools::GetLanguageText(row, "trapDescription"));
}

void BuildingPopup::OnTrapClick(const TrapSheet& row) {
    if (!tile || state != ShowState::Build) return;
    if (!CanPayTrap(TypeOf(row))) {
        GUIManager::Instance().ShowTipViewByI2(I2KeysDefine::TIPS_NOTENOUGHBS);
        SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
        return;
    }
    selectTrap = &row;
    ChooseDirection(row);
    MatchGuide();
}

void BuildingPopup::ChooseDirection(const TrapSheet& row) {
    switch (static_cast<BuildType>(row.buildType)) {
        case BuildType::Floor:
            return Build(Direction::Up);
        case BuildType::FloorAllDir:
            return ShowDirections({Direction::Down, Direction::Left, Direction::Up, Direction::Right});
        case BuildType::Wall_L_R:
            return ShowDirections({Direction::Left, Direction::Right});
        case BuildType::Demon:
            return ShowBox();
        case BuildType::Wall:
            break;
    }
    const std::vector<Direction> open = GetOpenDirections(*tile);
    if (open.size() == 1) return OnDirectionClick(open.front());
    ShowDirections(open);
}

void BuildingPopup::ShowDirections(const std::vector<Direction>& directions) {
    trapCells->SetActive(false);
    HideDetail();
    directionBtns->SetActive(true);
    for (std::size_t i = 0; i < directionBtns->ChildCount(); ++i) {
        const bool isOpen = std::ranges::find(directions, static_cast<Direction>(i)) != directions.end();
        directionBtns->Child(i).SetActive(isOpen);
    }
    ghost->GetObject().SetActive(true);
    ghost->SetSprite(PathDefine::GetTrapPicture(*selectTrap));
}

void BuildingPopup::OnDirectionClick(Direction direction) {
    Build(direction);
    if (selectTrap && static_cast<BuildType>(selectTrap->buildType) != BuildType::Wall_L_R) MatchGuide();
}

void BuildingPopup::Build(Direction direction) {
    if (!tile || !selectTrap || state != ShowState::Build) return;
    Install(direction, Middle);
    Hide();
}

/// `posIndex`: the neighbour where a spawner's units appear.
void BuildingPopup::Install(Direction direction, int posIndex) {
    if (!isFirstBuild) EventCenter::Broadcast(UIEvent::BEFORE_FIRST_BUILD_TRAP);
    const bool isTurnedLater = static_cast<BuildType>(selectTrap->buildType) == BuildType::Wall_L_R;
    Trap* trap = BuyTrap(*tile, *selectTrap, isTurnedLater ? Direction::Up : direction, posIndex);
    if (trap && isTurnedLater) trap->BuildingByDir(direction);
    if (trap) SoundManager::Instance().PlaySound(SoundDefine::equip);
    if (!trap || isFirstBuild) return;
    isFirstBuild = true;
    EventCenter::Broadcast(UIEvent::FIRST_BUILD_TRAP);
}

// ---- Where a spawner's units appear

void BuildingPopup::ShowBox() {
    ring->SetActive(false);
    trapCells->SetActive(false);
    sellBtn->GetObject().SetActive(false);
    flagBtn->GetObject().SetActive(false);
    list->SetActive(false);
    HideDetail();
    box->SetActive(true);
    boxTip->SetActive(true);
    flagShow->GetObject().SetActive(false);
    for (std::size_t i = 0; i < box->ChildCount(); ++i) {
        Image& flag = box->Child(i).Get<Image>("Flag");
        flag.SetSprite(FlagPicture());
        flag.GetObject().SetActive(IsTaken(BoxPosIndex[i]));
        box->Child(i).GetChild("free").SetActive(CanSpawnAt(BoxPosIndex[i]));
    }
}

void BuildingPopup::ShowFlag() {
    flagBtn->GetObject().SetActive(true);
    flagBtn->GetObject().Get<Image>("icon").SetSprite(FlagPicture());
    const TileBase* const place = TileTrap()->GeneratePoint();
    if (!place) return;
    flagShow->GetObject().SetActive(true);
    flagShow->SetSprite(FlagPicture());
    const Vec2 tilesAway =
        (place->GetObject().Position() - tile->GetObject().Position()) / MapConstants::TileSize;
    flagShow->GetObject().SetLocalPosition(tilesAway * selectCell->Rect()->Size());
}

TrapType BuildingPopup::GetCurTrapType() const {
    return TileTrap() ? TileTrap()->trapData.trapType : TypeOf(*selectTrap);
}

std::string_view BuildingPopup::FlagPicture() const {
    return GetCurTrapType() == TrapType::Teleporter ? "objects/projectiles/portal_disc"
                                                    : "interface/icons/flag";
}

/// Tells whether another trap of the kind has its flag there.
bool BuildingPopup::IsTaken(int neighbour) const {
    const TileBase* const place =
        neighbour == Middle ? nullptr : tile->ConnectedTiles[static_cast<std::size_t>(neighbour)];
    return place && std::ranges::any_of(tile->field->TrapTiles(), [&](const TileBase* other) {
               const Trap* const trap = other->InstalledTrap.Get();
               return trap && trap != TileTrap() && trap->trapData.trapType == GetCurTrapType() &&
                      trap->GeneratePoint() == place;
           });
}

/// Tells whether the trap's units may appear there. A spawner needs open floor, away from the enemies' gates.
bool BuildingPopup::CanSpawnAt(int neighbour) const {
    if (neighbour == Middle || IsTaken(neighbour)) return false;
    const TileBase* const place = tile->ConnectedTiles[static_cast<std::size_t>(neighbour)];
    if (!place) return false;
    if (GetCurTrapType() == TrapType::Teleporter) return Trap_Teleporter::IsLandingPlace(*place);
    return place->tileType == TileType::Floor && !place->IsStartingPoint &&
           std::ranges::all_of(place->ConnectedTiles,
                               [](const TileBase* next) { return next && !next->IsStartingPoint; });
}

void BuildingPopup::OnBoxClick(std::size_t button) {
    const int neighbour = BoxPosIndex[button];
    if (!tile || state == ShowState::None || !CanSpawnAt(neighbour)) return;
    if (Trap* const own = TileTrap()) {
        own->SetGeneratePoint(tile->ConnectedTiles[static_cast<std::size_t>(neighbour)]);
        own->generatePointIndex = neighbour;
    } else {
        Install(Direction::Up, neighbour);
    }
    CloseOnFlag(button);
}

/// Shows the flag for a moment, in which further taps do nothing, and closes the ring.
Routine BuildingPopup::CloseOnFlag(std::size_t button) {
    state = ShowState::None;
    box->Child(button).GetChild("Flag").SetActive(true);
    co_await RealSeconds(0.1f);
    Hide();
}
