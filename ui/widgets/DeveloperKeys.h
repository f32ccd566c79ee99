#pragma once

#include <algorithm>

#include "engine/system/Input.h"

/// Returns whether the key was pressed in this frame. Only debug builds have such keys, because they give
/// things away.
inline bool IsDeveloperKeyDown([[maybe_unused]] char key) {
#ifdef NDEBUG
    return false;
#else
    return std::ranges::any_of(Input::Events(), [key](const InputEvent& event) {
        return event.kind == InputKind::KeyDown && event.key == static_cast<Key>(key) && !event.isTaken;
    });
#endif
}
