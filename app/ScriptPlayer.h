#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/RandomFingers.h"
#include "engine/base/Math.h"
#include "engine/time/Tasks.h"

class Object;

/// Plays the game from a text with one command on each line, using real touches. It is for tests, and for
/// people who want to see what they have changed. docs/scripts.md explains the commands. The first line that
/// fails ends the script.
class ScriptPlayer {
public:
    /// `shoot` writes a picture of the screen to a file and returns false when that fails.
    ScriptPlayer(const std::string& file, std::function<bool(const std::string&)> shoot);

    /// Takes the picture that a command has asked for. Call this after every frame.
    void OnFrameDone();

    bool IsOver() const { return play.IsDone(); }
    /// Is 0 when every line succeeded.
    int ExitCode() const { return exitCode; }

private:
    struct Line {
        int number = 0;
        std::string text;
    };
    using Words = std::vector<std::string_view>;
    struct Command {
        std::string_view name;
        Task<> (ScriptPlayer::*run)(Words words, std::string_view rest);
    };
    static const Command Commands[];

    static std::vector<Line> ReadLines(const std::string& file);
    Task<> Play(std::vector<Line> lines);
    Task<> Run(std::string_view line);
    RandomFingers& Fingers();
    Task<> WaitUntil(std::function<bool()> condition, std::string what);
    Task<> WanderUntil(std::string page);
    Task<> DismissNotice();
    Task<> WaitUntilFree(std::string path);
    Task<> WaitForGuard(std::string path);
    Task<> BuildAnything();
    Task<> BuildOnCell(Words choices, Words cell);

    Task<> Wait(Words words, std::string_view rest);
    Task<> Tap(Words words, std::string_view rest);
    Task<> Dismiss(Words words, std::string_view rest);
    Task<> Build(Words words, std::string_view rest);
    Task<> Hold(Words words, std::string_view rest);
    Task<> Scroll(Words words, std::string_view rest);
    Task<> Open(Words words, std::string_view rest);
    Task<> Pass(Words words, std::string_view rest);
    Task<> Wander(Words words, std::string_view rest);
    Task<> Poke(Words words, std::string_view rest);
    Task<> Give(Words words, std::string_view rest);
    Task<> Follow(Words words, std::string_view rest);
    Task<> Drag(Words words, std::string_view rest);
    Task<> Carry(Words words, std::string_view rest);
    Task<> Drop(Words words, std::string_view rest);
    Task<> Type(Words words, std::string_view rest);
    Task<> PressKey(Words words, std::string_view rest);
    Task<> Shot(Words words, std::string_view rest);
    Task<> Print(Words words, std::string_view rest);
    Task<> Expect(Words words, std::string_view rest);
    Task<> Set(Words words, std::string_view rest);

    std::function<bool(const std::string&)> shoot;
    std::optional<RandomFingers> fingers;  // kept, because they remember what they have touched
    std::vector<std::string> noticeButtons;
    Vec2 carriedTo;
    std::string picture;  // the file of a picture that is still to be taken
    bool wasShot = false;
    int exitCode = 0;
    Task<> play;
};
