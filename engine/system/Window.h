#pragma once

#include <memory>
#include <string>

#include "engine/base/Math.h"

/// The window and what draws into it. Sizes are pixels.
class Window {
public:
    /// None, after one sentence in the log that tells the player what is missing. A size of 0 chooses an
    /// upright window that fits the screen.
    static std::unique_ptr<Window> Open(const std::string& title, int width = 0, int height = 0);
    /// Whether there is anything to draw into: never in a headless run.
    static bool IsOpen();
    /// Where the picture begins, from the window's lower left corner: a window may be wider than any phone.
    static Vec2 PictureCorner();
    ~Window();

    /// Shows what was drawn, in step with the display, and follows the window's size. A game that began
    /// upright keeps the shape of a phone in a wide window.
    void Present();
    /// In the device's browser; false when it has none.
    static bool OpenLink(const std::string& address);
    /// Does not wait for the display any more.
    void RunFree();
    /// There is no graphics card.
    bool IsDrawnByProcessor() const;
    /// Returns at once unless the window is minimised: the game stands still then, as in the background of a
    /// phone.
    void WaitWhileMinimized() const;

private:
    Window() = default;
    void FollowSize();
    void WaitForLastPicture();

    struct Handles;
    std::unique_ptr<Handles> handles;
};
