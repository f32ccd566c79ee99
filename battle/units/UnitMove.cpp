#include "battle/units/UnitMove.h"

#include <algorithm>
#include <cmath>

#include "battle/BattleContext.h"
#include "battle/map/MapConstants.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/map/field/FlowField.h"
#include "battle/map/tiles/Tile.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/base/Random.h"
#include "engine/physics/CircleCollider.h"
#include "engine/puppet/Puppet.h"

namespace {

constexpr float SteeringFactor = 2.5f;
constexpr float LargestForce = 4.0f;
constexpr float LongestStep = 0.05f;  // seconds
constexpr float GoingBack = -0.8f;    // cosine of the turn
constexpr float GoingPast = 0.3f;     // the same
constexpr float NimbleSpeed = 2.1f;   // up to this, a turning circle is narrower than the portal
constexpr float TurningSpeed = 0.1f;  // sideways; a slower unit keeps looking the way it did

Vec2 Shortened(Vec2 vector, float length) {
    return vector.LengthSquared() > length * length ? vector.Normalized() * length : vector;
}

bool IsGaming() {
    return GameManager::Instance().GameState() == GameStateStruct::Gaming;
}

}  // namespace

void UnitMove::OnCreate() {
    bringUnit = GetObject().Find<Unit>();
}

void UnitMove::Init(FlowField* newFlowField) {
    if (MapController* battle = MapController::FindInstance()) field = battle->field;
    routeIndex = newFlowField ? newFlowField->RouteIndex : -1;
    pathFindingDelayTime = GameRandom().Range(0.0f, 1.5f);
    moveSpeed = bringUnit->GetCampType() == CampType::Enemy ? 1.0f + AllAbility::UnitSpeedMultiplier() : 1.0f;
    if (!field) return;
    const Vec2 place = GetObject().LocalPosition();
    const Tile* tile = field->GetTile(place.x, place.y);
    if (tile) stance.Update(*bringUnit, *tile, velocity);  // it is drawn before its first frame
}

// ---- Each frame

void UnitMove::OnFrame() {
    if (!field) return;
    const Vec2 place = GetObject().LocalPosition();
    if (bringUnit->CurState() != UnitState::Fall) MatchRenderOrder(place.y + stance.Aside().y);
    if (!IsGaming()) return;
    localTile = field->GetTile(place.x, place.y);
    radiusScale = localTile && !localTile->IsStartingPoint ? 1.0f : 0.0f;
    if (localTile) stance.Update(*bringUnit, *localTile, velocity);
    const GameManager& game = GameManager::Instance();
    if (game.isGuide) MatchGuidePoints(place);
    if (game.gameMode == GameMode::Card && bringUnit->GetCampType() != CampType::Player &&
        IsArriveDestnation())
        WalkNextRoute();
}

void UnitMove::MatchTile() {
    const Vec2 place = GetObject().LocalPosition();
    bringUnit->tile = localTile = field ? field->GetTile(place.x, place.y) : nullptr;
}

/// Lower units are drawn later, over those behind them.
void UnitMove::MatchRenderOrder(float y) {
    const int height =
        static_cast<int>(y / MapConstants::TileSize * 100.0f + MapConstants::TileHalfSize * 100.0f);
    const int order = 2 * (MapConstants::MapMaxSortingOrder / 2 - height) + 100;
    if (bringUnit->RenderOrder() != order) bringUnit->SetRenderOrder(order);
}

/// Lets the lesson go on when a unit comes to certain cells of the first tutorial map.
void UnitMove::MatchGuidePoints(Vec2 place) const {
    GameManager& game = GameManager::Instance();
    const auto& lessons = DataManager::Instance().GetRowDataList<GuideLevels>();
    if (lessons.empty() || game.mission != lessons.front().id) return;
    const int row = static_cast<int>(std::floor((place.y + 0.3f) / MapConstants::TileSize));
    const int col = static_cast<int>(std::floor(place.x / MapConstants::TileSize));
    const auto match = [&](bool& isWaiting, int wantedRow) {
        if (!isWaiting || row != wantedRow || col != 4) return;
        isWaiting = false;
        game.MatchGuide();
    };
    match(game.pointLevel1Wave1, 10);
    match(game.pointLevel1Wave2, 9);
    if (MapController::Instance().waveNum == 2) match(game.pointLevel1Wave3, 11);
}

bool UnitMove::IsArriveDestnation() const {
    const FlowField* flowField = OriginFlowFiled();
    return flowField && localTile &&
           std::ranges::find(flowField->Route().FinishPoints, localTile) !=
               flowField->Route().FinishPoints.end();
}

// ---- Where it wants to be

void UnitMove::ChangeFlowField(const FlowField& way) {
    routeIndex = way.RouteIndex;
}

FlowField* UnitMove::OriginFlowFiled() const {
    return routeIndex < 0 ? nullptr : field->GetFlowField(routeIndex);
}

std::optional<Vec2> UnitMove::PointOf(FlowField* way, bool flies) const {
    if (!way) return {};
    const Vec2 place = GetObject().LocalPosition();
    return way->GetTargetPoint(flies, place.x, place.y, pathFindingDelayTime);
}

std::optional<Vec2> UnitMove::ExactPointOf(FlowField* way, bool flies) const {
    if (!way) return {};
    const Vec2 place = GetObject().LocalPosition();
    // Where a way is closed, the flow field would return the unit's own cell.
    const bool isClosed =
        way->GetFlowVector(flies, place.x, place.y) == FlowField::NoDirection && !IsArriveDestnation();
    return isClosed ? std::nullopt : way->GetExactTargetPoint(flies, place.x, place.y);
}

std::optional<Vec2> UnitMove::GetTargetPoint(bool isForce) {
    IsFlying = bringUnit->unitData.moveType == MoveType::Air;
    if (!field) return {};
    const bool followsRoute = isForce || !bringUnit->HasTarget();
    if (!followsRoute) {
        const Vec2 target = bringUnit->Target()->RootPosition();
        if (field->GetTile(target.x, target.y) == localTile) return target;
    }
    std::optional<Vec2> point = followsRoute ? RoutePoint() : PointToTarget();
    const bool isEnemy = bringUnit->GetCampType() == CampType::Enemy;
    if (!point && !followsRoute && isEnemy) {
        // A tunnel or a push has taken the unit to where a barricade parts it from its target.
        bringUnit->SetTargetHittable(nullptr);
        point = RoutePoint();
    }
    const bool isBlocked = !point && isEnemy;
    return isBlocked ? BarricadePoint() : point;
}

std::optional<Vec2> UnitMove::GetTargetPoint_Return() {
    IsFlying = bringUnit->unitData.moveType == MoveType::Air;
    return PointOf(OriginFlowFiled(), IsFlying);
}

std::optional<Vec2> UnitMove::RoutePoint() {
    if (GameManager::Instance().gameMode == GameMode::Card && bringUnit->routeHabit != RouteHabit::ToWalls) {
        routeIndex = CardModeRoute();
        return ExactPointOf(OriginFlowFiled(), IsFlying);
    }
    std::optional<Vec2> point;
    if (bringUnit->routeHabit == RouteHabit::AlongTheGround) {
        point = PointOf(OriginFlowFiled(), false);
    } else if (bringUnit->routeHabit == RouteHabit::ToWalls && field->IsDestroyableWallExists()) {
        point = PointOf(field->GetFlowField(RouteInfo::DestroyableWalls), IsFlying);
    } else if (bringUnit->IsBoss() && !bringUnit->IsSmallBoss) {
        return ExactPointOf(OriginFlowFiled(), false);
    }
    return point ? point : PointOf(OriginFlowFiled(), IsFlying);
}

std::optional<Vec2> UnitMove::PointToTarget() const {
    const Vec2 target = bringUnit->Target()->RootPosition();
    FlowField* way = MapController::Instance().GetExFlowFieldWithTile(target);
    return way ? PointOf(way, IsFlying) : target;
}

/// Called when barricades close the way: the unit goes to one and breaks it.
std::optional<Vec2> UnitMove::BarricadePoint() {
    if (!field->IsRouteExists(RouteInfo::Barricades)) return {};
    const Vec2 place = GetObject().LocalPosition();
    const auto point =
        field->GetFlowField(RouteInfo::Barricades)->GetTargetPoint(IsFlying, place.x, place.y, 0.0f);
    const TileBase* next = point ? field->GetTile(point->x, point->y) : nullptr;
    if (!next || !next->IsBarricade() || bringUnit->HasTarget()) return point;
    for (const Crowd::Target& target : BattleContext::Current().crowd.Targets()) {
        if (!target.isBarricade || !target.hittable || target.hittable->IsDie()) continue;
        const Vec2 barricade = target.hittable->RootPosition();
        if (field->GetTile(barricade.x, barricade.y) != next || !bringUnit->DetectDistance(*target.hittable))
            continue;
        bringUnit->ChangeAttackState(*target.hittable);
        break;
    }
    return point;
}

// ---- The card dungeon's chain of routes

int UnitMove::CardModeRoute() {
    if (!field->IsRouteExists(RouteInfo::LineFlow + cardModeFlowFieldCount)) cardModeFlowFieldCount = 0;
    return RouteInfo::LineFlow + cardModeFlowFieldCount;
}

void UnitMove::WalkNextRoute() {
    ++cardModeFlowFieldCount;
    routeIndex = CardModeRoute();
    bringUnit->ChangeState(UnitState::Move);
}

// ---- Steps

void UnitMove::Update_Move(bool isForce) {
    if (!IsGaming()) return;
    const std::optional<Vec2> point = GetTargetPoint(isForce);
    bringUnit->moveDir = point ? (*point - bringUnit->RealPosition()).Normalized() : Vec2{};
    MoveWithPath(point);
    CheckRemoveDynamicObstacle();
}

void UnitMove::Update_Move_Reture() {
    if (IsGaming()) MoveWithPath(GetTargetPoint_Return());
}

void UnitMove::MoveWithPath(std::optional<Vec2> point) {
    const UnitStateSystem& states = *bringUnit->stateSystem;
    const Vec2 way = point ? (*point - GetObject().LocalPosition()).Normalized() : Vec2{};
    if (states.IsBringState(StateType::Fear) && !bringUnit->HasTarget()) return MoveTo(-way);
    if (states.IsBringState(StateType::BeBewitched | StateType::Chaos) && !bringUnit->HasTarget())
        return MoveTo(bringUnit->chaosDir);
    if (point) MoveTo(way);  // else there is no way at all, and the unit stands
}

void UnitMove::MoveTo(Vec2 targetDirection) {
    if (NotMove) return;
    const float seconds = std::min(GameManager::Instance().DeltaTime(), LongestStep);
    const Vec2 lastVelocity = velocity;
    Vec2 force = ObstacleAvoidance();
    if (!IsFlying && !(velocity == Vec2{}) && obstacleAvoidForce == Vec2{}) force += SlideAlongFighters();
    const Vec2 goal = targetDirection.Normalized();
    force = (force + (goal * moveSpeed + velocity * Momentum(goal)) * SteeringFactor) * moveSpeed;
    velocity = Shortened(velocity + Shortened(force, LargestForce * moveSpeed) * seconds, moveSpeed);

    Puppet& figure = *bringUnit->skeletonAnimation;
    if (std::abs(velocity.x) > TurningSpeed) figure.isMirrored = velocity.x < 0.0f;
    if (IsOnIceFloor) MatchIceFloor(lastVelocity);
    const Vec2 place = GetObject().LocalPosition() + velocity * (bringUnit->MoveSpeed() * seconds);
    GetObject().SetLocalPosition(KeepToGround(CheckPenetration(place)));
}

/// Returns how strongly the unit goes on as it goes. Units keep their direction on purpose, and take bends
/// widely. Only one that has to go straight back doesn't, else it would never turn; and a very fast one
/// brakes before it runs past its point, else it would circle round the portal for ever.
float UnitMove::Momentum(Vec2 goal) const {
    const float ahead = Dot(goal, velocity), length = velocity.Length();
    if (bringUnit->MoveSpeed() > NimbleSpeed && ahead < GoingPast * length) return -1.0f;
    return ahead < GoingBack * length ? 0.0f : 1.0f;
}

/// Turns a step aside that would end in a wall or in lava: enraged units are so fast that they overshoot
/// every bend, and a wave that was called early would beat itself. Who slides or has lost his head still
/// falls in.
Vec2 UnitMove::KeepToGround(Vec2 next) const {
    constexpr auto Headless = StateType::Fear | StateType::BeBewitched | StateType::Chaos;
    const auto isOpen = [this](Vec2 place) {
        if (const TileBase* moving = field->GetMovingTile(place.x, place.y)) return !moving->IsWall();
        const Tile* tile = field->GetTile(place.x, place.y);
        return tile && tile->IsUnitPassable(IsFlying);
    };
    const bool mayLeave =
        IsOnIceFloor || bringUnit->IgnoreLava || bringUnit->stateSystem->IsBringState(Headless);
    const Vec2 place = GetObject().LocalPosition();
    if (mayLeave || isOpen(next) || !isOpen(place)) return next;
    for (const Vec2 aside : {Vec2{next.x, place.y}, Vec2{place.x, next.y}}) {
        if (isOpen(aside)) return aside;
    }
    return place;
}

/// Returns a push away from closed cells. It is reckoned anew in every second step only.
Vec2 UnitMove::ObstacleAvoidance() {
    isObstacleAvoidTick = !isObstacleAvoidTick;
    if (isObstacleAvoidTick) {
        const Vec2 place = GetObject().LocalPosition();
        obstacleAvoidForce =
            field->GetObstacleAvoidance(place.x, place.y, IsFlying) * (0.3f * velocity.Length() / moveSpeed);
    }
    return obstacleAvoidForce;
}

/// Returns a push past units that stand and fight, to the side where there is room.
Vec2 UnitMove::SlideAlongFighters() const {
    const Vec2 place = GetObject().LocalPosition();
    const DynamicObstacleGroup* group = BattleContext::Current().obstacles.CheckCollide(place);
    if (!group) return {};
    const Vec2 way = velocity.Normalized();
    const float slide = std::abs(std::abs(way.x) - std::abs(way.y)) * 0.5f * velocity.Length() / moveSpeed;
    if (std::abs(way.x) > std::abs(way.y)) {
        const int ahead = way.x > 0.0f ? 1 : -1;
        const bool isUpFree = group->CheckUpSpaceAvailable(*field, place.x, ahead);
        const bool isDownFree = group->CheckDownSpaceAvailable(*field, place.x, ahead);
        const bool goesUp = isUpFree != isDownFree ? isUpFree : group->center.y < place.y;
        return {0.0f, goesUp ? slide : -slide};
    }
    const int ahead = way.y > 0.0f ? 1 : -1;
    const bool isLeftFree = group->CheckLeftSpaceAvailable(*field, place.y, ahead);
    const bool isRightFree = group->CheckRightSpaceAvailable(*field, place.y, ahead);
    const bool goesRight = isLeftFree != isRightFree ? isRightFree : group->center.x < place.x;
    return {goesRight ? slide : -slide, 0.0f};
}

void UnitMove::MatchIceFloor(Vec2 lastVelocity) {
    constexpr float SlippingDegrees = 40.0f;
    constexpr float Grip = 0.25f;
    constexpr float Halt = 0.3f;
    // Else a unit that has slid past a bend and comes back slides past it again, for ever.
    isCarefulOnIce |= velocity.LengthSquared() < Halt * Halt;
    if (isCarefulOnIce) return;
    const float turned = std::acos(std::clamp(Dot(velocity, lastVelocity), -1.0f, 1.0f)) * RadiansToDegrees;
    Puppet& figure = *bringUnit->skeletonAnimation;
    if (turned > SlippingDegrees) figure.isMirrored = !figure.isMirrored;
    velocity = lastVelocity + (velocity - lastVelocity) * Grip;
}

namespace {

constexpr float LeastAside = 0.2f;

/// Returns the offset, but at least a little to the side: two units that walk straight at each other must not
/// push each other back.
float AtLeastSideways(float offset) {
    if (offset == 0.0f) return GameRandom().Value() < 0.5f ? 0.5f : -0.5f;
    return std::abs(offset) < LeastAside ? std::copysign(LeastAside, offset) : offset;
}

/// Returns how far a unit is taken to be from another one on the same point: to the left of its way if it is
/// the older one, else to the right.
Vec2 AsideOnOnePoint(Vec2 velocity, bool isOlder) {
    return Vec2{-velocity.y, velocity.x}.Normalized() * (isOlder ? LeastAside : -LeastAside);
}

}  // namespace

/// Pushes the unit out of others, in every second step only.
Vec2 UnitMove::CheckPenetration(Vec2 candidate) {
    constexpr float FastAxis = 0.5f, OnePoint = 0.05f;
    if (bringUnit->IgnoreAvoid()) return candidate;
    isPenentrationCheckTick = !isPenentrationCheckTick;
    const float radius = bringUnit->BeAttackDisance() * radiusScale;
    if (!isPenentrationCheckTick || IsFlying || radius == 0.0f) return candidate;

    const Vec2 place = GetObject().LocalPosition();
    Vec2 push;
    for (const Crowd::Walker* other :
         BattleContext::Current().crowd.Touching(*bringUnit, candidate, radius)) {
        const float reach = radius + other->radius * radiusScale;
        Vec2 apart = candidate - other->position;
        if (Distance(place, other->position) < OnePoint) {
            // Their steps would push both to where they are going, so that they stayed together for ever.
            apart = AsideOnOnePoint(velocity, bringUnit->uniqueId < other->unit->uniqueId);
        } else if (std::abs(velocity.x) > FastAxis) {
            apart.y = AtLeastSideways(apart.y);
        } else if (std::abs(velocity.y) > FastAxis) {
            apart.x = AtLeastSideways(apart.x);
        }
        const float overlap = reach - apart.Length();
        if (overlap > 0.0f) push += apart.Normalized() * overlap;
    }
    if (push == Vec2{}) return candidate;
    const Vec2 pushed = candidate + Shortened(push, radius);
    const Tile* there = field->GetTile(pushed.x, pushed.y);
    // A crowd must not push its own units into walls or lava.
    return there && there->IsUnitPassable(false) ? pushed : candidate;
}

void UnitMove::DetectionPath() {
    if (PointOf(OriginFlowFiled(), IsFlying)) bringUnit->ChangeState(UnitState::Move);
}

Tile* UnitMove::GetNextNumberTile(const Tile* cur, int n) const {
    if (n < 1 || !cur) return nullptr;
    const std::optional<Vec2> next = ExactPointOf(OriginFlowFiled(), IsFlying);
    if (!next) return nullptr;
    const Vec2 way = (*next - cur->LocalPosition()).Normalized();
    const Vec2 place = *next + way * (static_cast<float>(n - 1) * MapConstants::TileSize);
    return field->GetTile(place.x, place.y);
}

// ---- Standing in the way of others

void UnitMove::AddDynamicObstacle() {
    if (dynamicObstacleIndex >= 0 || (bringUnit->IsDemon() && bringUnit->GetCampType() == CampType::Player))
        return;
    if (BattleContext* battle = BattleContext::FindCurrent())
        dynamicObstacleIndex = battle->obstacles.AddObstacle(GetObject().LocalPosition());
}

void UnitMove::CheckRemoveDynamicObstacle() {
    if (dynamicObstacleIndex >= 0 && !bringUnit->HasTarget()) ClearnDynamicObstacle();
}

void UnitMove::ClearnDynamicObstacle() {
    if (dynamicObstacleIndex < 0) return;
    if (BattleContext* battle = BattleContext::FindCurrent())
        battle->obstacles.RemoveObstacle(dynamicObstacleIndex);
    dynamicObstacleIndex = -1;
}
