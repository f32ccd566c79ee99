#include "engine/system/Input.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

/// Sends events through the system's own queue, to a window of 200 x 400.
class SystemInput : public testing::Test {
protected:
    SystemInput() {
        SDL_Init(SDL_INIT_VIDEO);
        window = SDL_CreateWindow("test", 0, 0, 200, 400, SDL_WINDOW_HIDDEN);
        SDL_PumpEvents();
        SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
        Input::Reset();
    }
    ~SystemInput() override {
        Input::Reset();
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    void Touch(Uint32 type, SDL_FingerID finger, float x, float y) const {
        SDL_Event event{};
        event.tfinger.type = type;
        event.tfinger.touchId = 7;
        event.tfinger.fingerId = finger;
        event.tfinger.x = x;
        event.tfinger.y = y;
        event.tfinger.windowID = SDL_GetWindowID(window);
        Input::PushFromSystem(event);
    }
    void Press(SDL_Keycode code, Uint16 held, SDL_Scancode place = SDL_SCANCODE_UNKNOWN,
               Uint32 type = SDL_KEYDOWN) const {
        SDL_Event event{};
        event.key.type = type;
        event.key.keysym.sym = code;
        event.key.keysym.scancode = place;
        event.key.keysym.mod = held;
        Input::PushFromSystem(event);
    }
    static void BeginFrame() {
        Input::PollSystem();
        Input::BeginFrame();
    }

    SDL_Window* window;
};

std::vector<int> FingersDown() {
    std::vector<int> ids;
    for (const Input::Pointer& pointer : Input::PointersDown())
        ids.push_back(pointer.id);
    return ids;
}

}  // namespace

TEST_F(SystemInput, NumbersFingersFromTheFirstOneOnTheScreen) {
    Touch(SDL_FINGERDOWN, 900, 0.5f, 0.25f);
    Touch(SDL_FINGERDOWN, 901, 0.0f, 1.0f);
    BeginFrame();
    ASSERT_EQ(Input::Events().size(), 2u);
    EXPECT_EQ(Input::Events()[0].position, (Vec2{100.0f, 300.0f})) << "pixels, y up";
    EXPECT_THAT(FingersDown(), testing::ElementsAre(0, 1));

    Touch(SDL_FINGERUP, 900, 0.5f, 0.25f);
    Touch(SDL_FINGERMOTION, 901, 0.5f, 0.5f);
    Touch(SDL_FINGERDOWN, 902, 0.0f, 0.0f);
    BeginFrame();
    EXPECT_EQ(Input::Events()[1].pointer, 1);
    EXPECT_EQ(Input::PointerPosition(), (Vec2{0.0f, 400.0f}));
    EXPECT_THAT(FingersDown(), testing::ElementsAre(1, 0));

    SDL_Event leaving{};
    leaving.type = SDL_APP_WILLENTERBACKGROUND;
    SDL_PushEvent(&leaving);
    BeginFrame();
    ASSERT_EQ(Input::Events().size(), 3u);
    EXPECT_EQ(Input::Events()[0].kind, InputKind::PointerCancel);
    EXPECT_EQ(Input::Events()[2].kind, InputKind::Background);
    EXPECT_THAT(FingersDown(), testing::IsEmpty());
}

TEST_F(SystemInput, KnowsKeysAndTextAndTheClipboard) {
    Press(SDLK_s, KMOD_LCTRL);
    Press(SDLK_AC_BACK, 0);
    SDL_Event typed{};
    typed.text.type = SDL_TEXTINPUT;
    SDL_strlcpy(typed.text.text, "ö", sizeof(typed.text.text));
    Input::PushFromSystem(typed);  // SDL 2 that is built on SDL 3 crashes when a program queues text
    BeginFrame();
    ASSERT_EQ(Input::Events().size(), 2u) << "nobody has asked for text";
    EXPECT_EQ(Input::Events()[0].key, Key{'s'});
    EXPECT_TRUE(Input::Events()[0].control);
    EXPECT_EQ(Input::Events()[1].key, Key::Escape) << "the phone's back button";
    EXPECT_TRUE(Input::IsKeyDown(Key{'s'}));

    Input::StartTextInput();
    Input::PushFromSystem(typed);
    BeginFrame();
    ASSERT_EQ(Input::Events().size(), 1u);
    EXPECT_EQ(Input::Events()[0].text, "ö");
    Input::StopTextInput();

    Input::SetClipboardText("player 12");
    EXPECT_EQ(Input::ClipboardText(), "player 12");
}

TEST_F(SystemInput, DigitsNeedNoShiftOnAFrenchKeyboard) {
    Press(SDLK_AMPERSAND, 0, SDL_SCANCODE_1);
    Press(0xE9, 0, SDL_SCANCODE_2);
    Press(SDLK_MINUS, 0, SDL_SCANCODE_6);
    BeginFrame();
    ASSERT_EQ(Input::Events().size(), 3u);
    EXPECT_EQ(Input::Events()[0].key, Key{'1'});
    EXPECT_EQ(Input::Events()[1].key, Key{'2'});
    EXPECT_EQ(Input::Events()[2].key, Key{'-'});
}

TEST_F(SystemInput, ShortcutsWorkOnARussianKeyboard) {
    Input::StartTextInput();
    Press(0x43C, KMOD_LCTRL, SDL_SCANCODE_V);
    SDL_Event typed{};
    typed.text.type = SDL_TEXTINPUT;
    SDL_strlcpy(typed.text.text, "м", sizeof(typed.text.text));
    Input::PushFromSystem(typed);
    Press(0x43C, 0, SDL_SCANCODE_V);
    Input::PushFromSystem(typed);
    BeginFrame();
    ASSERT_EQ(Input::Events().size(), 3u) << "a shortcut writes nothing";
    EXPECT_EQ(Input::Events()[0].key, Key{'v'});
    EXPECT_EQ(Input::Events()[2].text, "м");

    Press(SDLK_v, KMOD_LCTRL);
    Press(SDLK_v, KMOD_LCTRL, SDL_SCANCODE_V, SDL_KEYUP);
    Input::PushFromSystem(typed);
    BeginFrame();
    EXPECT_EQ(Input::Events().size(), 3u) << "an input method keeps the keys, and only its text comes";
}
