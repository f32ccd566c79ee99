#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include <vector>

#include "engine/FrameLoop.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/time/FrameTime.h"

// A crowded battle: 500 figures and 200 projectiles move in circles between walls, and 60 traps look for
// enemies. A frame of the game's physics should take at most twice the time that the library alone needs to
// move the same bodies.

namespace {

constexpr int Movers = 700;
constexpr int Traps = 60;
constexpr int Columns = 20;
constexpr float TileSize = 1.2f;
constexpr double FrameSeconds = 0.02;  // one fixed step in each frame

Vec2 PlaceOf(int i) {
    return {static_cast<float>(i * 7 % 97) / 97.0f * Columns * TileSize,
            static_cast<float>(i) / Movers * 30.0f};
}
Vec2 VelocityOf(int i, int frame) {
    return Rotated({1.0f, 0.0f}, static_cast<float>(i * 37 + frame * 3));
}
Vec2 WallAt(int i) {
    return {static_cast<float>(i % Columns) * TileSize, static_cast<float>(i / Columns * 5) * TileSize};
}
constexpr int Walls = Columns * 6;

}  // namespace

static void LibraryAlone(benchmark::State& state) {
    b2World world({0.0f, 0.0f});
    world.SetContinuousPhysics(false);  // nothing here is fast enough to jump through a wall
    std::vector<b2Body*> movers;
    for (int i = 0; i < Movers + Walls; ++i) {
        const bool isMover = i < Movers;
        const Vec2 place = isMover ? PlaceOf(i) : WallAt(i - Movers);
        b2BodyDef definition;
        definition.type = isMover ? b2_dynamicBody : b2_staticBody;
        definition.position = {place.x, place.y};
        definition.fixedRotation = true;
        b2CircleShape circle;
        circle.m_radius = 0.3f;
        b2PolygonShape box;
        box.SetAsBox(TileSize / 2, TileSize / 2);
        b2FixtureDef fixture;
        fixture.shape = isMover ? static_cast<b2Shape*>(&circle) : &box;
        fixture.density = 1.0f;
        fixture.friction = 0.0f;
        fixture.filter.groupIndex = isMover ? -1 : 0;
        b2Body* body = world.CreateBody(&definition);
        body->CreateFixture(&fixture);
        if (isMover) movers.push_back(body);
    }
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (int i = 0; i < Movers; ++i) {
            const Vec2 velocity = VelocityOf(i, frame);
            movers[static_cast<std::size_t>(i)]->SetLinearVelocity({velocity.x, velocity.y});
        }
        world.Step(static_cast<float>(FrameSeconds), 8, 3);
    }
}
BENCHMARK(LibraryAlone)->Unit(benchmark::kMicrosecond);

static void CrowdedBattle(benchmark::State& state) {
    Scene scene;
    Time() = {};
    std::vector<Body*> movers;
    for (int i = 0; i < Movers; ++i) {
        Object& object = scene.Create("unit");
        object.SetLayer(ObjectLayer::Enemy);
        object.SetPosition(PlaceOf(i));
        object.Add<CircleCollider>().SetRadius(0.3f);
        movers.push_back(&object.Add<Body>());
    }
    for (int i = 0; i < Walls; ++i) {
        Object& object = scene.Create("wall");
        object.SetLayer(ObjectLayer::Wall);
        object.SetPosition(WallAt(i));
        object.Add<BoxCollider>().SetSize({TileSize, TileSize});
    }
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (int i = 0; i < Movers; ++i)
            movers[static_cast<std::size_t>(i)]->velocity = VelocityOf(i, frame);
        RunFrameOf(scene, FrameSeconds);
        for (int i = 0; i < Traps; ++i) {
            const Vec2 place = PlaceOf(i * 11);
            benchmark::DoNotOptimize(
                Physics::OverlapBox(place, {1.2f, 3.6f}, 90.0f * static_cast<float>(i % 4),
                                    MaskOf(ObjectLayer::Enemy, ObjectLayer::Neutrality)));
        }
    }
}
BENCHMARK(CrowdedBattle)->Unit(benchmark::kMicrosecond);
