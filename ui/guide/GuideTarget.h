#pragma once

#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "engine/scene/Object.h"

/// What a lesson points at: an element of a page, or a place on the battlefield. Both may move meanwhile.
struct GuideTarget {
    Ref<Object> object;
    bool isTargetUI = true;
    // Of a place on the field, in page units; an element has its own rectangle.
    Vec2 size;
    Vec2 offset;

    /// In the units of `page`, from its middle. The object must still be there.
    Rect BoxOn(const Object& page) const;
};
