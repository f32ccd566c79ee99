#include "engine/system/Window.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/base/Log.h"
#include "engine/draw/Camera.h"

struct Window::Handles {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    GLsync lastPicture = nullptr;
    std::chrono::steady_clock::time_point shownAt;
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

/// The shortest time between two pictures. Sixty a second are enough, and spare the battery. Displays with
/// twice that rate show every other picture; those with 75 or 90 show them all, as nothing in between would
/// look smooth.
constexpr std::chrono::microseconds ShortestPicture(9'500);

constexpr int PhoneWidth = 1080, PhoneHeight = 2340;

/// Chooses the size of an upright phone that leaves room for the desktop's bars, unless a size is given.
void FitScreen(int& width, int& height) {
    SDL_Rect screen{};
    if (width > 0 && height > 0) return;
    width = PhoneWidth;
    height = PhoneHeight;
    if (SDL_GetDisplayUsableBounds(0, &screen) != 0 || screen.h >= PhoneHeight) return;
    height = std::max(320, screen.h * 9 / 10);
    width = height * PhoneWidth / PhoneHeight;
}

/// Returns whether there is a display to show the game on. Without one, SDL would draw unseen, which it may
/// do only when its driver was chosen on purpose.
bool HasDisplay() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return SDL_getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy");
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

std::unique_ptr<Window> Window::Open(const std::string& title, int width, int height) {
    if (!HasDisplay()) {
        LogError(
            "There is no display here: start the game on a desktop, or with --headless to run it unseen.");
        return nullptr;
    }
    std::unique_ptr<Window> made(new Window);
    made->handles = std::make_unique<Handles>();
    Handles& handles = *made->handles;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // none is needed: the draw list is in painting order
    FitScreen(width, height);
    handles.isUpright = height > width;
    constexpr Uint32 Kind = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    handles.window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, Kind);
    if (handles.window) handles.context = SDL_GL_CreateContext(handles.window);
    if (!handles.context) {
        LogError("This display can't show OpenGL ES 3 pictures: install its driver (libgl1-mesa-dri).");
        return nullptr;
    }
    SDL_GL_SetSwapInterval(1);
    isOpen = true;
    made->FollowSize();
    return made;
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

void Window::Present() {
    WaitForLastPicture();
    if (!handles->isFree) std::this_thread::sleep_until(handles->shownAt + ShortestPicture);
    SDL_GL_SwapWindow(handles->window);
    handles->shownAt = std::chrono::steady_clock::now();
    FollowSize();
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
