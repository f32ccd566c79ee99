#include "battle/map/field/DynamicObstacleManager.h"

#include <algorithm>

#include "battle/map/field/Field.h"

namespace {

constexpr float MemberDistance = 0.2f;
constexpr float Room = 0.35f;      // that a group takes up beyond its members
constexpr float LeastRoom = 0.1f;  // that a unit needs to pass

bool IsFree(const Field& field, int row, int col) {
    return field.IsTilePositionValid(row, col) && field.GetTile(row, col)->IsUnitPassable(false);
}

/// Tells whether there is room to pass from `from` on, straight ahead and in the lane beside it. `fromEdge`:
/// how far it is to the edge of the first cell.
bool HasRoom(const Field& field, Vec2 from, float fromEdge, MapPoint ahead, MapPoint aside) {
    const Tile* tile = field.GetTile(from.x, from.y);
    if (!tile) return false;
    const int row = tile->Row() + ahead[0], col = tile->Col() + ahead[1];
    return fromEdge > LeastRoom || (IsFree(field, row, col) && IsFree(field, row + aside[0], col + aside[1]));
}

/// Returns the distance from the coordinate to the lower (or left) edge of its cell.
float ToLowerEdge(float coordinate) {
    return coordinate - std::floor(coordinate / MapConstants::TileSize) * MapConstants::TileSize;
}
float ToUpperEdge(float coordinate) {
    return MapConstants::TileSize - ToLowerEdge(coordinate);
}

}  // namespace

bool DynamicObstacleGroup::IsObstacleInGroup(Vec2 position) const {
    return std::ranges::any_of(members, [&](const Member& member) {
        return (member.position - position).LengthSquared() < MemberDistance * MemberDistance;
    });
}

bool DynamicObstacleGroup::Contains(Vec2 position) const {
    return min.x < position.x && position.x < max.x && min.y < position.y && position.y < max.y;
}

void DynamicObstacleGroup::UpdateStatus() {
    innerMin = innerMax = members.front().position;
    for (const Member& member : members) {
        innerMin = {std::min(innerMin.x, member.position.x), std::min(innerMin.y, member.position.y)};
        innerMax = {std::max(innerMax.x, member.position.x), std::max(innerMax.y, member.position.y)};
    }
    min = innerMin - Vec2{Room, Room};
    max = innerMax + Vec2{Room, Room};
    center = (min + max) / 2.0f;
    size = max - min;
}

bool DynamicObstacleGroup::CheckDownSpaceAvailable(const Field& field, float x, int direction) const {
    return HasRoom(field, {x, innerMin.y}, ToLowerEdge(innerMin.y), {-1, 0}, {0, direction});
}
bool DynamicObstacleGroup::CheckUpSpaceAvailable(const Field& field, float x, int direction) const {
    return HasRoom(field, {x, innerMax.y}, ToUpperEdge(innerMax.y), {1, 0}, {0, direction});
}
bool DynamicObstacleGroup::CheckLeftSpaceAvailable(const Field& field, float y, int direction) const {
    return HasRoom(field, {innerMin.x, y}, ToLowerEdge(innerMin.x), {0, -1}, {direction, 0});
}
bool DynamicObstacleGroup::CheckRightSpaceAvailable(const Field& field, float y, int direction) const {
    return HasRoom(field, {innerMax.x, y}, ToUpperEdge(innerMax.x), {0, 1}, {direction, 0});
}

int DynamicObstacleManager::AddObstacle(Vec2 position) {
    const int id = counter++;
    const auto near = std::ranges::find_if(
        groups, [&](const DynamicObstacleGroup& group) { return group.IsObstacleInGroup(position); });
    DynamicObstacleGroup& group = near == groups.end() ? groups.emplace_back() : *near;
    group.members.push_back({id, position});
    group.UpdateStatus();
    return id;
}

void DynamicObstacleManager::RemoveObstacle(int id) {
    for (auto group = groups.begin(); group != groups.end(); ++group) {
        if (std::erase_if(group->members, [&](const auto& member) { return member.id == id; }) == 0) continue;
        if (group->members.empty()) {
            groups.erase(group);
        } else {
            group->UpdateStatus();
        }
        return;
    }
}

void DynamicObstacleManager::FollowMap(const ShiftAt& shiftAt) {
    for (DynamicObstacleGroup& group : groups) {
        for (DynamicObstacleGroup::Member& member : group.members)
            member.position += shiftAt(member.position);
        group.UpdateStatus();
    }
}

const DynamicObstacleGroup* DynamicObstacleManager::CheckCollide(Vec2 position) const {
    const auto found = std::ranges::find_if(
        groups, [&](const DynamicObstacleGroup& group) { return group.Contains(position); });
    return found == groups.end() ? nullptr : &*found;
}
