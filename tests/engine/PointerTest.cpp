#include "engine/ui/PointerEvents.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/FrameLoop.h"
#include "engine/draw/Camera.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Newcomers.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "tests/TestScene.h"

namespace {

/// A page and a finger. Places are in page units from the middle of the screen.
class TouchedPage : public TestScene {
public:
    Object& page = Create("page");

    TouchedPage() { page.Add<Canvas>(); }

    template <class T>
    T& AddWidget(Object& parent, Vec2 position, Vec2 size) {
        Object& object = parent.AddChild("widget");
        object.Add<Image>();
        object.Rect()->SetSize(size);
        object.Rect()->SetAnchoredPosition(position);
        return object.Add<T>();
    }

    bool Send(InputKind kind, Vec2 place, int finger = 0) {
        InputEvent event;
        event.kind = kind;
        event.pointer = finger;
        event.position = (place + Vec2{540.0f, 1170.0f});
        return DispatchPointer(event);
    }
    bool Tap(Vec2 place) {
        const bool isTaken = Send(InputKind::PointerDown, place);
        Send(InputKind::PointerUp, place);
        RunSeconds(0.4f);  // so that the next tap is no double tap
        return isTaken;
    }
};

}  // namespace

TEST(Pointer, OnlyTheFrontMostButtonIsClicked) {
    TouchedPage scene;
    std::string told;
    auto& back = scene.AddWidget<Button>(scene.page, {}, {300.0f, 300.0f});
    auto& front = scene.AddWidget<Button>(scene.page, {100.0f, 0.0f}, {100.0f, 100.0f});
    back.onClick.Listen(back, [&] { told += "back "; });
    front.onClick.Listen(front, [&] { told += "front "; });
    EXPECT_TRUE(scene.Tap({-100.0f, 0.0f}));
    EXPECT_TRUE(scene.Tap({100.0f, 0.0f}));
    front.SetInteractable(false);
    EXPECT_TRUE(scene.Tap({100.0f, 0.0f}));  // disabled, but still in the way
    front.GetObject().Find<Image>()->takesTouch = false;
    scene.Tap({100.0f, 0.0f});
    EXPECT_FALSE(scene.Tap({400.0f, 0.0f}));  // there is no button, so the map gets this tap
    EXPECT_EQ(told, "back front back ");
}

TEST(Pointer, AFullPageTakesTouchesAtTheVeryEdgeOfTheScreen) {
    TouchedPage scene;
    scene.Create("camera").Add<Camera>().GetObject().SetPosition({7.3f, 11.9f});
    Object& cover = scene.AddWidget<Button>(scene.page, {}, {}).GetObject();
    cover.Rect()->Fill();
    scene.RunFrames(1);
    const Vec2 size = ScreenSize();
    for (const Vec2 corner : {Vec2{}, Vec2{size.x, 0.0f}, Vec2{0.0f, size.y}, size})
        EXPECT_EQ(FindElementAt(corner), &cover) << corner.x << ", " << corner.y;
}

TEST(Pointer, AClickBesideThePictureOnlyClosesAPage) {
    TouchedPage scene;
    std::string told;
    const Vec2 besides{-700.0f, 0.0f}, onTab{-440.0f, 0.0f};
    EXPECT_TRUE(scene.Tap(besides));  // the map isn't there either
    auto& tab = scene.AddWidget<Button>(scene.page, onTab, {200.0f, 200.0f});
    tab.onClick.Listen(tab, [&] { told += "tab "; });
    for (const auto& [from, to] : {std::pair{besides, besides}, {besides, onTab}, {onTab, besides}}) {
        scene.Send(InputKind::PointerDown, from);
        scene.Send(InputKind::PointerUp, to);
        scene.RunSeconds(0.4f);
    }
    auto& ground = scene.AddWidget<Button>(scene.page, {}, {});
    ground.GetObject().Rect()->Fill();
    ground.onClick.Listen(ground, [&] { told += "ground "; });
    scene.Tap(besides);
    EXPECT_EQ(told, "ground ");
}

TEST(Pointer, CanvasesAndMasksDecideWhatLiesUnderIt) {
    TouchedPage scene;
    std::string told;
    auto& below = scene.AddWidget<Button>(scene.page, {}, {300.0f, 300.0f});
    below.onClick.Listen(below, [&] { told += "below "; });
    Object& top = scene.Create("top");
    top.Add<Canvas>().sortingOrder = 10100;
    Object& window = top.AddChild("window");
    window.Add<RectTransform>().SetSize({100.0f, 100.0f});
    window.Add<Mask>();
    auto& above = scene.AddWidget<Button>(window, {}, {300.0f, 300.0f});
    above.onClick.Listen(above, [&] { told += "above "; });
    scene.Tap({20.0f, 0.0f});
    scene.Tap({100.0f, 0.0f});  // the mask cuts the upper button off here
    top.Find<Canvas>()->takesTouch = false;
    scene.Tap({20.0f, 0.0f});
    EXPECT_EQ(told, "above below below ");
}

TEST(Pointer, ALeftOrDraggedButtonIsNotClicked) {
    TouchedPage scene;
    int clicks = 0;
    RectTransform& view = scene.AddWidget<ScrollView>(scene.page, {}, {400.0f, 400.0f}).GetObject().Rect()[0];
    Object& content = view.GetObject().AddChild("content");
    content.Add<RectTransform>().SetSize({400.0f, 2000.0f});
    view.GetObject().Find<ScrollView>()->content = *content.Rect();
    auto& inList = scene.AddWidget<Button>(content, {}, {400.0f, 400.0f});
    auto& alone = scene.AddWidget<Button>(scene.page, {0.0f, 500.0f}, {100.0f, 100.0f});
    inList.onClick.Listen(inList, [&] { ++clicks; });
    alone.onClick.Listen(alone, [&] { ++clicks; });

    scene.Send(InputKind::PointerDown, {0.0f, 500.0f});
    scene.Send(InputKind::PointerMove, {0.0f, 900.0f});
    scene.Send(InputKind::PointerUp, {0.0f, 900.0f});
    const float before = content.LocalPosition().y;
    scene.Send(InputKind::PointerDown, {0.0f, 0.0f});
    scene.Send(InputKind::PointerMove, {0.0f, 50.0f});
    scene.Send(InputKind::PointerMove, {0.0f, 100.0f});
    EXPECT_TRUE(IsPointerTaken(0));
    scene.Send(InputKind::PointerUp, {0.0f, 100.0f});
    EXPECT_EQ(content.LocalPosition().y, before + 50.0f);  // counted from where the drag was noticed
    EXPECT_EQ(clicks, 0);
    scene.RunFrames(1);
    EXPECT_FALSE(IsPointerTaken(0));
}

TEST(Pointer, ADoubleTapDoesNotReachWhatItsFirstTapHasUncovered) {
    TouchedPage scene;
    int presses = 0;
    auto& below = scene.AddWidget<Button>(scene.page, {}, {100.0f, 100.0f});
    auto& above = scene.AddWidget<Button>(scene.page, {}, {100.0f, 100.0f});
    below.onClick.Listen(below, [&] { ++presses; });
    above.onClick.Listen(above, [&] { above.GetObject().SetActive(++presses < 2); });
    for (int tap = 0; tap < 4; ++tap) {
        scene.Send(InputKind::PointerDown, {});
        EXPECT_TRUE(IsPointerTaken(0));
        scene.Send(InputKind::PointerUp, {});
        scene.RunFrames(4);
    }
    EXPECT_EQ(presses, 2) << "the same button may be pressed as quickly as one likes";
    scene.Tap({});
    EXPECT_EQ(presses, 2);
    scene.Tap({});
    EXPECT_EQ(presses, 3);

    above.GetObject().SetActive(true);
    for (int tap = 0; tap < 2; ++tap) {
        scene.Send(InputKind::PointerDown, {});
        scene.Send(InputKind::PointerUp, {});
        for (int frame = 0; frame < 2; ++frame)
            RunFrameOf(scene, 0.25);
    }
    EXPECT_EQ(presses, 4) << "nor on a device that needs long to draw what was uncovered";
}

TEST(Pointer, TwoFingersOnOneButtonClickItOnce) {
    TouchedPage scene;
    int clicks = 0;
    auto& button = scene.AddWidget<Button>(scene.page, {}, {300.0f, 300.0f});
    button.onClick.Listen(button, [&] { ++clicks; });
    for (const InputKind kind : {InputKind::PointerDown, InputKind::PointerUp}) {
        EXPECT_TRUE(scene.Send(kind, {-100.0f, 0.0f}, 0));
        EXPECT_TRUE(scene.Send(kind, {100.0f, 0.0f}, 1));
    }
    EXPECT_EQ(clicks, 1);
}

TEST(Pointer, WhatAppearsByItselfTakesNoTapForHalfASecond) {
    TouchedPage scene;
    int clicks = 0;
    scene.Send(InputKind::PointerDown, {});
    auto& button = scene.AddWidget<Button>(scene.page, {}, {300.0f, 300.0f});
    button.onClick.Listen(button, [&] { ++clicks; });
    GuardNewcomer(button.GetObject());
    EXPECT_TRUE(scene.Send(InputKind::PointerUp, {})) << "the map's tap would land behind the button";
    scene.RunFrames(1);
    EXPECT_TRUE(scene.Tap({})) << "nor does the map get what the button refuses";
    EXPECT_EQ(clicks, 0);
    scene.RunSeconds(0.1f);
    scene.Tap({});
    EXPECT_EQ(clicks, 1);

    GuardNewcomer(button.GetObject());
    for (int tap = 0; tap < 5; ++tap) {
        scene.Send(InputKind::PointerDown, {});
        scene.Send(InputKind::PointerUp, {});
        scene.RunSeconds(0.25f);
    }
    EXPECT_EQ(clicks, 1) << "a finger that never paused hasn't seen the button";
    scene.RunSeconds(0.15f);
    scene.Tap({});
    EXPECT_EQ(clicks, 2);
}

TEST(ScrollView, FollowsOneFingerAtATime) {
    TouchedPage scene;
    auto& view = scene.AddWidget<ScrollView>(scene.page, {}, {400.0f, 400.0f});
    Object& content = view.GetObject().AddChild("content");
    content.Add<RectTransform>().SetSize({400.0f, 2000.0f});
    view.content = *content.Rect();
    const auto drag = [&](int finger, float from, float to) {
        scene.Send(InputKind::PointerDown, {0.0f, from}, finger);
        scene.Send(InputKind::PointerMove, {0.0f, from + 20.0f}, finger);  // the drag is noticed here
        scene.Send(InputKind::PointerMove, {0.0f, to}, finger);
    };
    drag(0, -100.0f, 20.0f);
    EXPECT_EQ(content.LocalPosition().y, 100.0f);
    drag(1, 100.0f, 190.0f);
    scene.Send(InputKind::PointerMove, {0.0f, 30.0f}, 0);
    EXPECT_EQ(content.LocalPosition().y, 110.0f);
    scene.Send(InputKind::PointerUp, {0.0f, 30.0f}, 0);
    scene.Send(InputKind::PointerMove, {0.0f, 180.0f}, 1);
    scene.Send(InputKind::PointerMove, {0.0f, 195.0f}, 1);
    EXPECT_EQ(content.LocalPosition().y, 125.0f) << "the other finger goes on from where it is";
}

TEST(Pointer, AListenerMayDestroyTheButton) {
    TouchedPage scene;
    auto& button = scene.AddWidget<Button>(scene.page, {}, {100.0f, 100.0f});
    int clicks = 0;
    button.onClick.Listen(button, [&] {
        ++clicks;
        button.GetObject().DestroyNow();
    });
    button.onClick.Listen(button, [&] { ++clicks; });
    scene.Tap({});
    scene.Tap({});
    EXPECT_EQ(clicks, 1);
}

TEST(Widgets, AnswerToTouches) {
    TouchedPage scene;
    auto& slider = scene.AddWidget<Slider>(scene.page, {0.0f, 300.0f}, {200.0f, 40.0f});
    Object& knob = slider.GetObject().AddChild("knob");
    slider.handle = knob.Add<RectTransform>();
    slider.max = 10.0f;
    slider.isWhole = true;
    scene.Tap({42.0f, 300.0f});
    EXPECT_EQ(slider.Value(), 7.0f);

    scene.page.Add<ToggleGroup>();
    auto& first = scene.AddWidget<Toggle>(scene.page, {0.0f, 200.0f}, {50.0f, 50.0f});
    auto& second = scene.AddWidget<Toggle>(scene.page, {100.0f, 200.0f}, {50.0f, 50.0f});
    scene.Tap({0.0f, 200.0f});
    scene.Tap({100.0f, 200.0f});
    scene.Tap({100.0f, 200.0f});
    EXPECT_FALSE(first.IsOn());
    EXPECT_TRUE(second.IsOn());

    auto& dropdown = scene.AddWidget<Dropdown>(scene.page, {0.0f, 0.0f}, {100.0f, 50.0f});
    Object& list = dropdown.GetObject().AddChild("list");
    list.Add<RectTransform>();
    scene.AddWidget<Button>(list, {0.0f, -100.0f}, {100.0f, 50.0f});
    dropdown.list = list;
    list.SetActive(false);
    dropdown.SetOptions({"one", "two"});
    scene.AddWidget<Button>(scene.page, {0.0f, -100.0f}, {100.0f, 50.0f});  // the open list covers it
    scene.Tap({});
    EXPECT_TRUE(dropdown.IsOpen());
    scene.Tap({0.0f, -100.0f});
    EXPECT_EQ(dropdown.Value(), 1);
    EXPECT_FALSE(dropdown.IsOpen());
    scene.Tap({});
    scene.Tap({300.0f, -500.0f});
    EXPECT_FALSE(dropdown.IsOpen());
}

TEST(TextField, TakesWhatItsKindAllows) {
    TouchedPage scene;
    auto& field = scene.AddWidget<TextField>(scene.page, {}, {100.0f, 50.0f});
    std::string ended;
    field.onEndEdit.Listen(field, [&](const std::string& text) { ended = text; });
    field.mostLetters = 5;
    scene.Tap({});
    ASSERT_TRUE(field.IsFocused());
    InputEvent typed;
    typed.kind = InputKind::Text;
    typed.text = "阿é<b>x";
    Input::Push(typed);
    scene.RunFrames(1);
    EXPECT_EQ(field.GetText(), "阿é<b>");
    for (int i = 0; i < 4; ++i)
        field.EraseLetter();
    EXPECT_EQ(field.GetText(), "阿");
    scene.Tap({0.0f, 300.0f});  // a tap beside the list
    EXPECT_FALSE(field.IsFocused());
    EXPECT_EQ(ended, "阿");

    field.mostLetters = 0;
    field.SetText("");
    field.kind = TextFieldKind::Number;
    field.Write("-1a2.5.5-");
    EXPECT_EQ(field.GetText(), "-12.55");

    scene.Tap({});
    const auto press = [&](Key key) {
        Input::Push({.kind = InputKind::KeyDown, .key = key, .control = key == Key{'a'}});
        scene.RunFrames(1);
    };
    press(Key{'a'});
    field.Write("x");
    EXPECT_EQ(field.GetText(), "-12.55");
    press(Key{'a'});
    field.Write("7");
    EXPECT_EQ(field.GetText(), "7");
    press(Key{'a'});
    press(Key::Home);
    field.Write("-");
    EXPECT_EQ(field.GetText(), "-7");
    press(Key{'a'});
    press(Key::Backspace);
    EXPECT_EQ(field.GetText(), "");
}

TEST(TextField, ShowsWhatIsStillBeingComposed) {
    TouchedPage scene;
    auto& field = scene.AddWidget<TextField>(scene.page, {}, {100.0f, 50.0f});
    field.label = scene.AddWidget<Text>(field.GetObject(), {}, {100.0f, 50.0f});
    field.SetText("ab");
    field.Focus();
    const auto send = [&](InputKind kind, const std::string& text) {
        Input::Push({.kind = kind, .text = text});
        scene.RunFrames(1);
    };
    Input::Push({.kind = InputKind::KeyDown, .key = Key::Left});
    send(InputKind::Draft, "にほn");
    EXPECT_EQ(field.label->GetText(), "aにほnb");
    EXPECT_EQ(field.GetText(), "ab");
    Input::Push({.kind = InputKind::KeyDown, .key = Key::Backspace});  // is for the draft
    send(InputKind::Text, "日本");
    EXPECT_EQ(field.label->GetText(), "a日本b");
    EXPECT_EQ(field.GetText(), "a日本b");

    Input::Push({.kind = InputKind::KeyDown, .key = Key{'a'}, .control = true});
    send(InputKind::Draft, "ご");
    EXPECT_EQ(field.label->GetText(), "ご") << "it takes the place of what was chosen";
    scene.Tap({0.0f, 300.0f});
    EXPECT_EQ(field.GetText(), "ご") << "a tap elsewhere, as on OK, loses nothing";

    field.Focus();
    Input::Push({.kind = InputKind::KeyDown, .key = Key::Home});
    send(InputKind::Draft, "x");
    scene.Tap({20.0f, 0.0f});  // between two bytes of the kana, if the draft weren't counted
    field.Write("!");
    EXPECT_EQ(field.GetText(), "xご!");
}

TEST(Pointer, AReleaseStaysTakenForItsWholeFrameAndTheNextFrameComesAfterIt) {
    TouchedPage scene;
    struct Watcher final : Component {
        std::string told;
        void OnFrame() override { told += IsPointerTaken(0) ? "taken " : "free "; }
        Routine Click() {
            told += "click ";
            co_await NextFrame();
            told += "next ";
        }
    };
    auto& button = scene.AddWidget<Button>(scene.page, {}, {100.0f, 100.0f});
    auto& watcher = scene.page.Add<Watcher>();
    button.onClick.Listen(button, [&] { watcher.Click(); });
    for (const InputKind kind : {InputKind::PointerDown, InputKind::PointerUp}) {
        InputEvent event;
        event.kind = kind;
        event.position = {540.0f, 1170.0f};
        Input::Push(event);
        scene.RunFrames(1);
    }
    scene.RunFrames(1);
    EXPECT_EQ(watcher.told, "taken click taken free next ");
}
