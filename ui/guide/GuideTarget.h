#pragma once

#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"

/// What a lesson points at: an element of a page, or a place on the battlefield. Both may move while it does.
struct GuideTarget {
    Ref<Object> object;
    bool isTargetUI = true;
    // These are for a place on the battlefield, in page units. An element has its own rectangle.
    Vec2 size;
    Vec2 offset;

    /// Returns the target's box in the units of `page`, from the page's middle. The object must still exist.
    Rect BoxOn(const Object& page) const;
};
