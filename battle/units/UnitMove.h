#pragma once

#include <optional>

#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

class Body;
class CircleCollider;
class Field;
class FlowField;
class Tile;
class Unit;

/// Steers a unit: along its route's flow field, to its target, around those who stand and fight. The unit
/// asks for one step a frame in the states in which it walks.
class UnitMove : public Component {
public:
    /// After the unit's own Init.
    void Init(FlowField* newFlowField);

    /// One step to where the unit wants to be. `isForce`: along the route, whatever its target.
    virtual void Update_Move(bool isForce);
    /// One step along the route alone, for units that walk it backwards.
    virtual void Update_Move_Reture();
    /// None when there is no way.
    virtual std::optional<Vec2> GetTargetPoint(bool isForce);
    virtual std::optional<Vec2> GetTargetPoint_Return();
    /// It stands on a finish of its route.
    bool IsArriveDestnation() const;
    /// The tile n - 1 tiles beyond the next point of the way. None for n below 1.
    Tile* GetNextNumberTile(const Tile* cur, int n) const;
    /// Lets the unit walk when its route has a way from here.
    void DetectionPath();
    void ChangeFlowField(const FlowField& way);
    /// None when its route is gone.
    FlowField* OriginFlowFiled() const;
    Tile* LocalTile() const { return localTile; }
    /// After tiles were replaced: the ones that it remembers may be gone.
    void MatchTile();

    // While it stands and fights, others walk around it.
    void AddDynamicObstacle();
    /// Ends that when the unit has no target any more.
    void CheckRemoveDynamicObstacle();
    void ClearnDynamicObstacle();

    /// In the card dungeon a unit walks one route after another; split units go on where their parent was.
    int CardModeFlowFieldProgess() const { return cardModeFlowFieldCount; }
    void CopyCardModeFlowFieldProgess(int progess) { cardModeFlowFieldCount = progess; }

    bool NotMove = false;       // in previews
    bool IsOnIceFloor = false;  // turns slowly
    Vec2 velocity;              // of its walk, at most `moveSpeed`; not the body's

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { ClearnDynamicObstacle(); }

protected:
    /// One step into that direction.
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
    Vec2 ObstacleAvoidance();
    Vec2 SlideAlongFighters() const;
    void MatchIceFloor(Vec2 lastVelocity);
    Vec2 CheckPenetration(Vec2 candidate);

    Tile* localTile = nullptr;
    float pathFindingDelayTime = 0.0f;
    float moveSpeed = 1.0f;
    Vec2 obstacleAvoidForce;
    int dynamicObstacleIndex = -1;
    int cardModeFlowFieldCount = 0;
    float radiusScale = 1.0f;
    bool IsFlying = false;
    bool isObstacleAvoidTick = true;
    bool isPenentrationCheckTick = false;

    FIELDS(UnitMove, NotMove);
};
REGISTER_COMPONENT(UnitMove);
