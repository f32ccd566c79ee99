#pragma once

#include <box2d/box2d.h>

#include <memory>
#include <vector>

#include "engine/base/Recycled.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"

// Where the physics library is at home; only the sources of this folder include this.

class PhysicsWorld;

/// Two colliders that touch, the older one first.
struct PhysicsContact {
    Ref<Collider> older;
    Ref<Collider> younger;

    std::pair<std::uint64_t, std::uint64_t> Order() const { return {older.LifeId(), younger.LifeId()}; }
};

/// Stands in the library's world for one active object with a body or colliders.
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

    /// Takes over where the object is.
    void FollowObject();
    /// Takes over what the game has set at the body.
    void BeginStep();
    /// Hands back what the step has done.
    void EndStep();
    /// Shows a smooth body on its way from the last step but one to the last.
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
    Affine toWorld;    // of the object, when we last knew it
    Vec2 placeBefore;  // the last step
    float angleBefore = 0.0f;
    float mass = 0.0f;
    bool isWaiting = false;  // among the moved ones
};

class PhysicsWorld final {
public:
    /// The object's own; made when it has none yet.
    PhysicsNode& NodeOf(Object& object);
    /// The library's world, told of every position that was written since the last call. None before there
    /// was anything in it.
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
    std::vector<PhysicsNode*> listeners;  // whose objects hear contacts
    std::vector<PhysicsContact> contacts;
    std::vector<PhysicsContact> contactsBefore;
};

PhysicsWorld& ThePhysicsWorld();
