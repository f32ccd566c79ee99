#pragma once

#include <box2d/box2d.h>

#include <memory>
#include <vector>

#include "engine/base/Recycled.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"

// Only the sources of this folder include this header, so that nothing else depends on the physics library.

class PhysicsWorld;

/// Two colliders that touch, the older one first.
struct PhysicsContact {
    Ref<Collider> older;
    Ref<Collider> younger;

    std::pair<std::uint64_t, std::uint64_t> Order() const { return {older.LifeId(), younger.LifeId()}; }
};

/// Represents one active object with a body or colliders in the library's world.
class PhysicsNode final : public ObjectListener, public Recycled {
public:
    explicit PhysicsNode(PhysicsWorld& world) : world(world) {}

    void Begin(Object& newObject);
    void SetBody(Body* newBody);
    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Reshape(Collider& collider);
    void OnMoved() override;
    void OnKindChanged() override;

    /// Tells the library where the object is now.
    void FollowObject();
    /// Tells the library what the game has set in the `Body`.
    void BeginStep();
    /// Moves the object and sets its `Body` as the step has moved them.
    void EndStep();
    /// Shows a smooth body between its places before and after the last step.
    void Smooth(float sinceStep);
    void CollectContacts(std::vector<PhysicsContact>& contacts) const;

private:
    struct Part {
        Collider* collider;
        b2Fixture* fixture;
    };
    void MakeFixture(Part& part);
    void SetType(BodyType type);
    void SetMass();
    void StopAtWall();
    void MoveObject(Vec2 place, float turnedDegrees);
    void EndWhenEmpty();

    PhysicsWorld& world;
    Object* object = nullptr;
    b2Body* inWorld = nullptr;
    Body* body = nullptr;
    RecycledVector<Part> parts;
    Affine toWorld;    // of the object, as last told to the library
    Vec2 placeBefore;  // where the last step began
    float angleBefore = 0.0f;
    float mass = 0.0f;
    bool isWaiting = false;  // whether it is in the world's list `moved`
};

class PhysicsWorld final {
public:
    /// Returns the object's node, which is made when there is none yet.
    PhysicsNode& NodeOf(Object& object);
    /// Returns the library's world after telling it of every position that was set since the last call. Null
    /// until the first object has a body or collider.
    b2World* UpToDate();

    void Step(float gameSeconds);
    void DeliverContacts() const;
    void Smooth(float sinceStep);

private:
    friend class PhysicsNode;
    void CollectContacts();

    std::unique_ptr<b2World> library;
    std::vector<std::unique_ptr<PhysicsNode>> nodes;
    std::vector<PhysicsNode*> idle;
    std::vector<PhysicsNode*> moved;
    std::vector<PhysicsNode*> bodies;
    std::vector<PhysicsNode*> listeners;  // those whose objects listen to contacts
    std::vector<PhysicsContact> contacts;
    std::vector<PhysicsContact> contactsBefore;
};

PhysicsWorld& ThePhysicsWorld();
