#pragma once

#include "core/helpers/TransformExt.h"
#include "engine/scene/Object.h"

namespace UITools {

/// It keeps the numbers of its place, which now count from `target`. Nothing happens unless both are there.
inline void AddChildToTarget(Object* target, Object* child, bool resetPosition = false,
                             bool setLayerFromParent = false) {
    if (!target || !child) return;
    child->SetParent(target, KeepPlace::Local);
    if (resetPosition) TransformExt::resetLocal(*child);
    if (setLayerFromParent) child->SetLayer(target->Layer());
}

}  // namespace UITools
