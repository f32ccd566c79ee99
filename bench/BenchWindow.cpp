#include "bench/BenchWindow.h"

#include <cstdlib>

#include "engine/system/Window.h"

Window& OpenBenchWindow() {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    static Window& window = *Window::Open("benchmarks", 1080, 2340).release();
    window.RunFree();
    return window;
}
