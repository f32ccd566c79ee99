#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

#include "engine/time/Tasks.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestScene.h"

namespace {

std::string calls;

class Teller final : public Component {
public:
    void OnCreate() override { calls += "create "; }
    void OnEnable() override { calls += "enable "; }
    void OnStart() override { calls += "start "; }
    void OnFrame() override { calls += "frame "; }
    void OnDisable() override { calls += "disable "; }
    void OnDestroy() override { calls += "destroy "; }

    Routine Count(int& seconds) {
        while (true) {
            co_await GameSeconds(1.0f);
            ++seconds;
        }
    }
    Routine EndWhenAsked(int& questions) {
        co_await Until([&] {
            if (++questions == 2) GetObject().SetActive(false);
            return questions == 2;
        });
        questions = 99;
    }
    Routine LeaveByItself(std::string& told) {
        told += "begins ";
        co_await NextFrame();
        GetObject().SetActive(false);
        told += "leaves ";
        co_await NextFrame();
        told += "never";
    }
};

}  // namespace

TEST(Object, LivesInTheOrderOfTheContract) {
    TestScene scene;
    calls.clear();
    Object& parent = scene.Create("parent");
    parent.SetActive(false);
    Object& child = parent.AddChild("child");
    child.Add<Teller>();
    EXPECT_EQ(calls, "");
    parent.SetActive(true);
    calls += "caller ";
    scene.RunFrames(1);
    parent.SetActive(false);
    scene.RunFrames(1);
    parent.SetActive(true);
    child.Destroy();
    EXPECT_EQ(parent.ChildCount(), 1u);
    scene.RunFrames(1);
    EXPECT_EQ(parent.ChildCount(), 0u);
    EXPECT_EQ(calls, "create enable caller start frame disable enable frame disable destroy ");
}

TEST(Object, AFaultEndsOneCallAndTheOthersGoOn) {
    struct Faulty final : Component {
        void OnStart() override { throw std::runtime_error("no start"); }
        void OnFrame() override { throw std::runtime_error("no frame"); }
        void OnDisable() override { throw std::runtime_error("no rest"); }
        void OnDestroy() override { throw std::runtime_error("no end"); }
    };
    TestScene scene;
    Object& object = scene.Create("object");
    object.Add<Faulty>();
    object.Add<Teller>();
    calls.clear();
    for (const char* fault : {"Faulty: no start", "Faulty: no frame", "Faulty: no rest", "Faulty: no end"})
        ExpectedErrors::Expect(fault);
    scene.RunFrames(2);
    object.Destroy();
    scene.RunFrames(1);
    EXPECT_EQ(calls, "start frame frame frame disable destroy ");
    EXPECT_EQ(scene.RootCount(), 0u);
}

TEST(Object, APartThatCannotBeginIsMissingAlone) {
    struct Unready final : Component {
        void OnCreate() override { throw std::runtime_error("no row"); }
        void OnFrame() override { ADD_FAILURE() << "it was never ready"; }
    };
    TestScene scene;
    Object& page = scene.Create("page");
    page.SetActive(false);
    page.AddChild("event").Add<Unready>();
    page.AddChild("shop").Add<Teller>();
    calls.clear();
    ExpectedErrors::Expect("Unready: no row");
    page.SetActive(true);
    scene.RunFrames(1);
    EXPECT_EQ(calls, "create enable start frame ");
}

TEST(Object, AForgottenLookAtAReferenceEndsOneCall) {
    struct Forgetful final : Component {
        Ref<Object> friendOfOld;
        void OnFrame() override { friendOfOld->SetActive(false); }
    };
    TestScene scene;
    Forgetful& forgetful = scene.Create("forgetful").Add<Forgetful>();
    forgetful.friendOfOld = scene.Create("friend");
    forgetful.friendOfOld->DestroyNow();
    ExpectedErrors::Expect("Forgetful: a reference was used whose target is gone");
    scene.RunFrames(1);
}

TEST(Object, MayEndItsParentOrComeBackWhileItIsSwitchedOff) {
    struct EndsParent final : Component {
        void OnDisable() override { GetObject().Parent()->DestroyNow(); }
    };
    struct ComesBack final : Component {
        void OnDisable() override { GetObject().SetActive(true); }
    };
    TestScene scene;
    Object& child = scene.Create("parent").AddChild("child");
    child.Add<EndsParent>();
    child.Destroy();
    scene.RunFrames(1);
    EXPECT_EQ(scene.RootCount(), 0u);

    Object& object = scene.Create("object");
    object.Add<ComesBack>();
    object.Add<Teller>();
    calls.clear();
    object.SetActive(false);
    scene.RunFrames(1);
    EXPECT_EQ(calls, "start frame ");
}

TEST(Object, KeepsItsPlaceUnderANewParent) {
    TestScene scene;
    Object& turned = scene.Create("turned");
    turned.SetLocalPosition({3.0f, 1.0f});
    turned.SetLocalRotation(90.0f);
    turned.SetLocalScale({2.0f, 2.0f});
    Object& toy = scene.Create("toy");
    toy.SetLocalPosition({5.0f, 1.0f});
    toy.SetParent(&turned);
    EXPECT_NEAR(toy.LocalPosition().x, 0.0f, 1e-5f);
    EXPECT_NEAR(toy.LocalPosition().y, -1.0f, 1e-5f);
    EXPECT_NEAR(toy.Position().x, 5.0f, 1e-5f);
    turned.SetLocalPosition({0.0f, 0.0f});
    EXPECT_NEAR(toy.Position().x, 2.0f, 1e-5f);
    toy.SetParent(nullptr, KeepPlace::Local);
    EXPECT_NEAR(toy.Position().y, -1.0f, 1e-5f);
}

TEST(Routine, EndsWithItsObjectsActivity) {
    TestScene scene;
    Object& object = scene.Create("object");
    int seconds = 0;
    std::string told;
    object.Add<Teller>().Count(seconds);
    scene.RunSeconds(2.5f);
    EXPECT_EQ(seconds, 2);
    Time().SetScale(0.0f);
    scene.RunSeconds(2.0f);
    EXPECT_EQ(seconds, 2);
    Time().SetScale(1.0f);
    object.Find<Teller>()->LeaveByItself(told);
    scene.RunSeconds(3.0f);
    EXPECT_EQ(told, "begins leaves ");
    EXPECT_LE(seconds, 3);
    object.SetActive(true);
    int questions = 0;
    object.Find<Teller>()->EndWhenAsked(questions);
    scene.RunFrames(3);
    EXPECT_EQ(questions, 2) << "its condition has ended it";
    object.SetActive(true);
    const int before = seconds;
    scene.RunSeconds(2.0f);
    EXPECT_EQ(seconds, before);
}

namespace {

Task<int> Double(int value) {
    co_await NextFrame();
    if (value < 0) throw std::runtime_error("negative");
    co_return value * 2;
}

Task<> Sum(int& sum) {
    sum += co_await Double(1);
    sum += co_await Double(2);
}

Task<> Guarded(std::string& told) {
    try {
        co_await Double(-1);
    } catch (const std::exception& problem) {
        told = problem.what();
    }
}

Task<> Doubt(int& questions) {
    co_await Until([&] { return ++questions < 3 ? false : throw std::runtime_error("who knows"); });
}

}  // namespace

TEST(Task, HandsOnResultsAndExceptions) {
    TestScene scene;
    int sum = 0;
    std::string told;
    const Task<> task = Sum(sum);
    const Task<> guarded = Guarded(told);
    const Task<bool> late = EndsWithin(Task<>(Sum(sum)), 0.0f);
    scene.RunFrames(4);
    EXPECT_TRUE(task.IsDone());
    EXPECT_EQ(sum, 12);
    EXPECT_EQ(told, "negative");
    EXPECT_FALSE(late.Result());

    ExpectedErrors::Expect("negative");
    (void)Double(-1);
    int questions = 0;
    ExpectedErrors::Expect("who knows");
    (void)Doubt(questions);
    const Task<> cancelled = Sum(sum);
    cancelled.Cancel();
    scene.RunFrames(4);
    EXPECT_EQ(sum, 12);
}
