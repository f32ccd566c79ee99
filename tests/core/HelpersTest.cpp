#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/SceneSingleton.h"
#include "core/Tools.h"
#include "core/boot/GameLoader.h"
#include "core/boot/ResManager.h"
#include "core/boot/SceneRegistry.h"
#include "core/helpers/ArrayHelper.h"
#include "core/helpers/DictionaryExt.h"
#include "core/helpers/Extention.h"
#include "core/helpers/MultiKeyDictionary.h"
#include "core/helpers/TransformExt.h"
#include "core/helpers/UITools.h"
#include "core/pools/GameObjectPool.h"
#include "core/pools/SimplePool.h"
#include "core/remote/Version.h"
#include "engine/base/Json.h"
#include "engine/ui/Text.h"
#include "menu/settings/VersionCanvas_Test.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"

namespace {

struct Lighthouse final : SceneSingleton<Lighthouse> {};

}  // namespace

TEST(SceneSingleton, ALaterCopyGivesWay) {
    TestGame game;
    Lighthouse& first = game.Create("first").Add<Lighthouse>();
    const Ref<Lighthouse> second = &game.Create("second").Add<Lighthouse>();
    game.RunFrames(1);
    EXPECT_FALSE(second);
    EXPECT_EQ(Lighthouse::FindInstance(), &first);
}

TEST(Helpers, KeepTheOrderOfWhatIsAlike) {
    std::vector<int> numbers{21, 11, 22, 23, 12, 24};
    const auto tens = [](int number) { return number / 10; };
    EXPECT_THAT(Extention::getMoreThanOnceRepeated(numbers, tens), testing::ElementsAre(23, 24));
    EXPECT_THAT(Extention::getAllRepeated(numbers, tens, 2), testing::ElementsAre(21, 22, 23, 24));
    ArrayHelper::Sort(numbers, [&](int a, int b) { return tens(a) > tens(b); });
    EXPECT_THAT(numbers, testing::ElementsAre(11, 12, 21, 22, 23, 24));

    MultiKeyDictionary<int, int, int> counts;
    DictionaryExt::DicValueAutoReduce(counts[1], 2);
    EXPECT_FALSE(counts.ContainsKey(1, 2));
    DictionaryExt::DicValueAutoIncrement(counts[1], 2);
    EXPECT_TRUE(counts.ContainsKey(1, 2));
    EXPECT_EQ(Tools::ToEnum<SceneName>("gamescene"), SceneName::GameScene);
}

TEST(Helpers, MoveObjectsInTheWorldOrInTheirParent) {
    TestGame game;
    Object& parent = game.Create("parent");
    parent.SetPosition({10.0f, 0.0f});
    parent.SetLocalScale({2.0f, 2.0f});
    parent.SetLayer(ObjectLayer::UI);
    Object& child = game.Create("child");
    child.SetPosition({1.0f, 1.0f});
    UITools::AddChildToTarget(&parent, &child, false, true);
    EXPECT_EQ(child.Layer(), ObjectLayer::UI);
    TransformExt::translateLocalX(child, 1.0f);
    TransformExt::translateY(child, 1.0f);
    EXPECT_EQ(child.Position(), (Vec2{14.0f, 3.0f}));
    TransformExt::setX(child, 0.0f);
    TransformExt::setLocalY(child, 4.0f);
    EXPECT_EQ(child.Position(), (Vec2{0.0f, 8.0f}));
    TransformExt::resetGlobal(child);
    EXPECT_EQ(child.LocalPosition(), (Vec2{-5.0f, 0.0f}));
    TransformExt::resetLocal(child);
    EXPECT_EQ(child.Position(), parent.Position());

    parent.AddChild("hidden").SetActive(false);
    EXPECT_THAT(TransformExt::getChilds(parent), testing::ElementsAre(&parent, &child));
    std::vector<std::size_t> left;
    TransformExt::DestroyAllChildren(parent, true, [&] { left.push_back(parent.ChildCount()); });
    EXPECT_THAT(left, testing::ElementsAre(2u, 1u));
}

TEST(Timer, TicksByItselfAndIsDoneAlsoAfterARunThatThrew) {
    TestGame game;
    bool isDone = false;
    KvTimer timer(100);
    timer.AddFrameTask([](int) { throw std::runtime_error("no"); }, 2, 1, [&] { isDone = true; });
    game.RunSeconds(0.15f);
    EXPECT_FALSE(isDone);
    game.RunSeconds(0.1f);
    EXPECT_TRUE(isDone);
    EXPECT_EQ(KvTimer::GetWeek(), 3);
    EXPECT_EQ(KvTimer::GetUtcLocalTimeStr(), "10:00:00");
    EXPECT_EQ(Tools::GetCurWeekByDay(std::chrono::Friday) - Tools::GetCurWeekByDay(std::chrono::Sunday),
              std::chrono::days(5));
}

TEST(ObjectPools, LendNothingTwice) {
    TestGame game;
    SimplePool::Init("wisp", "Badge");
    Object* hiding = SimplePool::Spawn("wisp", {});
    hiding->SetActive(false);
    EXPECT_NE(SimplePool::Spawn("Badge", {}), hiding);
    SimplePool::Despawn(*hiding);
    EXPECT_EQ(SimplePool::Spawn("wisp", {}), hiding);

    auto& pool = game.Create("sparks").Add<GameObjectPool>();
    pool.poolItem = "Badge";
    Object& spark = pool.Get();
    pool.Release(spark);
    ExpectedErrors::Expect("back in its pool already");
    pool.Release(spark);
    EXPECT_EQ(&pool.Get(), &spark);
    EXPECT_NE(&pool.Get(), &spark);
    EXPECT_EQ(TransformExt::Hierarchy(spark), "sparks/badge");
}

TEST(GameLoader, AnswersNoneForWhatIsMissing) {
    TestGame game;
    EXPECT_TRUE(GameLoader::Instance().LoadAtlas("RoleSkillIcons")->GetSprite("1101"));
    ExpectedErrors::Expect("加载资源失败:Nothing");
    EXPECT_FALSE(GameLoader::Instance().LoadAtlas("Nothing"));
    EXPECT_FALSE(GameLoader::LoadPrefab("Nothing"));
}

TEST(GameLoader, UnloadsItsSceneButNotTheVersionLabel) {
    TestGame game;
    game.BeginPlaying();
    Object& version = game.Create("version");
    const Text& label = version.AddChild("label").Add<Text>();
    version.Add<VersionCanvas_Test>();
    GameLoader::Instance().LoadScenePrg(SceneName::Menu);
    game.RunFrames(5);
    ASSERT_TRUE(CurrentScene().FindObject("MenuView"));
    GameLoader::Instance().UnloadScene();
    game.RunFrames(5);
    EXPECT_FALSE(CurrentScene().FindObject("MenuView"));
    EXPECT_EQ(ActiveSceneName(), "");
    EXPECT_EQ(label.GetText(), std::string(GameVersion) + ".A");
}

TEST(JsonFromOutside, IsRefusedWhenNestedWithoutEndAndBearsGaps) {
    EXPECT_THROW(ParseJson(std::string(100'000, '[') + std::string(100'000, ']')), std::exception);
    EXPECT_TRUE(ParseJson("\"\\\"" + std::string(100, '[') + "\"").is_string());
    EXPECT_THAT(FromJson<std::vector<std::string>>(R"(["a", null, "b"])"), testing::ElementsAre("a", "b"));
    EXPECT_THAT(FromJson<std::vector<int>>("[null, -9999999999, 1e12]"),
                testing::ElementsAre(0, INT32_MIN, INT32_MAX));
}
