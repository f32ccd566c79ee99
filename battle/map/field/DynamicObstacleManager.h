#pragma once

#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Recycled.h"

class Field;

/// Units that stand and fight, close to each other. Whoever runs into the group asks on which side there is
/// room to pass.
class DynamicObstacleGroup {
public:
    struct Member {
        int id;
        Vec2 position;
    };

    /// One of them stands closer than 0.2.
    bool IsObstacleInGroup(Vec2 position) const;
    bool Contains(Vec2 position) const;
    void UpdateStatus();

    // Is there room for ground units beyond the group? `direction` looks a cell further to that side (-1, 0,
    // 1).
    bool CheckDownSpaceAvailable(const Field& field, float x, int direction) const;
    bool CheckUpSpaceAvailable(const Field& field, float x, int direction) const;
    bool CheckLeftSpaceAvailable(const Field& field, float y, int direction) const;
    bool CheckRightSpaceAvailable(const Field& field, float y, int direction) const;

    RecycledVector<Member> members;
    Vec2 innerMin, innerMax;  // around the members
    Vec2 min, max;            // and the room that they take
    Vec2 center, size;
};

/// Where units stand while they fight, so that others walk around them.
class DynamicObstacleManager {
public:
    /// Gives back the obstacle's id.
    int AddObstacle(Vec2 position);
    void RemoveObstacle(int id);
    /// The first group around the position, or none. Valid until an obstacle comes or goes.
    const DynamicObstacleGroup* CheckCollide(Vec2 position) const;
    void Clear() { groups.clear(); }
    const std::vector<DynamicObstacleGroup>& Groups() const { return groups; }

private:
    std::vector<DynamicObstacleGroup> groups;
    int counter = 0;
};
