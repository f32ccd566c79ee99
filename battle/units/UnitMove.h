#pragma once

#include <optional>

#include "battle/units/UnitStance.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

class Body;
class CircleCollider;
class Field;
class FlowField;
class Tile;
class Unit;

/// Steers a unit: along its route's flow field, to its target, around units that stand and fight. The unit
/// asks for one step a frame in the states in which it walks.
class UnitMove : public Component {
public:
    /// Must be called after the unit's own Init.
    void Init(FlowField* newFlowField);

    /// Makes one step to where the unit wants to be. `isForce`: along the route, whatever its target.
    virtual void Update_Move(bool isForce);
    /// Makes one step along the route alone, for units that walk it backwards.
    virtual void Update_Move_Reture();
    /// Returns nullopt when there is no way.
    virtual std::optional<Vec2> GetTargetPoint(bool isForce);
    virtual std::optional<Vec2> GetTargetPoint_Return();
    /// Tells whether the unit stands on a finish of its route.
    bool IsArriveDestnation() const;
    /// Returns the tile n - 1 tiles beyond the next point of the way; null for n below 1.
    Tile* GetNextNumberTile(const Tile* cur, int n) const;
    /// Lets the unit walk when its route has a way from here.
    void DetectionPath();
    void ChangeFlowField(const FlowField& way);
    /// Returns null when its route is gone.
    FlowField* OriginFlowFiled() const;
    Tile* LocalTile() const { return localTile; }
    /// Must be called after tiles were replaced, since those that it remembers may be gone.
    void MatchTile();

    // Makes others walk around the unit while it stands and fights
    void AddDynamicObstacle();
    /// Ends that when the unit has no target any more.
    void CheckRemoveDynamicObstacle();
    void ClearnDynamicObstacle();

    /// In the card dungeon a unit walks one route after another; split units go on where their parent was.
    int CardModeFlowFieldProgess() const { return cardModeFlowFieldCount; }
    void CopyCardModeFlowFieldProgess(int progess) { cardModeFlowFieldCount = progess; }

    bool NotMove = false;       // in previews
    bool IsOnIceFloor = false;  // turns slowly, until it has slid to a halt once
    Vec2 velocity;              // of its own walk, not of the body; at most `moveSpeed`

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { ClearnDynamicObstacle(); }

protected:
    /// Makes one step in that direction.
    void MoveTo(Vec2 targetDirection);

    Unit* bringUnit = nullptr;
    int routeIndex = -1;
    Field* field = nullptr;

private:
    void MatchRenderOrder(float y);
    void MatchGuidePoints(Vec2 place) const;
    int CardModeRoute();
    void WalkNextRoute();
    std::optional<Vec2> PointOf(FlowField* way, bool flies) const;
    std::optional<Vec2> ExactPointOf(FlowField* way, bool flies) const;
    std::optional<Vec2> RoutePoint();
    std::optional<Vec2> PointToTarget() const;
    std::optional<Vec2> BarricadePoint();
    void MoveWithPath(std::optional<Vec2> point);
    float Momentum(Vec2 goal) const;
    Vec2 ObstacleAvoidance();
    Vec2 SlideAlongFighters() const;
    void MatchIceFloor(Vec2 lastVelocity);
    Vec2 CheckPenetration(Vec2 candidate);
    Vec2 KeepToGround(Vec2 next) const;

    Tile* localTile = nullptr;
    UnitStance stance;
    float pathFindingDelayTime = 0.0f;
    float moveSpeed = 1.0f;
    Vec2 obstacleAvoidForce;
    int dynamicObstacleIndex = -1;
    int cardModeFlowFieldCount = 0;
    float radiusScale = 1.0f;
    bool IsFlying = false;
    bool isCarefulOnIce = false;
    bool isObstacleAvoidTick = true;
    bool isPenentrationCheckTick = false;

    FIELDS(UnitMove, NotMove);
};
REGISTER_COMPONENT(UnitMove);
