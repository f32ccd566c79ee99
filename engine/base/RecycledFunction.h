#pragma once

#include "engine/base/Recycled.h"

/// Wraps a lambda that is too large to lie within a `std::function` and is made every few frames, so that its
/// memory is recycled:
///     shot.OnHit = RecycledFunction{[shooter = Ref(this), damage](IHittable& target) { … }};
template <class Lambda>
struct RecycledFunction : Lambda, Recycled {
    explicit RecycledFunction(Lambda lambda) : Lambda(std::move(lambda)) {}
};
