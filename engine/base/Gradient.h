#pragma once

#include "engine/base/FieldText.h"
#include "engine/base/Recycled.h"

/// A colour that changes over 0 to 1. Templates write "0: #FFFFFF, 1: #F9CC4B00", or a single colour.
class Gradient {
public:
    struct Key {
        float time = 0.0f;
        Color color;
        bool operator==(const Key&) const = default;
    };

    Gradient(Color color = {}) : keys{{0.0f, color}} {}
    Gradient(RecycledVector<Key> keys) : keys(std::move(keys)) {}

    Color At(float time) const;

    RecycledVector<Key> keys;  // sorted by time
    bool operator==(const Gradient&) const = default;
};

template <>
struct FieldText<Gradient> : CopiedPlainly<Gradient> {
    static std::string Write(const Gradient& gradient);
    static bool Read(std::string_view text, Gradient& gradient, const FieldContext& context);
};
