/*
 * Runs a light along a list of points that is worked out once at its start. Init has FindPath
 * collect the points: it asks the flow field for the farthest straight aim, and FindTurn probes
 * that line for the tile where a unit would pick another aim. OnFrame then moves the object from
 * point to point in real time, and destroys it once its trail has had time to fade. FollowMap
 * shifts the object and its points together with the map.
 */
#include "battle/map/field/PathWisp.h"

#include "battle/map/field/Field.h"
#include "engine/base/Random.h"
#include "engine/draw/TrailRenderer.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr float ProbeStep = MapConstants::TileSize / 10.0f;
constexpr float NearMiddle = 0.08f;
constexpr float TrailSeconds = 0.3f;

float SpeedOf(PathWispType type) {
    if (type == PathWispType::Fast) return 12.0f;
    if (type == PathWispType::Highlight || type == PathWispType::FlyingHighlight) return 6.0f;
    return GameRandom().Range(1.8f, 2.2f);
}

bool IsNearMiddle(Vec2 point, const Tile& tile) {
    const Vec2 offset = point - tile.LocalPosition();
    return std::abs(offset.x) <= NearMiddle && std::abs(offset.y) <= NearMiddle;
}

/// Returns the cell where units turn on their straight way to `target`: the first one from whose middle they
/// would aim elsewhere. Returns null when a barricade ends the way.
const Tile* FindTurn(const Field& field, FlowField& way, Vec2 from, Vec2 target, bool isFlying,
                     bool endsAtBarricade) {
    const Tile* last = field.GetTile(target.x, target.y);
    if (!last) return nullptr;
    const float length = Distance(from, target);
    for (float passed = ProbeStep; passed < length; passed += ProbeStep) {
        const Vec2 point = Lerp(from, target, passed / length);
        const Tile* tile = field.GetTile(point.x, point.y);
        if (!tile || tile->IsFinishPoint) return last;
        if (endsAtBarricade && tile->IsBarricade()) return nullptr;
        if (way.GetFlowVector(isFlying, last->Row(), last->Col()) == FlowField::NoDirection) return last;
        const Vec2 middle = tile->LocalPosition();
        // A delay of 0 lets the field reckon new targets however young the battle is.
        const std::optional<Vec2> aim = way.GetTargetPoint(isFlying, middle.x, middle.y, 0.0f);
        // The aim was asked for the tile's middle, so it counts only where the probe passes within
        // 0.08 of that on both axes. Aims less than 0.00001 apart are taken as the same.
        if (aim && (*aim - target).LengthSquared() >= 1e-10f && IsNearMiddle(point, *tile)) return tile;
    }
    return last;
}

}  // namespace

void PathWisp::Init(Field& battlefield, const Tile& start, int route, PathWispType type, bool isFlying) {
    field = &battlefield;
    speed = SpeedOf(type);
    trail = GetObject().Find<TrailRenderer>();
    FindPath(start, route, isFlying);
    // OnFrame begins with the point at index 1, and front() below needs a point too, so a shorter
    // path cannot be run.
    if (path.size() < 2) return GetObject().Destroy();
    GetObject().SetPosition(path.front());
    trail->Clear();
}

void PathWisp::FindPath(const Tile& start, int route, bool isFlying) {
    FlowField* way = field->GetFlowField(route);
    bool endsAtBarricade = false;
    if (way->GetFlowVector(isFlying, start.Row(), start.Col()) == FlowField::NoDirection) {
        way = field->GetFlowField(RouteInfo::Barricades);
        endsAtBarricade = true;
        if (way->GetFlowVector(isFlying, start.Row(), start.Col()) == FlowField::NoDirection) return;
    }

    const Tile* tile = &start;
    const Tile* previous = nullptr;
    path.push_back(start.LocalPosition());
    const std::size_t most = static_cast<std::size_t>(field->Width() * field->Height());
    // Ends at a finish, where FindTurn gives no tile or the same one again, or when there are as
    // many points as the grid has cells, which stops endless circles: 80 on a 10 by 8 grid.
    while (tile && !tile->IsFinishPoint && tile != previous && path.size() < most) {
        const Vec2 from = path.back();
        const std::optional<Vec2> target = way->GetTargetPoint(isFlying, from.x, from.y, 0.0f);
        if (!target) return;
        if (tile->IsNearFinishPoint) {
            path.push_back(*target);
            return;
        }
        previous = tile;
        tile = FindTurn(*field, *way, from, *target, isFlying, endsAtBarricade);
        if (tile) path.push_back(tile->LocalPosition());
    }
}

void PathWisp::OnFrame() {
    const float seconds = Time().realDelta;
    // At a time scale of 2 the trail gets 0.6 game seconds, which again is 0.3 real ones.
    trail->seconds = TrailSeconds * Time().Scale();  // trails count game time
    if (next == path.size()) {
        secondsLeft -= seconds;
        if (secondsLeft < 0.0f) GetObject().Destroy();
        return;
    }
    const Vec2 position = GetObject().Position();
    const Vec2 moved = MoveTowards(position, path[next], speed * seconds);
    GetObject().SetPosition(moved);
    // Without movement there is no direction to take an angle from, so the old rotation stays.
    if (moved != position) GetObject().SetRotation(AngleOf(moved - position));
    if (moved == path[next]) ++next;
}

void PathWisp::FollowMap(const ShiftAt& shiftAt) {
    GetObject().SetPosition(GetObject().Position() + shiftAt(GetObject().Position()));
    for (Vec2& point : path)
        point += shiftAt(point);
    // The trail's old points lie where the map was before the shift.
    trail->Clear();
}
