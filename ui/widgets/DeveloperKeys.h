#pragma once

#include <algorithm>

#include "engine/system/Input.h"

/// Whether the key went down in this frame. Such keys give things away, so only debug builds have them.
inline bool IsDeveloperKeyDown([[maybe_unused]] char key) {
#ifdef NDEBUG
    return false;
#else
    return std::ranges::any_of(Input::Events(), [key](const InputEvent& event) {
        return event.kind == InputKind::KeyDown && event.key == static_cast<Key>(key) && !event.isTaken;
    });
#endif
}
