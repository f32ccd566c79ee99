#include "battle/modes/ring/BuildingPopup.h"

#include <algorithm>
#include <cmath>

#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/tiles/TileBase.h"
#include "battle/modes/ring/RingCell.h"
#include "battle/modes/rules/TrapTrade.h"
#include "battle/traps/Trap.h"
#include "core/EventCenter.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/tables/DataManager.h"
#include "engine/draw/Camera.h"
#include "engine/time/Tween.h"
#include "engine/ui/Canvas.h"
#include "ui/UIEvent.h"

// How the ring opens, lies over its tile and closes. BuildingPopupBuild.cpp offers traps,
// BuildingPopupUpgrade.cpp what a trap can learn.

namespace {

constexpr float Radius = 252.0f;       // page units, from the tile to the middle of a place
constexpr float DrawnTile = 120.0f;    // the size for which the frame on the tile is drawn
constexpr float DetailRange = 200.0f;  // how far from the ring's middle the explanation may stand
constexpr float Margin = 16.0f;

}  // namespace

void BuildingPopup::OnCreate() {
    BaseWindow::OnCreate();
    darken->onClick.Listen(*this, [this] { Hide(); });
    sellBtn->onClick.Listen(*this, [this] { OnSellClick(); });
    flagBtn->onClick.Listen(*this, [this] { ShowBox(); });
    for (int i = 0; i < static_cast<int>(Direction::Count); ++i) {
        directionBtns->Child(static_cast<std::size_t>(i)).Get<Button>().onClick.Listen(*this, [this, i] {
            OnDirectionClick(static_cast<Direction>(i));
        });
    }
    for (std::size_t i = 0; i < tiers->ChildCount(); ++i)
        tiers->Child(i).Get<Button>().onClick.Listen(*this, [this, i] { OnTierClick(i); });
    for (std::size_t i = 0; i < box->ChildCount(); ++i)
        box->Child(i).Get<Button>().onClick.Listen(*this, [this, i] { OnBoxClick(i); });
}

void BuildingPopup::ShowExample(std::string_view which) {
    MapController& battle = MapController::Instance();
    const auto& tiles = battle.GetField().Tiles();
    std::vector<Tile*> free;
    std::ranges::copy_if(tiles, std::back_inserter(free), &Tile::IsFloorTrapInstallable);
    if (free.empty()) return;
    Tile& tile = *free[free.size() / 2];
    const std::optional<TrapType> trap = FindEnum<TrapType>(which);
    if (trap && BuyTrap(tile, *DataManager::Instance().GetTrapSheetByType(*trap), Direction::Down))
        return ShowUpgrade(tile);
    ShowBuild(tile, false, false);
}

void BuildingPopup::Open(TileBase& openedTile, ShowState newState) {
    tile = &openedTile;
    state = newState;
    selectTrap = nullptr;
    selectedTrait = -1;
    for (const Ref<Object>& part : {directionBtns, box, boxTip, levelMax, list, detailPanel})
        part->SetActive(false);
    for (Component* part : {static_cast<Component*>(&*sellBtn), static_cast<Component*>(&*flagBtn),
                            static_cast<Component*>(&*ghost), static_cast<Component*>(&*flagShow)})
        part->GetObject().SetActive(false);
    ring->SetActive(true);
    trapCells->SetActive(true);
    for (std::size_t i = 0; i < trapCells->ChildCount(); ++i)
        trapCells->Child(i).SetActive(false);
    SoundManager::Instance().PlaySound(SoundDefine::swoosh);
    MatchGuide();
    PopIn();
}

/// Shows the ring when the camera has arrived at the tile.
Routine BuildingPopup::PopIn() {
    popup->SetActive(false);
    darken->SetInteractable(false);
    co_await RealSeconds(CameraMove::ClickMoveTime);
    DownTimeScale(true);
    popup->SetActive(true);
    popup->SetLocalScale({0.2f, 0.2f});
    ScaleTo(*popup, 1.0f, 0.15f).Ease(Easing::OutBack).InRealTime().OnDone([] { MatchGuide(); });
    darken->SetInteractable(true);
}

void BuildingPopup::MatchGuide() {
    GameManager& game = GameManager::Instance();
    if (game.isGuide && game.isBuildingPopupCanMatchGuide) game.MatchGuide();
}

void BuildingPopup::OnClose() {
    state = ShowState::None;
    if (Trap* trap = TileTrap()) trap->HideRectangle();
    BaseWindow::OnClose();
    EventCenter::Broadcast(UIEvent::RESET_CAMERA_POSITION);
    SoundManager::Instance().PlaySound(SoundDefine::swoosh);
    DownTimeScale(false);
    if (MapController* battle = MapController::FindInstance()) {
        battle->SetCameraTarget(nullptr);
        battle->cameraMove->LookBack();
    }
}

void BuildingPopup::DownTimeScale(bool isDown) {
    GameManager& game = GameManager::Instance();
    if (game.GameState() != GameStateStruct::Over) game.DownTimeScale(isDown);
}

// ---- Where the ring lies

void BuildingPopup::OnLateFrame() {
    if (tile) return PlaceAtTile();
    if (state != ShowState::None) Hide();  // its platform is gone, or nothing can be built there
}

/// Lays the frame on the tile. The ring moves aside where it would leave the page.
void BuildingPopup::PlaceAtTile() {
    const float unitsPerTile =
        MapConstants::TileSize * Canvas::Of(GetObject())->pageWidth / FindMainCamera()->VisibleRect().width;
    const float scale = unitsPerTile / DrawnTile;
    selectCell->SetPosition(tile->GetObject().Position());
    selectCell->SetLocalScale({scale, scale});

    const Vec2 page = GetObject().Rect()->Size() * 0.5f;
    const float aside =
        (state == ShowState::Upgrade ? list->Rect()->Width() / 2.0f : Radius + 92.0f) + Margin;
    const float above = 620.0f;  // room for an explanation
    const float below = state == ShowState::Upgrade ? 700.0f : 380.0f;
    const Vec2 place = selectCell->LocalPosition();
    popup->SetLocalPosition(
        {std::clamp(place.x, -page.x + aside, page.x - aside),
         std::clamp(place.y, -page.y + below, std::max(-page.y + below, page.y - above))});
}

RingCell& BuildingPopup::CellAt(std::size_t index, std::size_t count, float firstDegrees) {
    while (trapCells->ChildCount() <= index)
        trapCells->Child(0).Clone(&*trapCells);
    Object& place = trapCells->Child(index);
    const auto step = static_cast<float>(360 / static_cast<int>(count));
    const float angle = (firstDegrees + step * static_cast<float>(index)) * DegreesToRadians;
    place.SetActive(true);
    place.SetLocalPosition(Vec2{std::sin(angle), std::cos(angle)} * Radius);
    place.Get<Button>().onClick = {};
    RingCell& cell = place.Get<RingCell>();
    cell.onHold = {};
    return cell;
}

/// Finds a place of the open ring by its name. Hidden places may still have a name from an earlier ring.
Object* BuildingPopup::FindShownCell(std::string_view name) const {
    Object* const cell = trapCells->FindChild(name);
    return cell && cell->IsActiveSelf() ? cell : nullptr;
}

void BuildingPopup::ShowDetail(const Object& cell, const std::string& title, const std::string& info) {
    detailName->SetText(title);
    detailText->SetText(info);
    const Vec2 place = popup->ToWorld().Inverse() * cell.Position();
    detailPanel->SetActive(true);
    const float room = (GetObject().Rect()->Width() - detailPanel->Rect()->Width()) / 2.0f - Margin;
    const float ringAside = popup->LocalPosition().x;
    const float wanted = ringAside + std::clamp(place.x, -DetailRange, DetailRange);
    detailPanel->SetLocalPosition({std::clamp(wanted, -room, room) - ringAside, place.y + 110.0f});
}

void BuildingPopup::HideDetail() {
    detailPanel->SetActive(false);
}
