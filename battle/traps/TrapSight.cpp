#include <algorithm>

#include "battle/map/tiles/TileBase.h"
#include "battle/traps/Rectangle.h"
#include "battle/traps/Trap.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/TrapSheets.h"
#include "engine/puppet/Puppet.h"

// A trap's range, and whom it finds there.

namespace {

constexpr float CloseToTheWall = 0.15f;  // the look for walls begins so far outside of the trap's own

bool StandsOnFloor(BuildType type) {
    return type == BuildType::Floor || type == BuildType::FloorAllDir;
}

}  // namespace

// ---- Its range

void Trap::InitRange() {
    const bool isOnFloor = StandsOnFloor(trapData.buildType);
    width = trapSheet->attackRangeWidth * MapConstants::TileSize;
    length = MaxLength = trapSheet->attackRangeLength * MapConstants::TileSize;
    rectangleOffsetY = isOnFloor ? -0.5f * width : MapConstants::TileSize;
    isDynamicRectangle = (tileBase && tileBase->IsTileMoving) || trapData.buildType == BuildType::Wall ||
                         std::abs(length - width) >= 0.05f;
    MeasureRange();
}

void Trap::MeasureRange() {
    if (isDynamicRectangle) {
        DetectRealAttackRange();
    } else {
        CalculateAttackRange();
    }
}

void Trap::CalculateAttackRange() {
    rectangleBottom = GetObject().Position() + trapOrientation * rectangleOffsetY;
    attackOrigin = rectangleBottom + trapOrientation * (0.5f * length);
    if (!rectangle || !rectangle->IsActive()) return;
    const Vec2 side = Vec2{trapOrientation.y, -trapOrientation.x} * (0.5f * width);
    const Vec2 end = rectangleBottom + trapOrientation * length;
    rectangle->corners = {rectangleBottom - side, end - side, end + side, rectangleBottom + side};
}

void Trap::DetectRealAttackRange() {
    rectangleBottom = GetObject().Position() + trapOrientation * rectangleOffsetY;
    const PhysicsHits walls = Physics::CastRay(rectangleBottom + trapOrientation * CloseToTheWall,
                                               trapOrientation, MaxLength, ActorDefine::WALL_LAYER);
    length = walls.empty() ? MaxLength : Distance(rectangleBottom, walls.front().point);
    CalculateAttackRange();
}

void Trap::ShowRectangle() {
    if (!rectangle) rectangle = &GetObject().AddChild("Rectang").Add<Rectangle>();
    rectangle->GetObject().SetActive(true);
    MeasureRange();
}

void Trap::HideRectangle() {
    if (rectangle) rectangle->GetObject().SetActive(false);
}

Vec2 Trap::TrapCenter() const {
    const Vec2 place = GetObject().Position();
    return StandsOnFloor(trapData.buildType) ? place : place + trapOrientation * (0.5f * rectangleOffsetY);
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
    return Physics::OverlapBox(attackOrigin, {width, length}, AngleOf(trapOrientation) - 90.0f,
                               ActorDefine::TRAP_ATK_LAYER);
}

bool Trap::SightDetect() {
    return SightDetect_ihittable() != nullptr;
}

IHittable* Trap::SightDetect_ihittable() const {
    if (!GameManager::Instance().GameRunning()) return nullptr;
    IHittable* nearest = nullptr;
    int count = 0;
    for (const PhysicsHit& hit : Sight()) {
        IHittable* const hittable = FindHittable(*hit.collider);
        if (!hittable || IgnoreUnit(*hittable) || !Reaches(*hittable)) continue;
        if (!nearest) nearest = hittable;
        if (++count >= SightCount) return nearest;
    }
    return nullptr;
}

IHittable* Trap::SightDetect_ihittable_wall() const {
    if (!SightDetect_ihittable()) return nullptr;
    const Vec2 place = GetObject().Position();
    IHittable* farthest = nullptr;
    float farthestDistance = -1.0f;
    for (const PhysicsHit& hit : Sight()) {
        IHittable* const hittable = FindHittable(*hit.collider);
        if (!hittable || IgnoreUnit(*hittable)) continue;
        const Vec2 way = hittable->RealPosition() - place;
        const bool isThing = !hittable->AsUnit();
        const bool isBetter = !farthest || (farthest->AsUnit() ? !isThing && way.Length() > farthestDistance
                                                               : !isThing || way.Length() > farthestDistance);
        if (!isBetter || !Physics::CastRay(place, way, way.Length(), ActorDefine::WALL_LAYER).empty())
            continue;
        farthest = hittable;
        farthestDistance = way.Length();
    }
    return farthest;
}

bool Trap::IgnoreUnit(IHittable& hittable) const {
    const Unit* const unit = hittable.AsUnit();
    return unit && (unit->Type() == UnitType::Demon || unit->Type() == UnitType::DemonLord ||
                    unit->Type() == UnitType::Frog);
}

bool Trap::Reaches(IHittable& hittable) const {
    if (trapData.usableRangeType == TrapUsableRange::All) return true;
    const Unit* const unit = hittable.AsUnit();
    return CalcUtility::CalculateUsableRange(trapData.usableRangeType,
                                             unit ? unit->unitData.moveType : MoveType::Land);
}

bool Trap::IsEnemy(IHittable& hittable) const {
    return CalcUtility::CalculateCamp(CampType::Player, hittable.GetCampType());
}

Unit* Trap::EnemyBehind(const PhysicsHit& hit, std::span<const int> ignoredIds) const {
    Unit* const unit = EntityOf<Unit>(hit);
    const bool isWanted = unit && !unit->IsDie() && IsEnemy(*unit) && Reaches(*unit) &&
                          std::ranges::find(ignoredIds, unit->uniqueId) == ignoredIds.end();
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
    float distance = -1.0f;
    for (const PhysicsHit& hit : Physics::OverlapBox(origin, size, 0.0f, ActorDefine::TRAP_ATK_LAYER)) {
        Unit* const unit = EnemyBehind(hit, ignoredIds);
        if (!unit || Distance(origin, unit->RealPosition()) <= distance) continue;
        farthest = unit;
        distance = Distance(origin, unit->RealPosition());
        if (distance >= FarEnough) break;
    }
    return farthest;
}
