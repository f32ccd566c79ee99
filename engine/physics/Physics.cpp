/*
 * Answers the game's questions about colliders and passes its steps on to the physics world. All
 * queries end in `Find`: Box2D names the fixtures near an area, `Query` tests the exact shape of
 * each, and the hits are sorted by distance. The hits lie in one arena that all queries share, so
 * one query must be finished before the next begins, and `EndFrame` gives up the results of all.
 */
#include "engine/physics/Physics.h"

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "engine/physics/PhysicsWorld.h"

namespace {

/// Holds the results of all queries of a frame. It grows until a frame fits, then allocates no more.
class HitArena {
public:
    void Begin() { begin = used; }
    void Add(const PhysicsHit& hit) {
        if (used == current->size()) Grow();
        (*current)[used++] = hit;
    }
    std::span<PhysicsHit> Found() { return {current->data() + begin, used - begin}; }
    void Clear() {
        // Drops the outgrown blocks but keeps the current one, which is the largest.
        full.clear();
        used = 0;
    }

private:
    using Block = std::vector<PhysicsHit>;

    /// Moves the running query to a larger block. Earlier results stay where they are.
    void Grow() {
        // When a query that began at 4000 fills a block of 4096, its 96 hits move to the start of
        // a block of 8192; `begin` becomes 0 and `used` 96. The old block is kept in `full`, as
        // the results of earlier queries still point into it.
        auto larger = std::make_unique<Block>(current->size() * 2);
        std::copy(current->begin() + static_cast<std::ptrdiff_t>(begin), current->end(), larger->begin());
        used -= begin;
        begin = 0;
        full.push_back(std::exchange(current, std::move(larger)));
    }

    std::unique_ptr<Block> current = std::make_unique<Block>(4096);
    std::vector<std::unique_ptr<Block>> full;
    std::size_t begin = 0;
    std::size_t used = 0;
};

HitArena& Arena() {
    static HitArena arena;
    return arena;
}

struct Query final : b2QueryCallback {
    PhysicsShape shape;
    Vec2 way;
    float length = 0.0f;
    LayerMask mask = AllLayers;

    bool ReportFixture(b2Fixture* fixture) override {
        auto& collider = *reinterpret_cast<Collider*>(fixture->GetUserData().pointer);
        // Returning true lets Box2D go on to the next fixture; false would end the query.
        if ((mask & MaskOf(collider.GetObject().Layer())) == 0) return true;
        // A length of 0 means that the shape doesn't move, so it is tested for overlap where it
        // stands.
        if (length > 0.0f) {
            AddTouch(collider);
        } else {
            AddOverlap(collider);
        }
        return true;
    }

    void AddOverlap(Collider& collider) const {
        const PhysicsShape other = collider.InWorld();
        if (!Overlap(shape, other)) return;
        const Vec2 point = other.NearestPoint(shape.center);
        // The distance counts from the middle of the queried shape, not from its edge: a circle of
        // radius 2 whose middle is 1.5 from the nearest point reports 1.5.
        Arena().Add({collider, point, (shape.center - point).Normalized(), Distance(shape.center, point)});
    }

    void AddTouch(Collider& collider) const {
        const PhysicsShape other = collider.InWorld();
        const auto touch = Sweep(shape, way, length, other);
        if (!touch) return;
        // Where the middle of the moving shape is when it touches; the point of contact is sought
        // from there.
        const Vec2 center = shape.center + way * touch->distance;
        Arena().Add({collider, other.NearestPoint(center), touch->normal, touch->distance});
    }
};

PhysicsHits Find(const PhysicsShape& shape, Vec2 direction, float distance, LayerMask mask) {
    Query query;
    query.shape = shape;
    query.way = direction.Normalized();
    // Without a direction the distance is ignored, and the query becomes one for overlap.
    query.length = query.way == Vec2{} ? 0.0f : distance;
    query.mask = mask;
    // The area spans the shape at both ends of its way. With a reach of 1, going 5 to the right
    // from the origin, it goes from (-1, -1) to (6, 1). It may contain colliders that the shape
    // misses, which `Query` then sorts out.
    const Vec2 reach = shape.Reach(), end = shape.center + query.way * query.length;
    b2AABB area;
    area.lowerBound = {std::min(shape.center.x, end.x) - reach.x, std::min(shape.center.y, end.y) - reach.y};
    area.upperBound = {std::max(shape.center.x, end.x) + reach.x, std::max(shape.center.y, end.y) + reach.y};

    Arena().Begin();
    // Without a world the query finds nothing.
    if (b2World* world = ThePhysicsWorld().UpToDate()) world->QueryAABB(&query, area);
    const std::span<PhysicsHit> found = Arena().Found();
    std::sort(found.begin(), found.end(), [](const PhysicsHit& a, const PhysicsHit& b) {
        // Equal distances are ordered by `LifeId`, so that the result doesn't depend on the order
        // in which Box2D names the fixtures.
        return a.distance != b.distance ? a.distance < b.distance : a.collider.LifeId() < b.collider.LifeId();
    });
    return found;
}

}  // namespace

PhysicsHits Physics::CastRay(Vec2 from, Vec2 direction, float distance, LayerMask mask) {
    // A ray is a circle without a radius, so it needs no code of its own.
    return Find(PhysicsShape::Circle(from, 0.0f), direction, distance, mask);
}

PhysicsHits Physics::CastCircle(Vec2 center, float radius, Vec2 direction, float distance, LayerMask mask) {
    return Find(PhysicsShape::Circle(center, radius), direction, distance, mask);
}

PhysicsHits Physics::CastBox(Vec2 center, Vec2 size, float degrees, Vec2 direction, float distance,
                             LayerMask mask) {
    return Find(PhysicsShape::Box(center, size, degrees), direction, distance, mask);
}

PhysicsHits Physics::OverlapPoint(Vec2 point, LayerMask mask) {
    // The empty direction makes this an overlap query, as in the two functions below.
    return CastRay(point, {}, 0.0f, mask);
}

PhysicsHits Physics::OverlapCircle(Vec2 center, float radius, LayerMask mask) {
    return CastCircle(center, radius, {}, 0.0f, mask);
}

PhysicsHits Physics::OverlapBox(Vec2 center, Vec2 size, float degrees, LayerMask mask) {
    return CastBox(center, size, degrees, {}, 0.0f, mask);
}

void Physics::Step(float gameSeconds) {
    ThePhysicsWorld().Step(gameSeconds);
}
void Physics::DeliverContacts() {
    ThePhysicsWorld().DeliverContacts();
}
void Physics::Smooth(float sinceStep) {
    ThePhysicsWorld().Smooth(sinceStep);
}
void Physics::EndFrame() {
    // From here on, new queries write over the hits of this frame, so nobody may keep them longer.
    Arena().Clear();
}
