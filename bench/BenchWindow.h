#pragma once

class Window;

/// Opens a phone's screen of 1080 x 2340 that needs no display. It stays open for all further benchmarks.
Window& OpenBenchWindow();
