#pragma once

#include <memory>
#include <vector>

#include "battle/map/MapFollower.h"
#include "engine/base/Math.h"
#include "engine/base/Recycled.h"

class Field;

/// Units that stand and fight, close to each other. Other units that run into the group ask on which side
/// there is room to pass.
class DynamicObstacleGroup {
public:
    struct Member {
        int id;
        Vec2 position;
    };

    /// Tells whether a member stands closer than 0.2 to the position.
    bool IsObstacleInGroup(Vec2 position) const;
    bool Contains(Vec2 position) const;
    void UpdateStatus();

    // These tell whether ground units have room to pass on that side of the group. `direction` (-1, 0, 1)
    // chooses the neighbouring lane, which must be free as well.
    bool CheckDownSpaceAvailable(const Field& field, float x, int direction) const;
    bool CheckUpSpaceAvailable(const Field& field, float x, int direction) const;
    bool CheckLeftSpaceAvailable(const Field& field, float y, int direction) const;
    bool CheckRightSpaceAvailable(const Field& field, float y, int direction) const;

    RecycledVector<Member> members;
    Vec2 innerMin, innerMax;  // the box around the members
    Vec2 min, max;            // the same with the room that they take up
    Vec2 center, size;
};

/// Where units stand while they fight, so that others walk around them.
class DynamicObstacleManager final : public MapFollower {
public:
    /// Returns the obstacle's id.
    int AddObstacle(Vec2 position);
    void RemoveObstacle(int id);
    /// Returns the first group around the position, or null. Valid until an obstacle is added or removed.
    const DynamicObstacleGroup* CheckCollide(Vec2 position) const;
    void Clear() { groups.clear(); }
    void FollowMap(const ShiftAt& shiftAt) override;
    const std::vector<DynamicObstacleGroup>& Groups() const { return groups; }

private:
    std::vector<DynamicObstacleGroup> groups;
    int counter = 0;
};
