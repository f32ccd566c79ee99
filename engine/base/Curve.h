#pragma once

#include "engine/base/FieldText.h"
#include "engine/base/Recycled.h"

/// A value that changes over 0 to 1, such as a particle's size over its life. Between two keys it changes
/// evenly; before the first and after the last key it stays the same. Templates write "0: 1, 0.7: 1, 1: 0",
/// or a single number.
class Curve {
public:
    struct Key {
        float time = 0.0f;
        float value = 0.0f;
        bool operator==(const Key&) const = default;
    };

    Curve(float value = 1.0f) : keys{{0.0f, value}} {}
    Curve(RecycledVector<Key> keys) : keys(std::move(keys)) {}

    float At(float time) const;

    RecycledVector<Key> keys;  // sorted by time
    bool operator==(const Curve&) const = default;
};

template <>
struct FieldText<Curve> : CopiedPlainly<Curve> {
    static std::string Write(const Curve& curve);
    static bool Read(std::string_view text, Curve& curve, const FieldContext& context);
};
