#pragma once

#include <chrono>
#include <memory>
#include <string>

#include "engine/base/Math.h"

/// The window, and the graphics context that draws into it. Sizes are in pixels.
class Window {
public:
    /// Opens the window. Returns null, after one sentence in the log that tells the player what is missing,
    /// when that isn't possible. With `fitsScreen`, a window that is too large for the screen is made
    /// smaller, in its shape.
    static std::unique_ptr<Window> Open(const std::string& title, int width, int height,
                                        bool fitsScreen = false);
    /// Returns whether there is a window to draw into. A headless run has none.
    static bool IsOpen();
    /// Returns where the picture begins, from the window's lower left corner. It isn't the corner itself in a
    /// window that is wider than any phone.
    static Vec2 PictureCorner();
    ~Window();

    /// Shows what was drawn, in step with the display, and follows the window's size. A game that began
    /// upright keeps the shape of a phone in a wide window.
    void Present();
    /// Opens the address in the device's browser. Returns false when it has none.
    static bool OpenLink(const std::string& address);
    /// From now on, doesn't wait for the display any more.
    void RunFree();
    /// Returns whether the processor draws, because there is no graphics card.
    bool IsDrawnByProcessor() const;
    /// Returns at once unless the window is minimised. The game then stands still, as in the background of a
    /// phone.
    void WaitWhileMinimized() const;
    /// Returns whether the window is minimised where no event tells of it. It then has to be drawn on, or it
    /// would never learn that it is seen again; the game stands still meanwhile.
    bool IsHidden() const;

private:
    Window() = default;
    bool Create(const std::string& title, int width, int height);
    void FollowDisplay();
    void FollowSize();
    void WaitForLastPicture();
    void Swap();
    void WatchSwap(std::chrono::steady_clock::duration time);

    struct Handles;
    std::unique_ptr<Handles> handles;
};
