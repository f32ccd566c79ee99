#include "engine/system/Input.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <set>
#include <utility>
#include <vector>

#include "engine/base/Numbers.h"
#include "engine/system/Window.h"

namespace {

struct InputState {
    std::vector<InputEvent> queue;   // for the next frame
    std::vector<InputEvent> events;  // of this frame
    std::vector<Input::Pointer> pointers;
    std::set<Key> keys;
    Vec2 pointerPosition;

    std::vector<SDL_FingerID> fingers;  // the finger behind each pointer number, plus 1; 0 is free
    bool wantsText = false;
    bool isShortcut = false;  // the key that was pressed last, with Control
    std::string clipboard;    // used where the system has none
};

InputState& State() {
    static InputState state;
    return state;
}

// ---- From the system

struct SystemKey {
    SDL_Keycode code;
    Key key;
};
constexpr auto SystemKeys = std::to_array<SystemKey>({
    {SDLK_KP_PLUS, Key{'+'}},    {SDLK_KP_MINUS, Key{'-'}},  {SDLK_KP_ENTER, Key::Return},
    {SDLK_AC_BACK, Key::Escape}, {SDLK_LEFT, Key::Left},     {SDLK_RIGHT, Key::Right},
    {SDLK_UP, Key::Up},          {SDLK_DOWN, Key::Down},     {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End},        {SDLK_PAGEUP, Key::PageUp}, {SDLK_PAGEDOWN, Key::PageDown},
    {SDLK_INSERT, Key::Insert},  {SDLK_F1, Key::F1},         {SDLK_F2, Key::F2},
    {SDLK_F3, Key::F3},          {SDLK_F4, Key::F4},         {SDLK_F5, Key::F5},
    {SDLK_F6, Key::F6},          {SDLK_F7, Key::F7},         {SDLK_F8, Key::F8},
    {SDLK_F9, Key::F9},          {SDLK_F10, Key::F10},       {SDLK_F11, Key::F11},
    {SDLK_F12, Key::F12},
});

/// On a keyboard without Latin letters, as a Russian one, the shortcuts stay where they are on others.
Key KeyOf(const SDL_Keysym& pressed) {
    // French and Czech keyboards write digits with Shift only. A minus among them keeps its own use.
    const int digit = pressed.scancode - SDL_SCANCODE_1;
    if (digit >= 0 && digit < 9 && pressed.sym != SDLK_MINUS) return static_cast<Key>('1' + digit);
    if (pressed.sym > 0 && pressed.sym < 128)
        return static_cast<Key>(pressed.sym);  // `Key` uses the same numbers
    const int letter = pressed.scancode - SDL_SCANCODE_A;
    if (letter >= 0 && letter < 26) return static_cast<Key>('a' + letter);
    for (const SystemKey& known : SystemKeys) {
        if (known.code == pressed.sym) return known.key;
    }
    return Key::None;
}

/// The size of a window in pixels, and in the points that the mouse counts in. They differ on some screens.
struct WindowSize {
    explicit WindowSize(Uint32 windowId) {
        SDL_Window* window = SDL_GetWindowFromID(windowId);
        if (!window) return;
        int width = 0, height = 0;
        SDL_GetWindowSize(window, &width, &height);
        points = {static_cast<float>(width), static_cast<float>(height)};
        SDL_GL_GetDrawableSize(window, &width, &height);
        pixels = {static_cast<float>(width), static_cast<float>(height)};
    }
    Vec2 FromMouse(int x, int y) const {
        return FromFinger(static_cast<float>(x) / points.x, static_cast<float>(y) / points.y);
    }
    /// Converts a place from a finger: `x` and `y` go from 0 to 1, downwards.
    Vec2 FromFinger(float x, float y) const {
        return Vec2{x * pixels.x, (1.0f - y) * pixels.y} - Window::PictureCorner();
    }

    Vec2 points{1.0f, 1.0f};
    Vec2 pixels{1.0f, 1.0f};
};

/// Returns the pointer number of a finger. A new finger gets the lowest free one.
int NumberOf(SDL_FingerID finger, bool isGoing) {
    auto& fingers = State().fingers;
    auto place = std::find(fingers.begin(), fingers.end(), finger + 1);
    if (place == fingers.end()) place = std::find(fingers.begin(), fingers.end(), 0);
    if (place == fingers.end()) place = fingers.insert(fingers.end(), 0);
    *place = isGoing ? 0 : finger + 1;
    return static_cast<int>(place - fingers.begin());
}

int ButtonOf(Uint8 button) {
    if (button == SDL_BUTTON_LEFT) return 0;
    return button == SDL_BUTTON_RIGHT ? 1 : 2;
}

void PushMouse(InputKind kind, Uint32 windowId, int x, int y, int button) {
    InputEvent event{.kind = kind, .button = button};
    event.position = WindowSize(windowId).FromMouse(x, y);
    Input::Push(event);
}

void PushFinger(InputKind kind, const SDL_TouchFingerEvent& touch) {
    if (touch.touchId == SDL_MOUSE_TOUCHID) return;  // the mouse reports it itself
    InputEvent event{.kind = kind, .pointer = NumberOf(touch.fingerId, kind == InputKind::PointerUp)};
    event.position = WindowSize(touch.windowID).FromFinger(touch.x, touch.y);
    Input::Push(event);
}

void PushWheel(const SDL_MouseWheelEvent& wheel) {
    InputEvent event{.kind = InputKind::Wheel, .wheel = {wheel.preciseX, wheel.preciseY}};
    event.position = WindowSize(wheel.windowID).FromMouse(wheel.mouseX, wheel.mouseY);
    Input::Push(event);
}

void PushKey(InputKind kind, const SDL_KeyboardEvent& pressed) {
    const Uint16 held = pressed.keysym.mod;
    Input::Push({.kind = kind,
                 .key = KeyOf(pressed.keysym),
                 .isRepeated = pressed.repeat != 0,
                 .shift = (held & KMOD_SHIFT) != 0,
                 .control = (held & KMOD_CTRL) != 0,
                 .alt = (held & KMOD_ALT) != 0,
                 .otherModifier = (held & (KMOD_GUI | KMOD_CAPS)) != 0});
}

void PushDraft(const char* text) {
    if (State().wantsText) Input::Push({.kind = InputKind::Draft, .text = text});
}

// ---- What is held down

void LiftPointer(int id) {
    std::erase_if(State().pointers, [&](const Input::Pointer& pointer) { return pointer.id == id; });
}

void Remember(const InputEvent& event) {
    InputState& state = State();
    switch (event.kind) {
        case InputKind::PointerDown:
            state.pointerPosition = event.position;
            if (event.button != 0) return;
            LiftPointer(event.pointer);
            state.pointers.push_back({event.pointer, event.position});
            return;
        case InputKind::PointerMove:
            state.pointerPosition = event.position;
            for (Input::Pointer& pointer : state.pointers) {
                if (pointer.id == event.pointer) pointer.position = event.position;
            }
            return;
        case InputKind::PointerUp:
        case InputKind::PointerCancel:
            if (event.button == 0) LiftPointer(event.pointer);
            return;
        case InputKind::KeyDown:
            state.keys.insert(event.key);
            return;
        case InputKind::KeyUp:
            state.keys.erase(event.key);
            return;
        case InputKind::Wheel:
        case InputKind::Text:
        case InputKind::Draft:
        case InputKind::Background:
        case InputKind::Foreground:
        case InputKind::Quit:
            return;
    }
}

/// Cancels everything that is held down. Players who leave the program lift their fingers elsewhere, and the
/// system doesn't report it.
void LetGoOfEverything() {
    InputState& state = State();
    for (const Input::Pointer& pointer : state.pointers) {
        state.events.push_back(
            {.kind = InputKind::PointerCancel, .pointer = pointer.id, .position = pointer.position});
    }
    state.pointers.clear();
    state.keys.clear();
    state.fingers.clear();
}

}  // namespace

void Input::Push(InputEvent event) {
    State().queue.push_back(std::move(event));
}

void Input::PollSystem() {
    SDL_Event event;
    while (SDL_PollEvent(&event))
        PushFromSystem(event);
}

void Input::PushFromSystem(const SDL_Event& event) {
    switch (event.type) {
        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID) return;  // the finger reports it itself
            return PushMouse(InputKind::PointerMove, event.motion.windowID, event.motion.x, event.motion.y,
                             0);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            if (event.button.which == SDL_TOUCH_MOUSEID) return;
            const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
            return PushMouse(isDown ? InputKind::PointerDown : InputKind::PointerUp, event.button.windowID,
                             event.button.x, event.button.y, ButtonOf(event.button.button));
        }
        case SDL_MOUSEWHEEL:
            return PushWheel(event.wheel);
        case SDL_FINGERDOWN:
            return PushFinger(InputKind::PointerDown, event.tfinger);
        case SDL_FINGERMOTION:
            return PushFinger(InputKind::PointerMove, event.tfinger);
        case SDL_FINGERUP:
            return PushFinger(InputKind::PointerUp, event.tfinger);
        case SDL_KEYDOWN:
            State().isShortcut =
                (event.key.keysym.mod & KMOD_CTRL) != 0 && KeyOf(event.key.keysym) != Key::None;
            return PushKey(InputKind::KeyDown, event.key);
        case SDL_KEYUP:
            State().isShortcut = false;  // of an input method only text comes, no keys
            return PushKey(InputKind::KeyUp, event.key);
        case SDL_TEXTINPUT:
            // With Control, only keys without a Latin letter still write theirs.
            if (std::exchange(State().isShortcut, false) || !State().wantsText) return;
            return Input::Push({.kind = InputKind::Text, .text = event.text.text});
        case SDL_TEXTEDITING:
            return PushDraft(event.edit.text);
        case SDL_TEXTEDITING_EXT:
            PushDraft(event.editExt.text);
            return SDL_free(event.editExt.text);
        case SDL_APP_WILLENTERBACKGROUND:
            return Input::Push({.kind = InputKind::Background});
        case SDL_APP_DIDENTERFOREGROUND:
            return Input::Push({.kind = InputKind::Foreground});
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) Input::Push({.kind = InputKind::Background});
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) Input::Push({.kind = InputKind::Foreground});
            return;
        case SDL_QUIT:
            return Input::Push({.kind = InputKind::Quit});
    }
}

void Input::BeginFrame() {
    InputState& state = State();
    state.events.clear();
    for (InputEvent& event : state.queue) {
        if (event.kind == InputKind::Background) LetGoOfEverything();
        Remember(event);
        state.events.push_back(std::move(event));
    }
    state.queue.clear();
}

std::span<InputEvent> Input::Events() {
    return State().events;
}
std::span<const Input::Pointer> Input::PointersDown() {
    return State().pointers;
}
Vec2 Input::PointerPosition() {
    return State().pointerPosition;
}
bool Input::IsKeyDown(Key key) {
    return State().keys.contains(key);
}

void Input::StartTextInput() {
    State().wantsText = true;
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // or long drafts would come in pieces
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StartTextInput();
}

void Input::StopTextInput() {
    State().wantsText = false;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
}

void Input::ShowDraftAt(Vec2 place) {
    SDL_Window* const window = SDL_GL_GetCurrentWindow();
    if (!window) return;
    const WindowSize size(SDL_GetWindowID(window));
    const Vec2 pixel = place + Window::PictureCorner();
    const float pointsAPixel = size.points.x / size.pixels.x;
    const SDL_Rect corner{Truncate(pixel.x * pointsAPixel),
                          Truncate((size.pixels.y - pixel.y) * pointsAPixel), 1, 1};
    SDL_SetTextInputRect(&corner);
}

std::string Input::ClipboardText() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return State().clipboard;
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void Input::SetClipboardText(const std::string& text) {
    State().clipboard = text;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

void Input::Reset() {
    State() = {};
}
