#include "engine/physics/PhysicsWorld.h"

#include <algorithm>
#include <cassert>
#include <optional>

#include "engine/scene/Guarded.h"

namespace {

/// A body that moves no farther than this in a step gets so little into a wall that the next step pushes it
/// out.
constexpr float LongestSafeWay = 0.1f;

b2Vec2 ToLibrary(Vec2 v) {
    return {v.x, v.y};
}
Vec2 FromLibrary(b2Vec2 v) {
    return {v.x, v.y};
}

Collider& ColliderOf(b2Fixture& fixture) {
    return *reinterpret_cast<Collider*>(fixture.GetUserData().pointer);
}

/// Says which colliders meet. Units don't: a rule of the game pushes them apart. Nor do units meet water,
/// which they wade through or fly over. A trigger meets others only when one of the two objects listens to
/// contacts.
b2Filter FilterOf(const Collider& collider) {
    enum Kind { Unit = 1, Water = 2, Solid = 4, Ghost = 8, Trigger = 16, Listener = 32, All = 63 };
    const bool hears = collider.GetObject().HearsContacts();
    const auto filter = [&](int kind, int meets) {
        b2Filter bits;
        bits.categoryBits = static_cast<std::uint16_t>(kind | (hears ? Listener : 0));
        bits.maskBits = static_cast<std::uint16_t>(meets);
        return bits;
    };
    if (collider.IsTrigger()) return filter(Trigger, hears ? All : Listener);
    switch (collider.GetObject().Layer()) {
        case ObjectLayer::Enemy:
        case ObjectLayer::Player:
            return filter(Unit, Trigger | Solid);
        case ObjectLayer::Water:
            return filter(Water, Trigger | Solid | Water);
        case ObjectLayer::UI:
            return filter(Ghost, Trigger);
        default:
            return filter(Solid, Trigger | Solid | Water | Unit);
    }
}

/// Finds the first thing on a ray that stops the mover and can't be pushed away.
struct FirstWall final : b2RayCastCallback {
    explicit FirstWall(b2Fixture& mover) : mover(mover) {}

    float ReportFixture(b2Fixture* met, const b2Vec2& point, const b2Vec2& normal, float share) override {
        constexpr float PassBy = -1.0f;
        if (met->IsSensor() || met->GetBody()->GetType() == b2_dynamicBody ||
            !b2ContactFilter().ShouldCollide(&mover, met))
            return PassBy;
        place = FromLibrary(point);
        outwards = FromLibrary(normal);
        return share;
    }

    b2Fixture& mover;
    std::optional<Vec2> place;
    Vec2 outwards;
};

/// A circle that is cheap in a crowd. The library sorts a shape anew, and looks at all its neighbours,
/// whenever its bounds have moved by more than a margin. These bounds move in steps just within that margin,
/// so a unit that is jostled to and fro keeps them.
struct JostledCircle final : b2CircleShape {
    b2Shape* Clone(b2BlockAllocator* allocator) const override {
        return new (allocator->Allocate(sizeof(JostledCircle))) JostledCircle(*this);
    }
    void ComputeAABB(b2AABB* bounds, const b2Transform& frame, int32) const override {
        constexpr float Step = 0.9f * b2_aabbExtension;
        const b2Vec2 center = b2Mul(frame, m_p);
        const b2Vec2 cell{std::floor(center.x / Step) * Step, std::floor(center.y / Step) * Step};
        bounds->lowerBound = {cell.x - m_radius, cell.y - m_radius};
        bounds->upperBound = {cell.x + Step + m_radius, cell.y + Step + m_radius};
    }
};
static_assert(sizeof(JostledCircle) == sizeof(b2CircleShape), "the library frees it as one of its own");

b2BodyType ToLibrary(BodyType type) {
    switch (type) {
        case BodyType::Dynamic:
            return b2_dynamicBody;
        case BodyType::Kinematic:
            return b2_kinematicBody;
        case BodyType::Static:
            break;
    }
    return b2_staticBody;
}

float AngleOfObject(const Affine& toWorld) {
    if (toWorld.x.y == 0.0f && toWorld.x.x > 0.0f) return 0.0f;
    return std::atan2(toWorld.x.y, toWorld.x.x);
}

bool IsSameSize(const Affine& a, const Affine& b) {
    if (a.x == b.x && a.y == b.y) return true;
    const auto isNear = [](float one, float other) { return std::abs(one - other) < 1e-4f * one; };
    return isNear(a.x.LengthSquared(), b.x.LengthSquared()) &&
           isNear(a.y.LengthSquared(), b.y.LengthSquared()) &&
           isNear(std::abs(Cross(a.x, a.y)), Cross(b.x, b.y) * (Cross(a.x, a.y) < 0.0f ? -1.0f : 1.0f));
}

using ContactCall = void (Component::*)(Collider&);

void Tell(const Ref<Collider>& listener, const Ref<Collider>& other, ContactCall call) {
    if (!listener) return;
    const auto& components = listener->GetObject().Components();
    for (std::size_t i = 0; i < components.size(); ++i) {
        Component& component = *components[i];
        if (component.IsActive()) CallGuarded(component, [&] { (component.*call)(*other); });
        if (!listener || !other) return;  // the call has destroyed one of them
    }
}

void TellBoth(const PhysicsContact& contact, ContactCall call) {
    if (!contact.older || !contact.younger) return;
    Tell(contact.older, contact.younger, call);
    if (contact.older && contact.younger) Tell(contact.younger, contact.older, call);
}

}  // namespace

// ---- One object

void PhysicsNode::Begin(Object& newObject) {
    object = &newObject;
    toWorld = object->ToWorld();
    b2BodyDef definition;
    definition.type = b2_staticBody;
    definition.position = ToLibrary(toWorld.offset);
    definition.angle = AngleOfObject(toWorld);
    definition.allowSleep = false;  // a sleeping body would not notice what is put upon it by hand
    inWorld = world.library->CreateBody(&definition);
    object->SetListener(this);
    if (object->HearsContacts()) world.listeners.push_back(this);
}

void PhysicsNode::SetBody(Body* newBody) {
    body = newBody;
    if (body) {
        world.bodies.push_back(this);
        SetType(body->type);
    } else {
        std::erase(world.bodies, this);
        inWorld->SetType(b2_staticBody);
        EndWhenEmpty();
    }
}

void PhysicsNode::SetType(BodyType type) {
    inWorld->SetType(ToLibrary(type));
    SetMass();
}

/// Sets the mass by hand. The library would compute it from densities, and resets it with every change of the
/// type and whenever a shape is removed: a body without mass answers to no force and walks through walls.
void PhysicsNode::SetMass() {
    mass = body->mass;
    if (inWorld->GetType() != b2_dynamicBody) return;
    inWorld->SetFixedRotation(body->fixedRotation);
    float reach = 0.0f;
    for (const Part& part : parts)
        reach = std::max(reach, part.collider->InWorld().Reach().Length());
    const float inertia = body->fixedRotation ? 0.0f : 0.5f * mass * std::max(reach * reach, 0.01f);
    const b2MassData data{mass, {0.0f, 0.0f}, inertia};
    inWorld->SetMassData(&data);
}

void PhysicsNode::Add(Collider& collider) {
    parts.push_back({&collider, nullptr});
    MakeFixture(parts.back());
}

void PhysicsNode::Remove(Collider& collider) {
    const auto part = std::find_if(parts.begin(), parts.end(),
                                   [&](const Part& each) { return each.collider == &collider; });
    inWorld->DestroyFixture(part->fixture);
    parts.erase(part);
    if (body) SetMass();
    EndWhenEmpty();
}

void PhysicsNode::Reshape(Collider& collider) {
    for (Part& part : parts) {
        if (part.collider == &collider) MakeFixture(part);
    }
}

void PhysicsNode::MakeFixture(Part& part) {
    if (part.fixture) inWorld->DestroyFixture(part.fixture);
    const PhysicsShape shape = part.collider->InWorld();
    const Affine& now = object->ToWorld();  // the library may not know of the last move yet
    const b2Transform frame(ToLibrary(now.offset), b2Rot(AngleOfObject(now)));
    const b2Vec2 center = b2MulT(frame, ToLibrary(shape.center));
    JostledCircle circle;
    b2PolygonShape box;
    b2FixtureDef definition;
    if (shape.IsCircle()) {
        circle.m_p = center;
        circle.m_radius = shape.radius;
        definition.shape = &circle;
    } else {
        // The library refuses boxes without an area.
        const Vec2 half{std::max(shape.half.x, 0.01f), std::max(shape.half.y, 0.01f)};
        const b2Vec2 right = b2MulT(frame.q, ToLibrary(shape.right));
        box.SetAsBox(half.x, half.y, center, std::atan2(right.y, right.x));
        definition.shape = &box;
    }
    definition.isSensor = part.collider->IsTrigger();
    definition.filter = FilterOf(*part.collider);
    definition.friction = 0.0f;  // what is pushed along a wall slides
    definition.userData.pointer = reinterpret_cast<std::uintptr_t>(part.collider);
    part.fixture = inWorld->CreateFixture(&definition);
    if (body) SetMass();
}

void PhysicsNode::EndWhenEmpty() {
    if (body || !parts.empty()) return;
    if (isWaiting) std::erase(world.moved, this);
    isWaiting = false;
    if (object->HearsContacts()) std::erase(world.listeners, this);
    object->SetListener(nullptr);
    object = nullptr;
    world.library->DestroyBody(inWorld);
    inWorld = nullptr;
    world.idle.push_back(this);
}

void PhysicsNode::OnMoved() {
    if (isWaiting) return;
    isWaiting = true;
    world.moved.push_back(this);
}

void PhysicsNode::OnKindChanged() {
    for (const Part& part : parts)
        part.fixture->SetFilterData(FilterOf(*part.collider));
    if (object->HearsContacts() && std::ranges::count(world.listeners, this) == 0)
        world.listeners.push_back(this);
}

void PhysicsNode::FollowObject() {
    isWaiting = false;
    const Affine& now = object->ToWorld();
    // An object that was only turned stays where the last step left it, even if it is shown on its way there.
    if (!(now.offset == toWorld.offset)) placeBefore = now.offset;
    const b2Vec2 place = now.offset == toWorld.offset ? inWorld->GetPosition() : ToLibrary(now.offset);
    inWorld->SetTransform(place, AngleOfObject(now));
    if (!IsSameSize(now, toWorld)) {
        for (Part& part : parts)
            MakeFixture(part);
    }
    toWorld = now;
}

void PhysicsNode::BeginStep() {
    placeBefore = FromLibrary(inWorld->GetPosition());
    angleBefore = inWorld->GetAngle();
    if (inWorld->GetType() != ToLibrary(body->type)) SetType(body->type);
    if (mass != body->mass || inWorld->IsFixedRotation() != body->fixedRotation) SetMass();
    if (body->type == BodyType::Static) body->velocity = {};
    inWorld->SetLinearDamping(body->drag);
    inWorld->SetLinearVelocity(ToLibrary(body->velocity));
    inWorld->SetAngularVelocity(body->turnSpeed * DegreesToRadians);
    if (!(body->force == Vec2{})) inWorld->ApplyForceToCenter(ToLibrary(body->force), true);
    body->force = {};
}

/// Puts a body that has gone into or through a wall in one step back in front of it. It keeps its speed along
/// the wall.
void PhysicsNode::StopAtWall() {
    const Vec2 way = FromLibrary(inWorld->GetPosition()) - placeBefore;
    if (way.LengthSquared() <= LongestSafeWay * LongestSafeWay) return;
    const auto solid =
        std::ranges::find(parts, false, [](const Part& part) { return part.fixture->IsSensor(); });
    if (solid == parts.end()) return;
    const PhysicsShape shape = solid->collider->InWorld();
    const Vec2 offset = shape.center - toWorld.offset, from = placeBefore + offset;
    const Vec2 toRim = way.Normalized() * shape.Reach();
    FirstWall wall(*solid->fixture);
    world.library->RayCast(&wall, ToLibrary(from), ToLibrary(from + way + toRim));
    if (!wall.place) return;
    const Vec2 velocity = FromLibrary(inWorld->GetLinearVelocity());
    inWorld->SetTransform(ToLibrary(*wall.place + wall.outwards * shape.Reach() - offset),
                          inWorld->GetAngle());
    inWorld->SetLinearVelocity(ToLibrary(velocity - wall.outwards * Dot(velocity, wall.outwards)));
}

void PhysicsNode::EndStep() {
    if (body->type == BodyType::Static) return;
    if (body->type == BodyType::Dynamic) StopAtWall();
    body->velocity = FromLibrary(inWorld->GetLinearVelocity());
    body->turnSpeed = inWorld->GetAngularVelocity() * RadiansToDegrees;
    MoveObject(FromLibrary(inWorld->GetPosition()), (inWorld->GetAngle() - angleBefore) * RadiansToDegrees);
}

void PhysicsNode::Smooth(float sinceStep) {
    if (body->isSmooth) MoveObject(Lerp(placeBefore, FromLibrary(inWorld->GetPosition()), sinceStep), 0.0f);
}

void PhysicsNode::CollectContacts(std::vector<PhysicsContact>& contacts) const {
    for (b2ContactEdge* edge = inWorld->GetContactList(); edge; edge = edge->next) {
        b2Contact& contact = *edge->contact;
        if (!contact.IsTouching()) continue;
        PhysicsContact found{ColliderOf(*contact.GetFixtureA()), ColliderOf(*contact.GetFixtureB())};
        if (found.older.LifeId() > found.younger.LifeId()) std::swap(found.older, found.younger);
        contacts.push_back(found);
    }
}

void PhysicsNode::MoveObject(Vec2 place, float turnedDegrees) {
    if (place == toWorld.offset && turnedDegrees == 0.0f) return;
    isWaiting = true;  // keeps OnMoved from noting a move that the library has made itself
    object->SetPosition(place);
    if (turnedDegrees != 0.0f) object->SetLocalRotation(object->LocalRotation() + turnedDegrees);
    toWorld = object->ToWorld();
    isWaiting = false;
}

// ---- All of them

PhysicsWorld& ThePhysicsWorld() {
    static PhysicsWorld* world = new PhysicsWorld;  // never destroyed: objects may die after the end of main
    return *world;
}

PhysicsNode& PhysicsWorld::NodeOf(Object& object) {
    for (const auto& component : object.Components()) {
        if (const auto* collider = dynamic_cast<Collider*>(component.get()); collider && collider->node) {
            return *collider->node;
        }
        if (const auto* body = dynamic_cast<Body*>(component.get()); body && body->node) return *body->node;
    }
    if (idle.size() == nodes.size()) {
        // The library's results depend on what was there before. A new world makes the second battle like the
        // first.
        library = std::make_unique<b2World>(b2Vec2{0.0f, 0.0f});
        // Off, because the library would check the ways of a whole crowd for the sake of the few that move
        // fast. `StopAtWall` looks after those.
        library->SetContinuousPhysics(false);
    }
    if (idle.empty()) {
        nodes.push_back(std::make_unique<PhysicsNode>(*this));
        idle.push_back(nodes.back().get());
    }
    PhysicsNode& node = *idle.back();
    idle.pop_back();
    node.Begin(object);
    return node;
}

b2World* PhysicsWorld::UpToDate() {
    for (PhysicsNode* node : moved)
        node->FollowObject();
    moved.clear();
    return library.get();
}

void PhysicsWorld::Step(float gameSeconds) {
    if (!UpToDate()) return;
    for (PhysicsNode* node : bodies)
        node->BeginStep();
    library->Step(gameSeconds, 8, 3);
    for (PhysicsNode* node : bodies)
        node->EndStep();
    CollectContacts();
}

void PhysicsWorld::Smooth(float sinceStep) {
    if (!UpToDate()) return;
    for (PhysicsNode* node : bodies)
        node->Smooth(sinceStep);
}

void PhysicsWorld::CollectContacts() {
    std::swap(contacts, contactsBefore);
    contacts.clear();
    for (const PhysicsNode* node : listeners)
        node->CollectContacts(contacts);
    std::ranges::sort(contacts, {}, &PhysicsContact::Order);
    const auto twice = std::ranges::unique(contacts, {}, &PhysicsContact::Order);  // where both sides listen
    contacts.erase(twice.begin(), twice.end());
}

void PhysicsWorld::DeliverContacts() const {
    auto before = contactsBefore.begin();
    auto now = contacts.begin();
    while (before != contactsBefore.end() || now != contacts.end()) {
        if (now == contacts.end() || (before != contactsBefore.end() && before->Order() < now->Order())) {
            TellBoth(*before++, &Component::OnContactExit);
        } else if (before == contactsBefore.end() || now->Order() < before->Order()) {
            TellBoth(*now++, &Component::OnContactEnter);
        } else {
            TellBoth(*now++, &Component::OnContactStay);
            ++before;
        }
    }
}
