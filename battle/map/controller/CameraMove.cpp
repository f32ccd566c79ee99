#include "battle/map/controller/CameraMove.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <ranges>

#include "battle/BattlePages.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/decorations/Decoration.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/Lanes.h"
#include "battle/map/tiles/FieldPainter.h"
#include "battle/map/waves/SpawnManager.h"
#include "battle/map/waves/StageWaveData.h"
#include "battle/modes/rules/GameModeBase.h"
#include "core/EventCenter.h"
#include "core/state/GameManager.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/Newcomers.h"
#include "engine/ui/PointerEvents.h"
#include "ui/UIEvent.h"

// Sizes are those of the camera: half the visible height, in world units.

namespace {

constexpr int MapSizeAdd = 20;  // tiles of sea around the map, both sides together
constexpr float SeaAround = MapConstants::TileSize * (MapSizeAdd / 2);
constexpr float ZoomMin = 7.5f;         // the view springs back from anything closer
constexpr float ZoomElasticMin = 7.0f;  // the closest view while pinching
constexpr float ZoomDefault = 15.0f;    // the farthest view of a chosen tile
constexpr float ZoomElasticTime = 0.1f;
constexpr float WheelZoom = 2.5f;
constexpr float TapSeconds = 0.2f;
constexpr float TapDrift = 40.0f / 1080.0f;  // of the screen's width: 2.5 mm, as no finger keeps still
constexpr float DoubledTapSeconds = 0.3f + TapSeconds;  // from the end of the first tap to that of the second
constexpr float GlideLoss = 5.0f;  // share of its speed that a gliding view loses in a second
constexpr float ViewMapSeconds = 1.0f;
constexpr float FlyBackSeconds = 0.3f;
// The portal's picture in world units, seen from its middle: with the hero beside it and the bars below
constexpr Rect PortalPicture{-2.4f, -2.4f, 4.8f, 4.2f};
// What the battle's page covers, measured from the upper left corner of a page that is 1080 wide; a negative
// y counts from the lower edge
constexpr float PageWidth = 1080.0f;
constexpr float CoveredAbove = 324.0f;
constexpr float CoveredWithPanel = 437.0f;  // above, in modes that show a panel of their own
constexpr float CoveredBelow = 270.0f;
constexpr float CoveredByChoice = 410.0f;  // below, by the buttons that keep a map piece or take it back
constexpr Rect TrapButton{32, 290, 136, 146};
constexpr std::array Panels = {Rect{32, 80, 578, 200},    // hearts, waves, blood stones, time
                               Rect{628, 100, 420, 172},  // speed, pause, settings
                               TrapButton, Rect{32, -258, 1016, 196}};
constexpr std::array DungeonPanels = {Rect{190, 298, 384, 128}, Rect{738, 320, 310, 76}};
constexpr Rect WavePreview{697, -442, 383, 442};
constexpr Rect TallPreview{697, -557, 383, 557};  // with two rows of enemies, as in endless runs
/// How far the view steps back for the preview; for the tall one, too, once often does.
constexpr float StepBack = WavePreview.height - CoveredBelow;
// How far a boss and his health rise above a cell's rim. In a card dungeon he walks round and round. Phones
// keep the larger cells instead.
constexpr float BossHeight = MapConstants::TileSize;
constexpr float WidestPhone = 0.6f;  // width to height
// Of the part of the map that is shown beyond the way, so that fingers hit the cells
constexpr float MostWidth = 13.1f * MapConstants::TileSize, MostHeight = 17.5f * MapConstants::TileSize;
// An endless run's way is shown whole, from however far away, up to this length: three pieces of map
constexpr float LongestWay = 33.0f * MapConstants::TileSize;

Rect Around(const Rect& a, const Rect& b) {
    const Vec2 low = {std::min(a.x, b.x), std::min(a.y, b.y)};
    return {low.x, low.y, std::max(a.Right(), b.Right()) - low.x, std::max(a.Top(), b.Top()) - low.y};
}

/// Returns the cell's place, with a rim for the walls beside it.
Rect BoxOf(const Tile& cell) {
    const Vec2 rim = Vec2{1.5f, 0.7f} * MapConstants::TileSize;
    const Vec2 low = cell.LocalPosition() - rim;
    return {low.x, low.y, 2.0f * rim.x, 2.0f * rim.y};
}

/// Returns all lanes, and those of a boss if one comes.
std::vector<Tile*> FindLanesToShow(const Field& field) {
    std::vector<Tile*> lanes = FindLanes(field);
    const auto& waves = MapController::Instance().spawnManager;
    if (waves && std::ranges::any_of(waves->GetStageData().Waves, &WaveData::HasBoss))
        std::ranges::copy(FindLanesOfBosses(field), std::back_inserter(lanes));
    return lanes;
}

/// Returns the place of the portal's picture; an empty one where there is no portal.
Rect BoxOfPortal(const Field& field) {
    const Tile* const portal = field.FindPortalTile();
    if (!portal) return {};
    const Vec2 low = portal->LocalPosition() + Vec2{PortalPicture.x, PortalPicture.y};
    return {low.x, low.y, PortalPicture.width, PortalPicture.height};
}

/// Widens the portal's place to as much of the way before it as fits into that size.
Rect WithEndOfWay(const Rect& portal, const std::vector<Tile*>& lanes, Vec2 size) {
    Rect end = portal;
    for (const Tile* cell : lanes | std::views::reverse) {
        const Rect wider = Around(end, BoxOf(*cell));
        if (wider.width <= size.x && wider.height <= size.y) end = wider;
    }
    return {end.x, portal.y, end.width, portal.height};
}

/// Widens the part of the map to all floor, since a barricade may send enemies there, and traps may stand
/// beside it; and to the tunnels in the walls above and below.
Rect WithOtherLanes(const Rect& way, const Field& field) {
    Rect all = way;
    for (const Tile* cell : field.Tiles()) {
        const Rect box = BoxOf(*cell);
        if (cell->tileType == TileType::Floor) all = Around(all, box);
        if (cell->railTileType != RailTileType::None)
            all = Around(all, {all.x, box.y, all.width, box.height});
    }
    const Rect& across = all.width <= MostWidth ? all : way;
    const Rect& along = all.height <= MostHeight ? all : way;
    return {across.x, along.y, across.width, along.height};
}

bool Overlap(const Rect& a, const Rect& b) {
    return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

bool LeadsThrough(const std::vector<Tile*>& lanes, const Rect& box) {
    return std::ranges::any_of(lanes, [&box](const Tile* cell) { return Overlap(BoxOf(*cell), box); });
}

bool IsMapTouched() {
    return std::ranges::any_of(Input::Events(), [](const InputEvent& event) {
        return !event.isTaken && (event.kind == InputKind::PointerDown || event.kind == InputKind::Wheel);
    });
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
    zoomMax = std::min((map.x + 2.0f * SeaAround) / aspect, map.y + 2.0f * SeaAround) / 2.0f;
    const View whole = {map / 2.0f, zoomMax};
    Show(whole);

    usual = {map / 2.0f, std::min(map.x / aspect, map.y) / 2.0f * 0.8f};
    const View close = ShowingTheWay();
    field->GetObject().FindInChildren<FieldPainter>()->KeepLandmarkOutOf(CoveredIn(close));
    ValueTo<float>(this, 0.0f, 1.0f, ViewMapSeconds,
                   [this, whole, close](float share) {
                       Show({Lerp(whole.middle, close.middle, share), Lerp(whole.size, close.size, share)});
                   })
        .Ease(Easing::InOutQuad)
        .Delay(ViewMapSeconds)
        .OnDone([viewOver = std::move(viewOver)] {
            GameManager::Instance().SetGameState(GameStateStruct::Waiting);
            if (viewOver) viewOver();
        });
}

/// Moves the usual view back and aside until no gate, no part of the enemies' way and nothing of the portal
/// lies behind the battle's page. Of a map that has grown too long for that, it shows the end with the
/// portal.
CameraMove::View CameraMove::ShowingTheWay() const {
    const std::vector<Tile*> lanes = FindLanesToShow(*field);
    if (lanes.empty()) return usual;
    const Rect portal = BoxOfPortal(*field);
    Rect way = portal.width > 0.0f ? portal : BoxOf(*lanes.front());
    for (const Tile* cell : lanes)
        way = Around(way, BoxOf(*cell));
    way = WithOtherLanes(way, *field);
    if (GameManager::Instance().gameMode == GameMode::Card && camera->Aspect() > WidestPhone)
        way.height += BossHeight;

    const bool isEndless = GameManager::Instance().gameMode == GameMode::Challenge;
    const Rect& preview = isEndless ? TallPreview : WavePreview;
    View wanted = usual;
    // A portal that doesn't stand on the right has the preview beside it.
    if (isEndless) wanted.middle.x = std::max(usual.middle.x, portal.Center().x);
    if (way.height > LongestWay) {
        wanted = {{wanted.middle.x, portal.y + zoomMax}, zoomMax};
        const float width = 2.0f * zoomMax * camera->Aspect();
        const float covered = (CoveredWithPanel + CoveredBelow) / PageWidth * width;
        way = WithEndOfWay(portal, lanes, {width, 2.0f * zoomMax - covered});
    }
    float above = GameModeBase::Current().HudPanel().empty() ? CoveredAbove : CoveredWithPanel;
    float below = CoveredBelow;
    while (true) {
        const View view = Framing(way, wanted, above, below);
        // Five seconds of preview aren't worth smaller cells from far away, nor where only its second row
        // lies over the way.
        const bool isFar = view.size > 1.2f * zoomMax;
        if (above < CoveredWithPanel && LeadsThrough(lanes, Behind(TrapButton, view))) {
            above = CoveredWithPanel;
        } else if (below < preview.height && !isFar &&
                   (LeadsThrough(lanes, Behind(WavePreview, view)) ||
                    Overlap(portal, Behind(preview, view)))) {
            below = std::min(below + StepBack, preview.height);
        } else {
            return view;
        }
    }
}

/// Returns the part of the map that lies behind that part of the battle's page.
Rect CameraMove::Behind(const Rect& panel, const View& view) const {
    const float width = 2.0f * view.size * camera->Aspect(), pixel = width / PageWidth;
    const float edge = panel.y < 0.0f ? view.middle.y - view.size : view.middle.y + view.size;
    return {view.middle.x - width / 2.0f + panel.x * pixel, edge - (panel.y + panel.height) * pixel,
            panel.width * pixel, panel.height * pixel};
}

std::vector<Rect> CameraMove::CoveredIn(const View& view) const {
    constexpr float Far = 1000.0f;
    const float width = 2.0f * view.size * camera->Aspect();
    const float left = view.middle.x - width / 2.0f, top = view.middle.y + view.size,
                bottom = view.middle.y - view.size;
    std::vector<Rect> covered = {{left - Far, bottom - Far, Far, 3.0f * Far},
                                 {left + width, bottom - Far, Far, 3.0f * Far},
                                 {left, top, width, Far},
                                 {left, bottom - Far, width, Far}};
    const auto add = [&](const Rect& panel) { covered.push_back(Behind(panel, view)); };
    std::ranges::for_each(Panels, add);
    if (!GameModeBase::Current().HudPanel().empty()) std::ranges::for_each(DungeonPanels, add);
    return covered;
}

/// Moves the view back and aside only as far as it takes to show that part of the map.
CameraMove::View CameraMove::Framing(const Rect& shown, const View& wanted, float coveredAbove,
                                     float coveredBelow) const {
    const float aspect = camera->Aspect();
    const float freeShare = 1.0f - (coveredAbove + coveredBelow) / PageWidth * aspect;
    const float size = std::max({wanted.size, shown.width / aspect / 2.0f, shown.height / freeShare / 2.0f});
    // In a wide window the page leaves no room, or so little that the map would be a speck.
    if (freeShare <= 0.0f || size > 3.0f * zoomMax) return wanted;
    const float width = 2.0f * size * aspect, pixel = width / PageWidth;
    const Vec2 least = {shown.Right() - width / 2.0f, shown.Top() - size + coveredAbove * pixel};
    const Vec2 most = {shown.x + width / 2.0f, shown.y + size - coveredBelow * pixel};
    const Vec2 middle = {std::max(std::min(wanted.middle.x, most.x), least.x),
                         std::max(std::min(wanted.middle.y, most.y), least.y)};
    return {WithinBounds(middle, size), size};
}

// ---- Bounds

/// A view that is larger than the map and the sea around it stands in the middle.
Vec2 CameraMove::WithinBounds(Vec2 position, float size) const {
    const Vec2 map = MapSize();
    const auto within = [](float place, float lowest, float highest) {
        return lowest < highest ? std::clamp(place, lowest, highest) : (lowest + highest) / 2.0f;
    };
    const Vec2 lowest = Vec2{size * camera->Aspect(), size} - Vec2{SeaAround, SeaAround};
    return {within(position.x, lowest.x, map.x - lowest.x), within(position.y, lowest.y, map.y - lowest.y)};
}

void CameraMove::MatchPostition() {
    GetObject().SetPosition(WithinBounds(GetObject().Position(), camera->size));
}

void CameraMove::Zoom(float increment) {
    const float aspect = camera->Aspect();
    const float freeShare = std::max(1.0f - (CoveredWithPanel + CoveredBelow) / PageWidth * aspect, 0.1f);
    const float wholeMap = std::max(MapSize().x / aspect, MapSize().y / freeShare) / 2.0f;
    camera->size =
        std::clamp(camera->size - increment, ZoomElasticMin, std::max({zoomMax, wholeMap, ZoomElasticMin}));
    smallSeconds = 0.0f;
}

CameraMove::View CameraMove::Current() const {
    return {GetObject().Position(), camera->size};
}

void CameraMove::Show(const View& view) {
    camera->size = view.size;
    GetObject().SetPosition(view.middle);
}

// ---- Flights

void CameraMove::ViewMapCell(const Rect& piece) {
    EndFlight();
    viewBefore.reset();
    usual = {piece.Center(), 0.6f * zoomMax};
    const Rect gate = BoxOf(*field->GetRouteInfo(0).StartingPoints.front());
    const bool isGateInSight = gate.y < usual.middle.y + usual.size;
    Show(Framing(isGateInSight ? Around(piece, gate) : piece, usual, CoveredWithPanel, CoveredByChoice));
}

void CameraMove::ViewTheWay() {
    isOwnView = false;
    viewBefore = ShowingTheWay();
    FlyBack();
}

void CameraMove::OnWaveStart() {
    if (!isOwnView && !touch && !isSkillDragged) ViewTheWay();
}

void CameraMove::MoveToTarget(Vec2 target, float seconds, std::function<void()> done) {
    if (!isAway) viewBefore.reset();
    const float size = std::min(camera->size, ZoomDefault);
    FlyTo({WithinBounds(target, size), size}, seconds, std::move(done));
}

void CameraMove::LookAt(Vec2 target, float seconds, std::function<void()> done) {
    if (!viewBefore) viewBefore = Current();
    isAway = true;
    MoveToTarget(target, seconds, std::move(done));
}

void CameraMove::LookBack() {
    isAway = false;
    FlyBack();
}

/// A touch ends this flight and counts. It goes on when the touch hasn't moved the map.
void CameraMove::FlyBack() {
    if (!viewBefore || isAway) return;
    EndFlight();
    const View current = Current();
    if (Distance(viewBefore->middle, current.middle) + std::abs(viewBefore->size - current.size) < 0.01f)
        return viewBefore.reset();
    FlyTo(*viewBefore, FlyBackSeconds, [this] { viewBefore.reset(); });
}

void CameraMove::FlyTo(const View& view, float seconds, std::function<void()> done) {
    EndFlight();
    isPlayAnimation = true;
    speed = {};
    flight = ValueTo<float>(this, 0.0f, 1.0f, seconds, [this, from = Current(), view](float share) {
        Show({Lerp(from.middle, view.middle, share), Lerp(from.size, view.size, share)});
    });
    flight.Ease(Easing::OutQuad).InRealTime().OnDone([this, done = std::move(done)] {
        isPlayAnimation = false;
        if (done) done();
    });
}

/// Leaves the camera where it is.
void CameraMove::EndFlight() {
    flight.Kill();
    isPlayAnimation = false;
}

// ---- The player's fingers

void CameraMove::OnLateFrame() {
    if (!field) return;
    if (isPlayAnimation && viewBefore && !isAway && IsMapTouched()) EndFlight();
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
        if (event.kind == InputKind::Wheel) {
            Zoom(WheelZoom * event.wheel.y);
            KeepView();
        }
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
        touch = {first, camera->ToWorld(fingers[0]), fingers[0], Current(), TapSeconds};
    pinchDistance = 0.0f;
    Drag(fingers[0]);
}

void CameraMove::Press(const InputEvent& event) {
    if (touch) return;
    touch = {event.pointer, camera->ToWorld(event.position), event.position, Current()};
    speed = {};
}

void CameraMove::Release(const InputEvent& event) {
    if (!touch || touch->pointer != event.pointer) return;
    Follow(event.position);
    const Touch ended = *std::exchange(touch, {});
    if (IsTap(ended, event)) {
        speed = {};
        TouchTile(ended);
    }
    if (!isPlayAnimation) FlyBack();
    GetBattlePages().OnScreenTouch();
}

/// The map follows the finger, so that one which drifts stays on its tile. A page may have opened under it.
bool CameraMove::IsTap(const Touch& ended, const InputEvent& event) const {
    if (event.kind != InputKind::PointerUp || FindElementAt(ended.place)) return false;
    if (MapController::Instance().askedTile) return true;
    const Vec2 point = camera->ToWorld(event.position);
    return ended.seconds < TapSeconds && !HasDrifted(ended, event.position) &&
           field->GetTileOrMovingTile(point.x, point.y) ==
               field->GetTileOrMovingTile(ended.start.x, ended.start.y);
}

bool CameraMove::HasDrifted(const Touch& held, Vec2 finger) {
    return Distance(finger, held.place) > TapDrift * ScreenSize().x;
}

void CameraMove::Drag(Vec2 finger) {
    const float seconds = std::min(Time().realDelta, 0.05f);
    touch->seconds += seconds;
    if (HasDrifted(*touch, finger)) KeepView();
    const Vec2 before = GetObject().Position();
    Follow(finger);
    // Averages with the speeds before, since that of a single frame jumps about.
    if (seconds > 0.0f) speed = Lerp(speed, (GetObject().Position() - before) / seconds, 0.4f);
}

/// Keeps the point of the map that the finger holds under it.
void CameraMove::Follow(Vec2 finger) {
    GetObject().SetPosition(
        WithinBounds(GetObject().Position() + touch->start - camera->ToWorld(finger), camera->size));
}

/// The player has chosen this view, and no flight takes it away.
void CameraMove::KeepView() {
    isOwnView = true;
    viewBefore.reset();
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
    touch = {-1, camera->ToWorld(middle), middle, Current(), TapSeconds};
    pinchDistance = distance;
    speed = {};
    KeepView();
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

void CameraMove::TouchTile(const Touch& tap) {
    const AnswerToTouch answer;
    const Object* const above = FindElementAt(tap.place);
    if (above && IsGuarded(*above)) return;  // a page has opened since the interface was asked
    const GameStateStruct state = GameManager::Instance().GameState();
    if (state != GameStateStruct::Waiting && state != GameStateStruct::Gaming) return;
    if (GetBattlePages().IsRingOpen()) return;
    MapController& battle = MapController::Instance();
    const Vec2 place = battle.askedTile ? battle.askedTile->GetObject().Position() : tap.start;
    const Tile* const tapped = field->GetTile(place.x, place.y);
    if (tapped && tapped->decoration && tapped->decoration->tounchLaunch) {
        doubledTapEnd = Time().realNow + DoubledTapSeconds;
        return tapped->decoration->TouchLaunch();
    }
    if (Time().realNow < doubledTapEnd) return;  // a second tap on a boulder, which has rolled away
    TileBase* tile = battle.ClickTile(place);
    if (!tile) return;
    if (!viewBefore) viewBefore = tap.view;
    followTarget = &tile->GetObject();
    LookAt(tile->GetObject().Position(), ClickMoveTime);
}
