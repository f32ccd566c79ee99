#include "engine/system/Window.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <string_view>
#include <thread>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/TexturePages.h"
#include "engine/system/Input.h"
#include "engine/system/PictureBeat.h"

struct Window::Handles {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    GLsync lastPicture = nullptr;
    GLsync kept[2] = {};  // of the last two pictures, see WaitForLastPicture
    PictureBeat beat;
    int refreshRate = -1;  // of the display, as SDL tells it
    int longSwaps = 0;     // in a row, while the window isn't seen
    bool isOnWayland = false;
    bool isFree = false;
    bool isUpright = true;

    ~Handles() {
        if (context) SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
};

namespace {

bool isOpen = false;
Vec2 pictureCorner;

/// On Wayland the window is taken for minimised after so many.
constexpr int HiddenAfterLongSwaps = 3;

/// Leaves room for the desktop's bars. On a small laptop an upright window stays as wide as a small phone, or
/// its letters would be tiny.
void FitScreen(int& width, int& height) {
    SDL_Rect screen{};
    if (SDL_GetDisplayUsableBounds(0, &screen) != 0 || (screen.w >= width && screen.h >= height)) return;
    constexpr int Smallest = 320, SmallPhone = 360;
    const bool isUpright = height > width;
    const float share = 0.9f * std::min(static_cast<float>(screen.w) / static_cast<float>(width),
                                        static_cast<float>(screen.h) / static_cast<float>(height));
    const float shrunk = std::max(share, Smallest / static_cast<float>(height));
    width = Truncate(static_cast<float>(width) * shrunk);
    height = Truncate(static_cast<float>(height) * shrunk);
    if (isUpright) width = std::max(width, std::min(SmallPhone, height * 9 / 16));
}

/// Returns whether there is a display to show the game on. Without one, SDL would draw unseen, which it may
/// do only when its driver was chosen on purpose.
bool HasDisplay() {
    // Otherwise some desktops switch off the effects of all other windows while the game is open.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (SDL_getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy")) return true;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return false;
}

/// Opens the display again, where the processor draws from now on. An X server that nobody else uses begins
/// anew in between, and refuses everybody meanwhile.
bool LetProcessorDraw() {
    constexpr int Tries = 50;
    constexpr Uint32 Milliseconds = 100;
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");  // needs no help from the X server
    SDL_setenv("LIBGL_ALWAYS_SOFTWARE", "1", 1);
    for (int i = 0; i < Tries; ++i) {
        if (HasDisplay()) return true;
        SDL_Delay(Milliseconds);
    }
    return false;
}

/// Some drivers choose an sRGB window when nobody asks for one. There, OpenGL ES brightens all that is drawn
/// unless it is told not to.
void KeepColors() {
    constexpr GLenum FramebufferSrgb = 0x8DB9;
    if (SDL_GL_ExtensionSupported("GL_EXT_sRGB_write_control")) glDisable(FramebufferSrgb);
}

bool HasRoomForPictures() {
    GLint largestTexture = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largestTexture);
    return largestTexture >= std::max(TexturePages::PageWidth, TexturePages::PageHeight);
}

}  // namespace

bool Window::IsOpen() {
    return isOpen;
}

bool Window::IsDrawnByProcessor() const {
    const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return renderer.starts_with("llvmpipe") || renderer.starts_with("softpipe");
}

Vec2 Window::PictureCorner() {
    return pictureCorner;
}

std::unique_ptr<Window> Window::Open(const std::string& title, int width, int height, bool fitsScreen) {
    if (!HasDisplay()) {
        LogError(
            "There is no display here: start the game on a desktop, or with --headless to run it unseen.");
        return nullptr;
    }
    if (fitsScreen) FitScreen(width, height);
    std::unique_ptr<Window> made(new Window);
    const bool canCardDraw = made->Create(title, width, height);
    if (!canCardDraw && !(LetProcessorDraw() && made->Create(title, width, height))) {
        LogError("This display can't show OpenGL ES 3 pictures: install its driver (libgl1-mesa-dri).");
        return nullptr;
    }
    if (!canCardDraw)
        LogWarning("No graphics card here can draw the game, so the processor does, which may be slow.");
    KeepColors();
    isOpen = true;
    Input::StopTextInput();  // otherwise an input method would take the first keys for text
    made->FollowDisplay();
    made->FollowSize();
    return made;
}

/// Returns false, and lets go of the display, where OpenGL ES 3 or room for the game's pictures is missing:
/// on old cards and some remote desktops.
bool Window::Create(const std::string& title, int width, int height) {
    handles = std::make_unique<Handles>();
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // none is needed: the draw list is in painting order
    constexpr Uint32 Kind = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    handles->window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, Kind);
    if (handles->window) handles->context = SDL_GL_CreateContext(handles->window);
    if (!handles->context || !HasRoomForPictures()) {
        handles.reset();
        return false;
    }
    handles->isUpright = height > width;
    handles->isOnWayland = std::string_view(SDL_GetCurrentVideoDriver()) == "wayland";
    return true;
}

Window::~Window() {
    isOpen = false;
}

void Window::FollowSize() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(handles->window, &width, &height);
    if (width <= 0 || height <= 0) return;
    const bool isWiderThanTablets = width * 4 > height * 3;
    const int shown = handles->isUpright && isWiderThanTablets ? height * 9 / 16 : width;
    pictureCorner = {static_cast<float>((width - shown) / 2), 0.0f};
    SetScreenSize({static_cast<float>(shown), static_cast<float>(height)});
}

/// Begins a new beat when the window has come to a display with another one.
void Window::FollowDisplay() {
    if (handles->isFree) return;
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(std::max(0, SDL_GetWindowDisplayIndex(handles->window)), &mode);
    if (mode.refresh_rate == handles->refreshRate) return;
    handles->refreshRate = mode.refresh_rate;
    handles->beat = PictureBeat(mode.refresh_rate);
    SDL_GL_SetSwapInterval(handles->beat.Refreshes());
    handles->beat.SetCountedByDriver(SDL_GL_GetSwapInterval() == handles->beat.Refreshes());
}

void Window::Present() {
    glFlush();  // the graphics card draws while the game waits
    WaitForLastPicture();
    if (!handles->isFree) std::this_thread::sleep_until(handles->beat.NextPicture());
    Swap();
    FollowDisplay();
    FollowSize();
}

void Window::Swap() {
    const auto before = PictureBeat::Clock::now();
    SDL_GL_SwapWindow(handles->window);
    const auto after = PictureBeat::Clock::now();
    handles->beat.OnPictureShown(before, after);
    if (handles->isOnWayland) WatchSwap(after - before);
}

bool Window::IsHidden() const {
    // One picture later, so that the game has heard of it and has saved.
    if (handles->longSwaps <= HiddenAfterLongSwaps) return false;
    SDL_PumpEvents();
    return !SDL_HasEvent(SDL_QUIT);
}

/// On Wayland no event tells that the window is minimised. But it loses the focus, and SDL waits in vain for
/// ten refreshes before each swap. Elsewhere, a long one only means a slow computer.
void Window::WatchSwap(std::chrono::steady_clock::duration time) {
    constexpr int LongInRefreshes = 8;
    const bool hasFocus = (SDL_GetWindowFlags(handles->window) & SDL_WINDOW_INPUT_FOCUS) != 0;
    if (!hasFocus && time > handles->beat.RefreshTime() * LongInRefreshes) {
        if (++handles->longSwaps == HiddenAfterLongSwaps) Input::Push({.kind = InputKind::Background});
    } else if (std::exchange(handles->longSwaps, 0) >= HiddenAfterLongSwaps) {
        Input::Push({.kind = InputKind::Foreground});
    }
}

/// Waits until the last picture is drawn. Some drivers would let the game run many pictures ahead: it would
/// then answer late and take memory for all of them.
void Window::WaitForLastPicture() {
    constexpr GLuint64 OneSecond = 1'000'000'000;
    if (handles->lastPicture) {
        glClientWaitSync(handles->lastPicture, GL_SYNC_FLUSH_COMMANDS_BIT, OneSecond);
        glDeleteSync(handles->lastPicture);
    }
    handles->lastPicture = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    // Where the processor draws, Mesa frees a picture's lock with its last fence, even if a thread of its own
    // still holds it. So another fence outlives the wait by one picture.
    glDeleteSync(std::exchange(handles->kept[1], handles->kept[0]));
    handles->kept[0] = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
}

bool Window::OpenLink(const std::string& address) {
    return SDL_WasInit(SDL_INIT_VIDEO) != 0 && SDL_OpenURL(address.c_str()) == 0;  // not from a headless run
}

void Window::RunFree() {
    handles->isFree = true;
    SDL_GL_SetSwapInterval(0);
}

void Window::WaitWhileMinimized() const {
    constexpr Uint32 Milliseconds = 50;
    while ((SDL_GetWindowFlags(handles->window) & SDL_WINDOW_MINIMIZED) && !SDL_HasEvent(SDL_QUIT)) {
        SDL_Delay(Milliseconds);
        SDL_PumpEvents();
    }
}
