/*
 * Measures the rectangle that a trap watches and picks targets inside it. `SetRange` and
 * `CenterRange` lead to `DetectRealAttackRange`, which cuts the length at the first wall and lets
 * `CalculateAttackRange` place `attackOrigin`, the middle of the box that `Sight` searches. The
 * sight methods filter those hits by unit type and usable range, while the `GetSingleUnit` family
 * searches boxes given by its caller. The box's middle is stored, so after a move or a turn the
 * range must be measured again before the next look.
 */
#include <algorithm>
#include <tuple>

#include "battle/map/tiles/TileBase.h"
#include "battle/traps/Rectangle.h"
#include "battle/traps/Trap.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/WorkList.h"
#include "engine/puppet/Puppet.h"

// A trap's range, and whom it finds there.

namespace {

constexpr float CloseToTheWall = 0.15f;  // how far outside the trap's own wall the search for others begins

struct UnitDisData {
    IHittable* hittable;
    float disValue;
};

bool StandsOnFloor(BuildType type) {
    return type == BuildType::Floor || type == BuildType::FloorAllDir;
}

}  // namespace

// ---- Its range

void Trap::InitRange() {
    TrapRange first;
    first.width = trapSheet->attackRangeWidth * MapConstants::TileSize;
    first.MaxLength = trapSheet->attackRangeLength * MapConstants::TileSize;
    // A floor trap's near edge lies half a width behind it, so a range of 3 by 3 tiles runs from
    // -1.5 to 1.5 and surrounds the trap. Other traps start one tile ahead.
    first.rectangleOffsetY = StandsOnFloor(trapData.buildType) ? -0.5f * first.width : MapConstants::TileSize;
    // Only a range that is square to within 0.05 may reach past walls, and only if the trap is
    // neither built on a wall nor on a moving tile.
    first.endsAtWalls = (tileBase && tileBase->IsTileMoving) || trapData.buildType == BuildType::Wall ||
                        std::abs(first.MaxLength - first.width) >= 0.05f;
    SetRange(first);
}

void Trap::SetRange(const TrapRange& newRange) {
    range = newRange;
    DetectRealAttackRange();
}

void Trap::CalculateAttackRangeTrapCenter() {
    CenterRange(MapConstants::TileHalfSize);
}

void Trap::CenterRange(float ahead) {
    // Puts the middle of the uncut range `ahead` of the trap: 0.5 ahead with a `MaxLength` of 4
    // gives an offset of -1.5 and a far end at 2.5.
    range.rectangleOffsetY = ahead - 0.5f * range.MaxLength;
    DetectRealAttackRange();
}

void Trap::DetectRealAttackRange() {
    rectangleBottom = GetObject().Position() + trapOrientation * range.rectangleOffsetY;
    // Starts from the full length again, so that a wall which has gone no longer shortens the
    // range.
    range.length = range.MaxLength;
    if (range.endsAtWalls) {
        // The ray starts a little ahead of the near edge but is `MaxLength` long, so it can hit a
        // wall beyond the range; the `min` below cuts that off.
        const PhysicsHits walls = Physics::CastRay(rectangleBottom + trapOrientation * CloseToTheWall,
                                                   trapOrientation, range.MaxLength, ActorDefine::WALL_LAYER);
        if (!walls.empty())
            range.length = std::min(Distance(rectangleBottom, walls.front().point), range.MaxLength);
    }
    CalculateAttackRange();
}

void Trap::CalculateAttackRange() {
    // Set even when no rectangle is shown, since `Sight` depends on it; only the corners wait for
    // an active one.
    attackOrigin = rectangleBottom + trapOrientation * (0.5f * range.length);
    if (!rectangle || !rectangle->IsActive()) return;
    const Vec2 side = Vec2{trapOrientation.y, -trapOrientation.x} * (0.5f * range.width);
    const Vec2 end = rectangleBottom + trapOrientation * range.length;
    rectangle->corners = {rectangleBottom - side, end - side, end + side, rectangleBottom + side};
}

void Trap::ShowRectangle() {
    if (!rectangle) rectangle = &GetObject().AddChild("Rectang").Add<Rectangle>();
    rectangle->GetObject().SetActive(true);
    // The corners aren't kept up while the rectangle is inactive, so this must follow the
    // switching on.
    CalculateAttackRange();
}

void Trap::HideRectangle() {
    if (rectangle) rectangle->GetObject().SetActive(false);
}

Vec2 Trap::TrapCenter() const {
    const Vec2 place = GetObject().Position();
    return StandsOnFloor(trapData.buildType) ? place : place + trapOrientation * MapConstants::TileHalfSize;
}

void Trap::UpdateSortingOrder() {
    if (!tileBase) return;
    const bool isOnFloor = StandsOnFloor(trapData.buildType);
    const bool isAtStart = trapData.buildType == BuildType::Wall && tileBase->IsAroundStart;
    skeletonAnimation->sortingLayer = isOnFloor   ? ActorDefine::DRAW_SORTING_FLOOR
                                      : isAtStart ? ActorDefine::DRAW_SORTING_ONWALL
                                                  : ActorDefine::DRAW_SORTING_WALL;
    skeletonAnimation->sortingOrder =
        isOnFloor ? ActorDefine::DRAW_SORTING_TRAP_ORDER_FlOOR : tileBase->SortingOrder + 1;
}

// ---- Whom it sees

PhysicsHits Trap::Sight() const {
    return Sight(ActorDefine::TRAP_ATK_LAYER);
}

PhysicsHits Trap::Sight(LayerMask layers) const {
    return SightAround(attackOrigin, layers);
}

PhysicsHits Trap::SightAround(Vec2 middle, LayerMask layers) const {
    // The box's length runs along its own y axis, so a trap that faces up needs no turn; hence the
    // 90 degrees.
    return Physics::OverlapBox(middle, range.Size(), AngleOf(trapOrientation) - 90.0f, layers);
}

LayerMask Trap::GetKnockLayer() {
    return ActorDefine::TRAP_ATK_LAYER | ActorDefine::PLAYER_LAYER;
}

bool Trap::SightDetect() {
    return SightDetect_ihittable() != nullptr;
}

IHittable* Trap::SightDetect_ihittable() const {
    return NearestOfEnough(Sight());
}

// Returns the first eligible hit, in the order in which the hits come, once `SightCount` of them
// are found. With a `SightCount` of 3 and two eligible hits the result is null, and the trap sees
// nobody.
IHittable* Trap::NearestOfEnough(PhysicsHits hits) const {
    if (!GameManager::Instance().GameRunning()) return nullptr;
    IHittable* nearest = nullptr;
    int count = 0;
    for (const PhysicsHit& hit : hits) {
        IHittable* const hittable = FindHittable(*hit.collider);
        if (!hittable || IgnoreUnit(*hittable) || !Reaches(*hittable)) continue;
        if (trapData.usableRangeType != TrapUsableRange::All && IgnoreDecoration(hit.collider->GetObject()))
            continue;
        if (!nearest) nearest = hittable;
        if (++count >= SightCount) return nearest;
    }
    return nullptr;
}

IHittable* Trap::SightDetect_ihittable_wall() const {
    return FarthestInTheOpen(Sight(), GetObject().Position(), nullptr);
}

IHittable* Trap::SightDetect_ihittable_wall_OnWall(Vec2 origionPos) const {
    return FarthestInTheOpen(SightAround(origionPos, ActorDefine::TRAP_ATK_LAYER), origionPos,
                             tileBase ? &tileBase->GetObject() : nullptr);
}

/// Returns the farthest target that no wall hides. They are sorted first, since the first free line spares
/// the rays to all others.
IHittable* Trap::FarthestInTheOpen(PhysicsHits hits, Vec2 eye, const Object* ownWall) const {
    // Serves only as a gate here: the game must be running and enough targets in range. Which
    // target it returns doesn't matter.
    if (!NearestOfEnough(hits)) return nullptr;
    WorkList<UnitDisData> candidates;
    for (const PhysicsHit& hit : hits) {
        IHittable* const hittable = FindHittable(*hit.collider);
        if (hittable && !IgnoreUnit(*hittable) && Reaches(*hittable))
            candidates.push_back({hittable, Distance(eye, hittable->RealPosition())});
    }
    // Sorts downwards: units come before everything else, then the greater distance counts, so a
    // unit at 2 precedes another target at 5. The id settles ties, so the order of the hits has no
    // influence.
    std::ranges::sort(candidates, std::greater(), [](const UnitDisData& each) {
        return std::tuple(each.hittable->AsUnit() != nullptr, each.disValue, each.hittable->UniqueId());
    });
    const auto isOwnWall = [&](const PhysicsHit& wall) { return &wall.collider->GetObject() == ownWall; };
    for (const auto& [hittable, distance] : candidates) {
        const Vec2 way = hittable->RealPosition() - eye;
        // No hit at all also counts as a free line. Hits on the trap's own tile are let through,
        // because a ray that starts at a wall trap may touch it; without an own wall, each hit
        // blocks the view.
        if (std::ranges::all_of(Physics::CastRay(eye, way, distance, ActorDefine::WALL_LAYER), isOwnWall))
            return hittable;
    }
    return nullptr;
}

// Whatever isn't a unit passes here and is left to the other tests.
bool Trap::IgnoreUnit(IHittable& hittable) const {
    const Unit* const unit = hittable.AsUnit();
    return unit && (unit->Type() == UnitType::Demon || unit->Type() == UnitType::DemonLord ||
                    unit->Type() == UnitType::Frog);
}

bool Trap::IgnoreDecoration(const Object& object) const {
    return object.HasTag("Boulder");
}

bool Trap::Reaches(IHittable& hittable) const {
    if (trapData.usableRangeType == TrapUsableRange::All) return true;
    const Unit* const unit = hittable.AsUnit();
    // A target that isn't a unit counts as one that moves on land.
    return CalcUtility::CalculateUsableRange(trapData.usableRangeType,
                                             unit ? unit->unitData.moveType : MoveType::Land);
}

bool Trap::IsEnemy(IHittable& hittable) const {
    return CalcUtility::CalculateCamp(CampType::Player, hittable.GetCampType());
}

bool Trap::MatchUnit(IHittable& hittable) const {
    return IsFoe(hittable, trapData.usableRangeType);
}

// The filter shared by the three searches below. It gives null for a hit without a unit, for one
// that `MatchUnit` refuses and for an id in `ignoredIds`, so a caller can leave out units it has
// dealt with.
Unit* Trap::EnemyBehind(const PhysicsHit& hit, std::span<const int> ignoredIds) const {
    Unit* const unit = EntityOf<Unit>(hit);
    const bool isWanted =
        unit && MatchUnit(*unit) && std::ranges::find(ignoredIds, unit->uniqueId) == ignoredIds.end();
    return isWanted ? unit : nullptr;
}

Unit* Trap::GetSingleUnit(Vec2 origin, Vec2 size, std::span<const int> ignoredIds) const {
    for (const PhysicsHit& hit : Physics::OverlapBox(origin, size, 0.0f, ActorDefine::TRAP_ATK_LAYER)) {
        if (Unit* unit = EnemyBehind(hit, ignoredIds)) return unit;
    }
    return nullptr;
}

Unit* Trap::GetSingleUnitWithLongDistance(Vec2 origin, Vec2 size, std::span<const int> ignoredIds) const {
    constexpr float FarEnough = 2.0f * MapConstants::TileSize;
    Unit* farthest = nullptr;
    // Below zero, so that a unit exactly at the origin is still accepted.
    float distance = -1.0f;
    for (const PhysicsHit& hit : Physics::OverlapBox(origin, size, 0.0f, ActorDefine::TRAP_ATK_LAYER)) {
        Unit* const unit = EnemyBehind(hit, ignoredIds);
        if (!unit || Distance(origin, unit->RealPosition()) <= distance) continue;
        farthest = unit;
        distance = Distance(origin, unit->RealPosition());
        // Two tiles are far enough to stop, so the result needn't be the farthest: hits at 1, 2.2
        // and 3 tiles give the one at 2.2.
        if (distance >= FarEnough) break;
    }
    return farthest;
}

Unit* Trap::GetSingleUnitWithShortDistance(Vec2 origin, Vec2 size, std::span<const int> ignoredIds) const {
    constexpr float NearEnough = 1.0f;
    Unit* nearest = nullptr;
    for (const PhysicsHit& hit : Physics::OverlapBox(origin, size, 0.0f, ActorDefine::TRAP_ATK_LAYER)) {
        Unit* const unit = EnemyBehind(hit, ignoredIds);
        if (!unit) continue;
        const float distance = Distance(origin, unit->RealPosition());
        // The first unit within this distance ends the search: hits at 3, 0.8 and 0.2 give the one
        // at 0.8. Only when none is so close are all compared.
        if (distance <= NearEnough) return unit;
        if (!nearest || distance < Distance(origin, nearest->RealPosition())) nearest = unit;
    }
    return nearest;
}
