#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>

#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Physics.h"
#include "engine/time/FrameTime.h"
#include "tests/TestScene.h"

using testing::ElementsAre;

namespace {

Object& Ball(Scene& scene, const std::string& name, Vec2 place, float radius, ObjectLayer layer) {
    Object& object = scene.Create(name);
    object.SetLayer(layer);
    object.SetPosition(place);
    object.Add<CircleCollider>().SetRadius(radius);
    return object;
}

Object& Box(Scene& scene, const std::string& name, Vec2 place, Vec2 size, ObjectLayer layer) {
    Object& object = scene.Create(name);
    object.SetLayer(layer);
    object.SetPosition(place);
    object.Add<BoxCollider>().SetSize(size);
    return object;
}

std::vector<std::string> NamesOf(PhysicsHits hits) {
    std::vector<std::string> names;
    for (const PhysicsHit& hit : hits)
        names.push_back(hit.collider->GetObject().name);
    return names;
}

/// Notes what touches its object, and can destroy it.
class ContactDiary final : public Component {
public:
    std::string text;
    bool endsOther = false;

    void OnContactEnter(Collider& other) override {
        text += "+" + other.GetObject().name;
        if (endsOther) other.GetObject().DestroyNow();
    }
    void OnContactStay(Collider&) override { text += "."; }
    void OnContactExit(Collider& other) override { text += "-" + other.GetObject().name; }
};

}  // namespace

TEST(PhysicsQuery, CastsTouchWhereTheShapesMeet) {
    TestScene scene;
    Box(scene, "wall", {5.0f, 0.0f}, {2.0f, 2.0f}, ObjectLayer::Wall);
    Box(scene, "diamond", {0.0f, 5.0f}, {2.0f, 2.0f}, ObjectLayer::Wall).SetRotation(45.0f);
    Ball(scene, "ball", {-5.0f, 0.0f}, 1.0f, ObjectLayer::Enemy);
    const float half = std::sqrt(0.5f);

    struct Case {
        const char* what;
        PhysicsHits hits;
        float distance;
        Vec2 point;
        Vec2 normal;
    };
    const Case cases[] = {
        {"ray, box", Physics::CastRay({}, {2.0f, 0.0f}, 9.0f), 4.0f, {4.0f, 0.0f}, {-1.0f, 0.0f}},
        {"ray, circle", Physics::CastRay({}, {-1.0f, 0.0f}, 9.0f), 4.0f, {-4.0f, 0.0f}, {1.0f, 0.0f}},
        {"circle, box", Physics::CastCircle({}, 0.5f, {1.0f, 0.0f}, 9.0f), 3.5f, {4.0f, 0.0f}, {-1.0f, 0.0f}},
        {"circle, corner",
         Physics::CastCircle({0.0f, 1.0f + half}, 1.0f, {1.0f, 0.0f}, 9.0f),
         4.0f - half,
         {4.0f, 1.0f},
         {-half, half}},
        {"circle, circle",
         Physics::CastCircle({}, 0.5f, {-1.0f, 0.0f}, 9.0f),
         3.5f,
         {-4.0f, 0.0f},
         {1.0f, 0.0f}},
        {"box, box",
         Physics::CastBox({}, {1.0f, 1.0f}, 0.0f, {1.0f, 0.0f}, 9.0f),
         3.5f,
         {4.0f, 0.0f},
         {-1.0f, 0.0f}},
        {"box, circle",
         Physics::CastBox({}, {1.0f, 1.0f}, 0.0f, {-1.0f, 0.0f}, 9.0f),
         3.5f,
         {-4.0f, 0.0f},
         {1.0f, 0.0f}},
        {"turned box, box",
         Physics::CastBox({}, {1.0f, 1.0f}, 45.0f, {1.0f, 0.0f}, 9.0f),
         4.0f - half,
         {4.0f, 0.0f},
         {-1.0f, 0.0f}},
        {"ray, turned box",
         Physics::CastRay({}, {0.0f, 1.0f}, 9.0f),
         5.0f - 2.0f * half,
         {0.0f, 5.0f - 2.0f * half},
         {half, -half}},
    };
    for (const Case& each : cases) {
        ASSERT_EQ(each.hits.size(), 1u) << each.what;
        const PhysicsHit& hit = each.hits[0];
        EXPECT_NEAR(hit.distance, each.distance, 1e-4f) << each.what;
        EXPECT_NEAR(Distance(hit.point, each.point), 0.0f, 1e-3f) << each.what;
        // At the tip of the diamond the normal of either side is right.
        const Vec2 normal{std::copysign(hit.normal.x, each.normal.x), hit.normal.y};
        EXPECT_NEAR(Distance(normal, each.normal), 0.0f, 1e-3f) << each.what;
    }
    EXPECT_TRUE(Physics::CastRay({}, {1.0f, 0.0f}, 3.9f).empty());
    EXPECT_TRUE(Physics::CastCircle({0.0f, 2.1f}, 1.0f, {1.0f, 0.0f}, 4.0f).empty())
        << "passes beside the wall";
}

TEST(PhysicsQuery, NearestComeFirstAndEquallyNearOnesByAge) {
    TestScene scene;
    Ball(scene, "far", {3.0f, 0.0f}, 0.5f, ObjectLayer::Enemy);
    Ball(scene, "old", {0.0f, 1.0f}, 0.5f, ObjectLayer::Enemy);
    Ball(scene, "young", {1.0f, 0.0f}, 0.5f, ObjectLayer::Enemy);
    Ball(scene, "around", {0.0f, 0.0f}, 0.2f, ObjectLayer::Neutrality).Find<Collider>()->SetTrigger(true);

    const PhysicsHits all = Physics::OverlapCircle({}, 5.0f);
    EXPECT_THAT(NamesOf(all), ElementsAre("around", "old", "young", "far"));
    EXPECT_THAT(NamesOf(Physics::OverlapCircle({}, 5.0f, MaskOf(ObjectLayer::Neutrality))),
                ElementsAre("around"));
    EXPECT_THAT(NamesOf(Physics::CastRay({}, {1.0f, 0.0f}, 5.0f)), ElementsAre("around", "young", "far"));
    EXPECT_THAT(NamesOf(Physics::CastBox({}, {1.0f, 1.0f}, 0.0f, {1.0f, 0.0f}, 0.0f)), ElementsAre("around"));

    // Objects that are destroyed while a result is used stay in it, but their references turn false.
    all[1].collider->GetObject().DestroyNow();
    EXPECT_EQ(Physics::OverlapCircle({}, 5.0f).size(), 3u);
    EXPECT_FALSE(all[1].collider);
    EXPECT_EQ(all[2].collider->GetObject().name, "young");
}

TEST(PhysicsQuery, SeesWhatWasMovedOrChangedAMomentAgo) {
    TestScene scene;
    Time().SetScale(0.0f);
    Object& platform = scene.Create("platform");
    Object& tile = platform.AddChild("tile");
    tile.Add<BoxCollider>();
    scene.RunFrames(2);
    const auto found = [](Vec2 place) { return !Physics::OverlapPoint(place).empty(); };

    platform.SetPosition({10.0f, 0.0f});
    EXPECT_TRUE(found({10.4f, 0.0f}));
    EXPECT_FALSE(found({}));
    platform.SetPosition({20.0f, 0.0f});
    EXPECT_TRUE(found({20.4f, 0.0f})) << "moved again, without a frame in between";
    tile.SetLocalScale({2.0f, 1.0f});
    EXPECT_TRUE(found({20.9f, 0.0f}));
    tile.SetLocalRotation(90.0f);
    EXPECT_FALSE(found({20.9f, 0.0f}));
    EXPECT_TRUE(found({20.0f, 0.9f}));
    tile.Find<BoxCollider>()->SetOffset({0.0f, -3.0f});
    EXPECT_TRUE(found({23.0f, 0.0f}));
    platform.SetPosition({40.0f, 0.0f});
    tile.Find<BoxCollider>()->SetOffset({0.0f, -2.0f});
    EXPECT_TRUE(found({42.0f, 0.0f})) << "moved and reshaped, with no look in between";
    platform.SetPosition({21.0f, 0.0f});

    platform.SetActive(false);
    EXPECT_FALSE(found({23.0f, 0.0f}));
    platform.SetActive(true);
    EXPECT_TRUE(found({23.0f, 0.0f}));
    tile.Find<BoxCollider>()->SetEnabled(false);
    EXPECT_FALSE(found({23.0f, 0.0f}));
}

TEST(PhysicsQuery, NeighbouringTilesDoNotFindEachOther) {
    TestScene scene;
    const float side = 1.2f;
    for (int column = 0; column < 12; ++column) {
        Box(scene, "tile", {static_cast<float>(column) * side + 0.6f, 0.6f}, {side, side}, ObjectLayer::Wall);
    }
    for (int column = 0; column < 12; ++column) {
        const Vec2 center{static_cast<float>(column) * side + 0.6f, 0.6f};
        EXPECT_EQ(Physics::OverlapBox(center, {side, side}, 0.0f).size(), 1u) << column;
    }
}

TEST(Body, UnitsStopAtWallsAndPassOneAnother) {
    TestScene scene;
    Box(scene, "wall", {3.0f, 0.0f}, {1.0f, 1.0f}, ObjectLayer::Wall);
    Box(scene, "river", {1.5f, 0.0f}, {0.5f, 1.0f}, ObjectLayer::Water);
    Ball(scene, "friend", {1.0f, 0.0f}, 0.3f, ObjectLayer::Player).Add<Body>();
    Object& runner = Ball(scene, "runner", {}, 0.3f, ObjectLayer::Enemy);
    runner.Add<Body>().velocity = {2.0f, 0.0f};

    scene.RunSeconds(0.5f);
    EXPECT_NEAR(runner.Position().x, 1.0f, 0.05f) << "through the friend";
    scene.RunSeconds(2.0f);
    EXPECT_NEAR(runner.Position().x, 2.2f, 0.03f) << "at the wall";

    runner.SetPosition({});
    Time().SetScale(4.0f);
    runner.Find<Body>()->velocity = {50.0f, 0.0f};  // four units per step at fourfold speed
    scene.RunSeconds(0.5f);
    EXPECT_NEAR(runner.Position().x, 2.2f, 0.03f) << "flung at the wall";

    runner.SetPosition({-4.0f, 0.0f});
    scene.RunFrames(2);
    EXPECT_NEAR(runner.Position().x, -4.0f, 0.01f);
}

TEST(Body, MovesByForceImpulseAndDrag) {
    TestScene scene;
    Object& object = Ball(scene, "ball", {}, 0.3f, ObjectLayer::Enemy);
    Body& body = object.Add<Body>();
    body.mass = 2.0f;

    body.AddImpulse({4.0f, 0.0f});
    EXPECT_EQ(body.velocity, (Vec2{2.0f, 0.0f}));
    scene.RunSeconds(1.0f);
    EXPECT_NEAR(object.Position().x, 2.0f, 0.001f);

    body.AddForce({4.0f, 0.0f});  // acts for a single step of 0.02 seconds
    scene.RunSeconds(0.1f);
    EXPECT_NEAR(body.velocity.x, 2.04f, 0.001f);

    body.drag = 1.0f;
    scene.RunSeconds(1.0f);
    EXPECT_NEAR(body.velocity.x, 2.04f * std::exp(-1.0f), 0.01f);

    Time().SetScale(0.0f);
    const Vec2 before = object.Position();
    scene.RunSeconds(0.5f);
    EXPECT_EQ(object.Position(), before) << "paused";
    Time().SetScale(1.0f);
    body.type = BodyType::Static;
    scene.RunSeconds(0.5f);
    EXPECT_EQ(object.Position(), before) << "static";
    body.type = BodyType::Dynamic;
    body.AddImpulse({2.0f, 0.0f});
    scene.RunSeconds(0.1f);
    EXPECT_GT(object.Position().x, before.x);
}

TEST(Body, KeepsItsMassWhenItsShapeChanges) {
    using Change = void (*)(CircleCollider&);
    const Change changes[] = {[](CircleCollider& ball) { ball.SetRadius(0.4f); },
                              [](CircleCollider& ball) {
                                  ball.GetObject().SetLocalScale({1.3f, 1.3f});
                              },
                              [](CircleCollider& ball) {
                                  ball.SetEnabled(false);
                                  ball.SetEnabled(true);
                              }};
    for (const Change change : changes) {
        TestScene scene;
        Box(scene, "wall", {3.0f, 0.0f}, {1.0f, 4.0f}, ObjectLayer::Wall);
        Object& object = Ball(scene, "ball", {}, 0.3f, ObjectLayer::Enemy);
        Body& body = object.Add<Body>();
        scene.RunFrames(2);
        change(*object.Find<CircleCollider>());
        scene.RunFrames(1);
        body.AddForce({100.0f, 0.0f});
        scene.RunFrames(3);
        EXPECT_NEAR(body.velocity.x, 2.0f, 0.01f);
        scene.RunSeconds(3.0f);
        EXPECT_NEAR(object.Position().x, 2.15f, 0.08f) << "at the wall";
    }
}

TEST(Body, SmoothOnesMoveEvenlyInEveryFrame) {
    TestScene scene;
    Object& dart = Ball(scene, "dart", {}, 0.1f, ObjectLayer::Default);
    Body& body = dart.Add<Body>();
    body.isSmooth = true;
    body.velocity = {6.0f, 0.0f};
    scene.RunFrames(6);
    for (int frame = 0; frame < 30; ++frame) {
        const float before = dart.Position().x;
        dart.SetRotation(static_cast<float>(frame));  // turning it must not stop it
        scene.RunFrames(1);
        EXPECT_NEAR(dart.Position().x - before, 0.1f, 1e-3f);
    }
    dart.SetPosition({50.0f, 0.0f});
    scene.RunFrames(1);
    EXPECT_NEAR(dart.Position().x, 50.0f, 0.13f) << "placed by hand";
}

TEST(Contacts, AreToldToBothSidesAfterTheStep) {
    TestScene scene;
    Object& plate = Box(scene, "plate", {2.0f, 0.0f}, {1.0f, 1.0f}, ObjectLayer::Neutrality);
    plate.Find<Collider>()->SetTrigger(true);
    ContactDiary& plateDiary = plate.Add<ContactDiary>();
    Object& runner = Ball(scene, "runner", {}, 0.25f, ObjectLayer::Enemy);
    runner.Add<Body>().velocity = {10.0f, 0.0f};
    ContactDiary& runnerDiary = runner.Add<ContactDiary>();

    scene.RunSeconds(1.0f);
    EXPECT_THAT(plateDiary.text, testing::MatchesRegex("\\+runner\\.+-runner"));
    EXPECT_THAT(runnerDiary.text, testing::MatchesRegex("\\+plate\\.+-plate"));

    runner.Find<Body>()->velocity = {};
    runner.SetPosition({2.0f, 0.0f});
    scene.RunFrames(2);
    plateDiary.text = runnerDiary.text = "";
    runner.SetActive(false);
    scene.RunFrames(3);
    EXPECT_EQ(plateDiary.text, "-runner");
    EXPECT_EQ(runnerDiary.text, "") << "nothing reaches an inactive object";

    plateDiary.endsOther = true;
    runner.SetActive(true);
    scene.RunFrames(3);
    EXPECT_EQ(scene.FindObject("runner"), nullptr);
}

TEST(Physics, SameInputsGiveTheSameBattleTwice) {
    const auto battle = [] {
        TestScene scene;
        for (int i = 0; i < 10; ++i) {
            Box(scene, "wall", {static_cast<float>(i), 3.0f}, {1.0f, 1.0f}, ObjectLayer::Wall);
        }
        std::vector<Object*> stones;
        for (int i = 0; i < 30; ++i) {
            const auto column = static_cast<float>(i % 10), row = static_cast<float>(i / 10);
            stones.push_back(
                &Ball(scene, "stone", {column * 0.55f, row * 0.5f}, 0.3f, ObjectLayer::Neutrality));
            stones.back()->Add<Body>().velocity = {row - 1.0f, 2.0f};
        }
        scene.RunSeconds(1.0f);
        std::vector<Vec2> places;
        for (const Object* stone : stones)
            places.push_back(stone->Position());
        return places;
    };
    const auto first = battle();
    EXPECT_EQ(first, battle());
}
