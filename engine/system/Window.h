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
    ~Window();

    Vec2 Size() const;
    /// Shows what was drawn since the last call.
    void Present();
    /// Writes what was drawn since the last Present as a PNG file. False, after an error in the log, when it
    /// can't.
    bool Shoot(const std::string& file) const;

private:
    Window() = default;

    struct Handles;
    std::unique_ptr<Handles> handles;
};
