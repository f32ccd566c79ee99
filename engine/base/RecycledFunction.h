#pragma once

#include "engine/base/Recycled.h"

/// For a lambda that is too large to lie within a `std::function`, and is handed to one every few frames:
///     shot.OnHit = RecycledFunction{[shooter = Ref(this), damage](IHittable& target) { … }};
template <class Lambda>
struct RecycledFunction : Lambda, Recycled {
    explicit RecycledFunction(Lambda lambda) : Lambda(std::move(lambda)) {}
};
