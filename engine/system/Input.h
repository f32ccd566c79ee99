#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"

union SDL_Event;

/// Letters and digits are their lower case character: Key{'a'}.
enum class Key : std::int32_t {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27,
    Space = 32,
    Delete = 127,
    Left = 256,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Insert,
    F1,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12
};
ENUM_NAMES(Key, Backspace, Tab, Return, Escape, Space, Delete, Left, Right, Up, Down, Home, End, PageUp,
           PageDown, Insert, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12);

enum class InputKind {
    PointerDown,
    PointerMove,
    PointerUp,
    PointerCancel,  // the system took over the finger: no click may follow
    Wheel,
    KeyDown,
    KeyUp,
    Text,
    Draft,  // what the player is still composing, as Japanese and Chinese are written; empty when it is over
    Background,
    Foreground,  // the player left the program, and came back
    Quit
};

struct InputEvent {
    InputKind kind = InputKind::PointerMove;
    /// The finger's number: 0 is the first one on the screen, or the mouse.
    int pointer = 0;
    /// The mouse button: 0 is the left one (and every finger), 1 the right one, 2 the middle one.
    int button = 0;
    /// Where it happened, also for the wheel: in pixels of the picture from its lower left corner, y up.
    Vec2 position{};
    /// The steps of the mouse wheel: up and right are positive.
    Vec2 wheel{};
    Key key = Key::None;
    bool isRepeated = false;  // the key is held down
    bool shift = false;
    bool control = false;
    bool alt = false;
    bool otherModifier = false;  // the system's own key, or caps lock
    std::string text{};          // what was typed, in UTF-8

    /// Set by the first one that acts on the event; the others then ignore it. The interface gets events
    /// first, then the map.
    bool isTaken = false;
};

/// What the player does. Events of the system, of tests and of the scripted player go into one queue. When a
/// frame begins, they become the events of that frame.
namespace Input {

/// Adds an event as if it came from the system. It belongs to the next frame.
void Push(InputEvent event);
/// Takes over what the system reports. The main loop calls this before `BeginFrame`, but not when the program
/// runs without a window.
void PollSystem();
/// Adds what the system reports, translated.
void PushFromSystem(const SDL_Event& event);
void BeginFrame();

/// Returns the events of this frame, in the order in which they came.
std::span<InputEvent> Events();

/// The fingers on the screen now, in the order in which they were put down. The mouse is among them only
/// while a button is held.
struct Pointer {
    int id = 0;
    Vec2 position;
};
std::span<const Pointer> PointersDown();
/// Returns the place of the mouse, or the last one of a finger.
Vec2 PointerPosition();
bool IsKeyDown(Key key);

/// Open and close the keyboard of a phone. `Text` and `Draft` events come only in between.
void StartTextInput();
void StopTextInput();
/// The system offers other ways to write the draft below this place (in pixels, as that of an event).
void ShowDraftAt(Vec2 place);

std::string ClipboardText();
void SetClipboardText(const std::string& text);

/// Forgets all events and everything that is held down, as at the end of a test.
void Reset();

}  // namespace Input
