#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <memory>
#include <random>
#include <utility>

#include "app/Gallery.h"
#include "app/Options.h"
#include "app/ScriptPlayer.h"
#include "core/boot/SceneRegistry.h"
#include "core/remote/ServiceAddresses.h"
#include "core/time/DeviceClock.h"
#include "data/save/PlayerData.h"
#include "engine/FrameLoop.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Registration.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/sound/SoundSource.h"
#include "engine/system/Input.h"
#include "engine/system/Languages.h"
#include "engine/system/Memory.h"
#include "engine/system/Preferences.h"
#include "engine/system/Window.h"
#include "services/analytics/CloudLog.h"
#include "services/facade/SDKManager.h"
#include "services/platform/Platform.h"
#include "tools/editors/ToolScene.h"

namespace {

constexpr std::pair PhoneWindow{1080, 2340}, WideWindow{1600, 900};
constexpr double FixedFrameSeconds = 1.0 / 60.0;
/// With `--fast` only one frame in so many is drawn.
constexpr int FastFramesAPicture = 15;

/// Where the player's folder would lie if it could be made; the start says that the save is out of reach, and
/// tries again. It must never land wherever the game was started from.
std::string FolderOutOfReach() {
    if (const char* const data = std::getenv("XDG_DATA_HOME")) return data;
    if (const char* const home = std::getenv("HOME")) return std::string(home) + "/.local/share";
    return "/dev/null";  // nobody has a home, and this can hold no files
}

std::string SaveFolder(const Options& options) {
    if (!options.save.empty()) return options.save + "/";
    const std::unique_ptr<char, void (*)(void*)> own(SDL_GetPrefPath("", "PegsAndPortals"), SDL_free);
    return own ? own.get() : FolderOutOfReach() + "/PegsAndPortals/";
}

void SaveGame() {
    if (PlayerData* const player = PlayerData::FindInstance()) player->SaveBeforeLeaving();
}

bool HasPlayerQuit() {
    return std::ranges::any_of(Input::Events(),
                               [](const InputEvent& event) { return event.kind == InputKind::Quit; });
}

/// Lets a terminal that is closed end the game that was started there as its own window would. Whoever has
/// told the game to outlive the terminal is obeyed.
void CloseWithTerminal() {
    const auto close = [](int) { std::raise(SIGTERM); };  // which SDL makes the window's event
    if (std::signal(SIGHUP, close) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

/// Measures the real time between frames. When the game runs as fast as it can, every frame counts the same.
class FrameClock {
public:
    explicit FrameClock(bool isFixed) : isFixed(isFixed) {}

    double NextFrame() {
        using Clock = std::chrono::steady_clock;
        const Clock::time_point now = Clock::now();
        const double passed = std::chrono::duration<double>(now - std::exchange(last, now)).count();
        return isFixed ? FixedFrameSeconds : passed;
    }

private:
    bool isFixed;
    std::chrono::steady_clock::time_point last = std::chrono::steady_clock::now();
};

/// Writes a picture of the screen. Without a window it does nothing and returns true, so that the same script
/// runs with and without one.
bool Shoot(const std::string& file) {
    return !Window::IsOpen() || SavePicture(TakePicture(), file);
}

/// While nobody can see the window, the game stands still.
void ShowPicture(Window& window) {
    do {
        DrawEverything();
        window.Present();
        window.WaitWhileMinimized();
    } while (window.IsHidden());
}

/// Runs the game until the player quits, the script ends, or the number of frames is reached. Returns the
/// program's exit code.
int Play(const Options& options, Scene& scene, Window* window) {
    const bool isFixed = options.isFast || !window;
    FrameClock clock(isFixed);
    if (isFixed) Preferences::HoldFramesForDisk();
    std::optional<ScriptPlayer> script;
    if (!options.script.empty()) script.emplace(options.script, Shoot);
    for (int frame = 0; options.frames == 0 || frame < options.frames; ++frame) {
        if (window) Input::PollSystem();
        const double seconds = clock.NextFrame();
        if (options.clock != 0.0) DeviceClock::Turn(seconds * 1000.0);
        RunFrameOf(scene, seconds);
        if (script) script->OnFrameDone();
        if (script && script->IsOver()) return script->ExitCode();
        if (HasPlayerQuit()) break;
        if (!window || (options.isFast && frame % FastFramesAPicture != 0)) continue;
        ShowPicture(*window);
    }
    return 0;
}

void ChooseLanguage(const std::string& code) {
    Languages::Load();
    if (!code.empty() && !Languages::KeepCurrent(code)) LogWarning("there is no language " + code);
}

}  // namespace

int main(int count, char** words) {
    std::optional<Options> options = Options::Read(count, words);
    if (!options) return 2;
    if (options->wantsHelp) {
        Options::Explain();
        return 0;
    }
    if (!options->hasLog) SetLogLevel(LogLevel::Warning);
    const bool isSizeGiven = options->width > 0;
    if (!isSizeGiven)
        std::tie(options->width, options->height) =
            ToolScene::IsWide(options->scene) ? WideWindow : PhoneWindow;
    UseLargeMemoryPages();
    RegisterTypes();
    AddScene(Gallery::Address, &Gallery::Build);

    std::unique_ptr<Window> window;
    if (!options->isHeadless) {
        window = Window::Open("Pegs & Portals", options->width, options->height, !isSizeGiven);
        if (!window) return 1;
        if (window->IsDrawnByProcessor()) FetchHeapForGraphics();
        if (options->isFast) window->RunFree();
        CloseWithTerminal();
        OpenSound();
    } else {
        SetScreenSize({static_cast<float>(options->width), static_cast<float>(options->height)});
    }
    Preferences::Open(SaveFolder(*options) + "save.sqlite");
    Platform::folder = SaveFolder(*options);
    if (options->hasLog) ErrorReporter::Init(ServiceAddresses::Game().errorLog);

    ChooseLanguage(options->language);
    if (options->clock != 0.0) DeviceClock::Stop(options->clock * 1000.0);
    GameRandom().Seed(options->seed ? options->seed : std::random_device{}());

    int exitCode = 1;
    {
        Scene scene;
        // The scene "Start" does this itself.
        if (options->scene != Options().scene) SDKManager::Instance().initSDK();
        if (OpenScene(options->scene)) exitCode = Play(*options, scene, window.get());
        SaveGame();
    }
    Preferences::Close();
    CloseSound();
    return exitCode;
}
