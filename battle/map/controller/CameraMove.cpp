#include "battle/map/controller/CameraMove.h"

#include <algorithm>

#include "battle/BattlePages.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/decorations/Decoration.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/Lanes.h"
#include "battle/modes/rules/GameModeBase.h"
#include "core/EventCenter.h"
#include "core/state/GameManager.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/PointerEvents.h"
#include "ui/UIEvent.h"
#include "ui/pages/GUIManager.h"

// Sizes are those of the camera: half the visible height, in world units.

namespace {

constexpr int MapSizeAdd = 20;  // tiles of sea around the map, both sides together
constexpr float Margin = MapConstants::TileSize * (MapSizeAdd / 2);
constexpr float ZoomMin = 7.5f;         // the view springs back from anything closer
constexpr float ZoomElasticMin = 7.0f;  // the closest view while pinching
constexpr float ZoomDefault = 15.0f;    // the farthest view of a chosen tile
constexpr float ZoomElasticTime = 0.1f;
constexpr float WheelZoom = 2.5f;
constexpr float TapSeconds = 0.2f;
constexpr float TapDistance = 0.15f;                    // world units; fingers are never quite still
constexpr float DoubledTapSeconds = 0.3f + TapSeconds;  // from the end of the first tap to that of the second
constexpr float GlideLoss = 5.0f;  // share of its speed that a gliding view loses in a second
constexpr float ViewMapSeconds = 1.0f;
constexpr float ViewTheWaySeconds = 0.4f;
// How much of the screen the battle's page covers, measured in widths of the screen
constexpr float CoveredAbove = 0.33f;
constexpr float CoveredWithPanel = 0.4f;  // above, in modes that show a panel of their own
constexpr float CoveredBelow = 0.25f;
constexpr Vec2 TrapButtonEnd{0.156f, 0.454f};  // its lower right corner, from the screen's upper left

/// Returns the rectangle around the cells, with a rim for the walls beside them.
Rect BoxAround(std::span<Tile* const> cells) {
    const auto [left, right] = std::ranges::minmax(cells, {}, &Tile::Col);
    const auto [lowest, highest] = std::ranges::minmax(cells, {}, &Tile::Row);
    const Vec2 rim = Vec2{1.5f, 0.7f} * MapConstants::TileSize;
    const Vec2 low = Field::GetTilePosition(lowest->Row(), left->Col()) - rim;
    const Vec2 high = Field::GetTilePosition(highest->Row(), right->Col()) + rim;
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

void CameraMove::OnCreate() {
    camera = GetObject().Find<Camera>();
    EventCenter::AddListener(UIEvent::RESET_CAMERA_POSITION, this, &CameraMove::MatchPostition);
}

void CameraMove::OnDestroy() {
    EventCenter::RemoveListener(UIEvent::RESET_CAMERA_POSITION, this, &CameraMove::MatchPostition);
}

Vec2 CameraMove::MapSize() const {
    return Vec2{static_cast<float>(field->Width()), static_cast<float>(field->Height())} *
           MapConstants::TileSize;
}

// ---- The view of the whole map at the start

void CameraMove::Init(Field& battlefield, std::function<void()> viewOver) {
    field = &battlefield;
    ViewMap(std::move(viewOver));
}

void CameraMove::ViewMap(std::function<void()> viewOver) {
    GameManager::Instance().SetGameState(GameStateStruct::ViewMap);
    const Vec2 map = MapSize();
    const float aspect = camera->Aspect();
    zoomMax = std::min((map.x + 2.0f * Margin) / aspect, map.y + 2.0f * Margin) / 2.0f;
    camera->size = zoomMax;
    GetObject().SetPosition(map / 2.0f);

    const View close = ShowingTheWay({map / 2.0f, std::min(map.x / aspect, map.y) / 2.0f * 0.8f});
    ValueTo<float>(this, 0.0f, 1.0f, ViewMapSeconds,
                   [this, close, from = map / 2.0f](float share) {
                       camera->size = Lerp(zoomMax, close.size, share);
                       GetObject().SetPosition(Lerp(from, close.middle, share));
                   })
        .Ease(Easing::InOutQuad)
        .Delay(ViewMapSeconds)
        .OnDone([viewOver = std::move(viewOver)] {
            GameManager::Instance().SetGameState(GameStateStruct::Waiting);
            if (viewOver) viewOver();
        });
}

/// Changes the view so that no gate and no part of the enemies' way lies behind the battle's page.
CameraMove::View CameraMove::ShowingTheWay(View wanted) const {
    std::vector<Tile*> lanes = FindLanes(*field);
    if (lanes.empty()) return wanted;
    const Tile* const portal = field->FindPortalTile();
    if (Tile* const foot = portal ? field->GetTile(portal->Row() - 1, portal->Col()) : nullptr)
        lanes.push_back(foot);
    const bool hasPanel = !GameModeBase::Current().HudPanel().empty();
    const View view = Framing(lanes, wanted, hasPanel ? CoveredWithPanel : CoveredAbove);

    const float width = 2.0f * view.size * camera->Aspect();
    const auto isBehindButton = [&](const Tile* cell) {
        const Vec2 place = cell->LocalPosition() - view.middle;
        return place.x - MapConstants::TileHalfSize < (TrapButtonEnd.x - 0.5f) * width &&
               place.y + MapConstants::TileHalfSize > view.size - TrapButtonEnd.y * width;
    };
    return std::ranges::any_of(lanes, isBehindButton) ? Framing(lanes, wanted, TrapButtonEnd.y) : view;
}

/// Moves the view back and aside only as far as the cells need. When even the farthest view can't show the
/// whole way, it shows the beginning.
CameraMove::View CameraMove::Framing(std::span<Tile* const> lanes, View wanted, float coveredAbove) const {
    const float aspect = camera->Aspect();
    const float freeShare = 1.0f - (coveredAbove + CoveredBelow) * aspect;
    if (freeShare <= 0.0f) return wanted;  // the page would cover everything; no phone is that wide
    const Rect way = BoxAround(lanes);
    const float needed = std::max(way.width / aspect, way.height / freeShare) / 2.0f;

    View view = {wanted.middle, std::min(std::max(wanted.size, needed), zoomMax)};
    const float width = 2.0f * view.size * aspect;
    for (const Rect& box : {way, BoxAround(lanes.first(1))}) {
        const Vec2 least = {box.Right() - width / 2.0f, box.Top() - view.size + coveredAbove * width};
        const Vec2 most = {box.x + width / 2.0f, box.y + view.size - CoveredBelow * width};
        view.middle = {std::max(std::min(view.middle.x, most.x), least.x),
                       std::max(std::min(view.middle.y, most.y), least.y)};
    }
    return {WithinBounds(view.middle, view.size), view.size};
}

// ---- Bounds

Vec2 CameraMove::WithinBounds(Vec2 position, float size) const {
    const Vec2 lowest = Vec2{size * camera->Aspect(), size} - Vec2{Margin, Margin};
    const Vec2 highest = MapSize() - lowest;
    // When the map is smaller than the view, `lowest` lies above `highest`; then `lowest` counts.
    return {std::max(std::min(position.x, highest.x), lowest.x),
            std::max(std::min(position.y, highest.y), lowest.y)};
}

void CameraMove::MatchPostition() {
    GetObject().SetPosition(WithinBounds(GetObject().Position(), camera->size));
}

void CameraMove::Zoom(float increment) {
    camera->size = std::clamp(camera->size - increment, ZoomElasticMin, std::max(zoomMax, ZoomElasticMin));
    smallSeconds = 0.0f;
}

// ---- Flights

void CameraMove::ViewMapCell(Vec2 target) {
    camera->size = 0.6f * zoomMax;
    GetObject().SetPosition(target);
}

void CameraMove::ViewTheWay() {
    FlyTo(ShowingTheWay({GetObject().Position(), camera->size}), ViewTheWaySeconds, {});
}

void CameraMove::MoveToTarget(Vec2 target, float seconds, std::function<void()> done) {
    const float size = std::min(camera->size, ZoomDefault);
    FlyTo({WithinBounds(target, size), size}, seconds, std::move(done));
}

void CameraMove::FlyTo(View view, float seconds, std::function<void()> done) {
    isPlayAnimation = true;
    speed = {};
    MoveTo(GetObject(), view.middle, seconds).Ease(Easing::OutQuad).InRealTime();
    ValueTo<float>(this, camera->size, view.size, seconds, [this](float size) { camera->size = size; })
        .InRealTime()
        .OnDone([this, done = std::move(done)] {
            isPlayAnimation = false;
            if (done) done();
        });
}

// ---- The player's fingers

void CameraMove::OnLateFrame() {
    if (!field) return;
    const bool isHeld = followTarget && !isPlayAnimation;
    if (isHeld) {
        GetObject().SetPosition(followTarget->Position());
        MatchPostition();
    }
    if (isHeld || isPlayAnimation || isSkillDragged ||
        GameManager::Instance().GameState() == GameStateStruct::ViewMap) {
        touch.reset();
        pinchDistance = 0.0f;
        speed = {};
        return;
    }
    ReadInput();
    SpringBack();
    MatchPostition();
}

void CameraMove::ReadInput() {
    for (const InputEvent& event : Input::Events()) {
        if (event.isTaken) continue;
        if (event.kind == InputKind::PointerDown && event.button == 0) Press(event);
        if (event.kind == InputKind::PointerUp || event.kind == InputKind::PointerCancel) Release(event);
        if (event.kind == InputKind::Wheel) Zoom(WheelZoom * event.wheel.y);
        if (isPlayAnimation) return;  // a tile was tapped, and the camera flies there
    }

    std::array<Vec2, 2> fingers;
    std::size_t count = 0;
    int first = 0;
    for (const Input::Pointer& pointer : Input::PointersDown()) {
        if (IsPointerTaken(pointer.id) || count == fingers.size()) continue;
        if (count == 0) first = pointer.id;
        fingers[count++] = pointer.position;
    }
    if (count == 2) return Pinch(fingers[0], fingers[1]);
    if (count == 0) return Glide();
    // A finger that is left over after a pinch, or has slid off a button, takes hold of the map where it is
    // now.
    if (pinchDistance > 0.0f || !touch || touch->pointer != first)
        touch = {first, camera->ToWorld(fingers[0]), TapSeconds};
    pinchDistance = 0.0f;
    Drag(fingers[0]);
}

void CameraMove::Press(const InputEvent& event) {
    if (touch) return;
    touch = {event.pointer, camera->ToWorld(event.position)};
    speed = {};
}

void CameraMove::Release(const InputEvent& event) {
    if (!touch || touch->pointer != event.pointer) return;
    const Vec2 point = camera->ToWorld(event.position);
    const bool isTap = event.kind == InputKind::PointerUp && touch->seconds < TapSeconds &&
                       touch->distance + Distance(point, touch->start) < TapDistance;
    touch.reset();
    if (isTap) TouchTile(point);
    GetBattlePages().OnScreenTouch();
}

void CameraMove::Drag(Vec2 finger) {
    const float seconds = std::min(Time().realDelta, 0.05f);
    touch->seconds += seconds;
    const Vec2 step = touch->start - camera->ToWorld(finger);
    touch->distance += step.Length();
    GetObject().SetPosition(GetObject().Position() + step);
    if (seconds > 0.0f) speed = Lerp(speed, step / seconds, 0.4f);  // steadier than the last speed alone
}

/// Zooms so that the point of the map between the fingers stays there.
void CameraMove::Pinch(Vec2 first, Vec2 second) {
    const float distance = std::max(Distance(first, second), 1.0f);
    const Vec2 middle = (first + second) * 0.5f;
    if (pinchDistance > 0.0f) {
        const Vec2 held = touch ? touch->start : camera->ToWorld(middle);
        Zoom(camera->size * (1.0f - pinchDistance / distance));
        GetObject().SetPosition(GetObject().Position() + held - camera->ToWorld(middle));
    }
    touch = {-1, camera->ToWorld(middle), TapSeconds};
    pinchDistance = distance;
    speed = {};
}

void CameraMove::Glide() {
    pinchDistance = 0.0f;
    touch.reset();
    const float seconds = Time().realDelta;
    GetObject().SetPosition(GetObject().Position() + speed * seconds);
    speed *= std::exp(-GlideLoss * seconds);
    if (speed.LengthSquared() < 1e-4f) speed = {};
}

/// Moves the view back a little when it is closer than `ZoomMin`.
void CameraMove::SpringBack() {
    if (camera->size >= ZoomMin) return;
    smallSeconds += Time().realDelta;
    if (smallSeconds < ZoomElasticTime) return;
    camera->size += (ZoomMin + 1.0f - camera->size) * Clamp01(2.0f * Time().realDelta);
}

void CameraMove::TouchTile(Vec2 point) {
    const GameStateStruct state = GameManager::Instance().GameState();
    if (state != GameStateStruct::Waiting && state != GameStateStruct::Gaming) return;
    const Object* ring = GUIManager::Instance().GetUI(UIName::BuildingPopup);
    if (ring && ring->IsActive()) return;
    const Tile* const tapped = MapController::Instance().field->GetTile(point.x, point.y);
    if (tapped && tapped->decoration && tapped->decoration->tounchLaunch) {
        doubledTapEnd = Time().realNow + DoubledTapSeconds;
        return tapped->decoration->TouchLaunch();
    }
    if (Time().realNow < doubledTapEnd) return;  // a second tap on a boulder, which has rolled away
    TileBase* tile = MapController::Instance().ClickTile(point);
    if (!tile) return;
    followTarget = &tile->GetObject();
    MoveToTarget(tile->GetObject().Position(), ClickMoveTime);
}
