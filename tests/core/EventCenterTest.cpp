#include "core/EventCenter.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/TestScene.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Listener final : Component {
    std::vector<int> heard;
    std::function<void()> onHeard;

    void Hear() {
        heard.push_back(0);
        if (onHeard) onHeard();
    }
    void HearNumber(int number) { heard.push_back(number); }
};

std::string FaultOf(const std::function<void()>& call) {
    try {
        call();
    } catch (const std::exception& fault) {
        return fault.what();
    }
    return "";
}

}  // namespace

TEST(EventCenter, CallsWhoeverListensAsOftenAsAddedAndInOrder) {
    TestScene scene;
    auto& listener = scene.Create("listener").Add<Listener>();
    EventCenter::Broadcast("nobody listens");
    EventCenter::AddListener("number", &listener, &Listener::HearNumber);
    EventCenter::AddListener("number", &listener, &Listener::HearNumber);
    EventCenter::Broadcast("number", 1);
    EventCenter::RemoveListener("number", &listener, &Listener::HearNumber);
    EventCenter::Broadcast("number", 2);
    EXPECT_THAT(listener.heard, ElementsAre(1, 1, 2));

    EventCenter::RemoveListener("number", &listener, &Listener::HearNumber);
    EXPECT_EQ(FaultOf([&] { EventCenter::RemoveListener("number", &listener, &Listener::HearNumber); }),
              "移除监听错误：没有事件码number");
}

TEST(EventCenter, RefusesToMixSignaturesOnOneKey) {
    TestScene scene;
    auto& listener = scene.Create("listener").Add<Listener>();
    EventCenter::AddListener("plain", &listener, &Listener::Hear);
    EXPECT_EQ(
        FaultOf([&] { EventCenter::AddListener("plain", &listener, &Listener::HearNumber); }),
        "尝试为事件plain添加不同类型的委托，当前事件所对应的委托是CallBack，要添加的委托类型为CallBack<int>");
    EXPECT_EQ(FaultOf([] { EventCenter::Broadcast("plain", true); }),
              "广播事件错误：事件plain对应委托具有不同的类型");
    EventCenter::Broadcast("plain");
    EXPECT_THAT(listener.heard, ElementsAre(0));
    EventCenter::RemoveListener("plain", &listener, &Listener::Hear);
}

TEST(EventCenter, ARunningBroadcastReachesThoseWhoAreRemovedButNotTheDestroyed) {
    TestScene scene;
    auto& first = scene.Create("first").Add<Listener>();
    auto& removed = scene.Create("removed").Add<Listener>();
    auto& destroyed = scene.Create("destroyed").Add<Listener>();
    for (Listener* listener : {&first, &removed, &destroyed}) {
        EventCenter::AddListener("close", listener, &Listener::Hear);
    }
    first.onHeard = [&] {
        EventCenter::RemoveListener("close", &removed, &Listener::Hear);
        EventCenter::RemoveListener("close", &destroyed, &Listener::Hear);
        destroyed.GetObject().DestroyNow();
    };
    EventCenter::Broadcast("close");
    EXPECT_THAT(removed.heard, ElementsAre(0));
    EXPECT_THAT(destroyed.heard, IsEmpty());
    first.onHeard = nullptr;
    EventCenter::RemoveListener("close", &first, &Listener::Hear);
}
