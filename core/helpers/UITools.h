#pragma once

#include "core/helpers/TransformExt.h"
#include "engine/scene/Object.h"

namespace UITools {

/// Moves `child` below `target`. Its local position, rotation and scale keep their values. Does nothing when
/// either is null.
inline void AddChildToTarget(Object* target, Object* child, bool resetPosition = false,
                             bool setLayerFromParent = false) {
    if (!target || !child) return;
    child->SetParent(target, KeepPlace::Local);
    if (resetPosition) TransformExt::resetLocal(*child);
    if (setLayerFromParent) child->SetLayer(target->Layer());
}

}  // namespace UITools
