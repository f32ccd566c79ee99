#include "bench/BenchWindow.h"

#include <cstdlib>

#include "engine/draw/Camera.h"
#include "engine/system/Window.h"

Window& OpenBenchWindow() {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    static Window& window = *Window::Open("benchmarks", 1080, 2340).release();
    window.RunFree();
    SetScreenSize({1080.0f, 2340.0f});  // the last benchmark may have drawn on another one
    return window;
}
