#include "engine/base/Curve.h"

#include "engine/base/Gradient.h"

namespace {

template <class Value, class Key>
Value ValueAt(const RecycledVector<Key>& keys, float time, Value Key::*value) {
    if (keys.empty()) return {};
    std::size_t next = 0;
    while (next < keys.size() && keys[next].time <= time)
        ++next;
    if (next == 0) return keys.front().*value;
    if (next == keys.size()) return keys.back().*value;
    const Key &from = keys[next - 1], &to = keys[next];
    return Lerp(from.*value, to.*value, (time - from.time) / (to.time - from.time));
}

template <class Value, class Key>
std::string WriteKeys(const RecycledVector<Key>& keys, Value Key::*value) {
    if (keys.size() == 1) return FieldText<Value>::Write(keys.front().*value);
    std::string text;
    for (const Key& key : keys) {
        text +=
            (text.empty() ? "" : ", ") + NumberText(key.time) + ": " + FieldText<Value>::Write(key.*value);
    }
    return text;
}

template <class Value, class Key>
bool ReadKeys(std::string_view text, RecycledVector<Key>& keys, Value Key::*value,
              const FieldContext& context) {
    RecycledVector<Key> read;
    for (const std::string_view piece : SplitList(text)) {
        Key key;
        const std::vector<std::string_view> parts = SplitList(piece, ':');
        if (parts.size() > 2 || (parts.size() == 2 && !FieldText<float>::Read(parts[0], key.time, context)))
            return false;
        if (!FieldText<Value>::Read(parts.back(), key.*value, context)) return false;
        if (!read.empty() && key.time < read.back().time) return false;
        read.push_back(key);
    }
    if (read.empty()) return false;
    keys = std::move(read);
    return true;
}

}  // namespace

float Curve::At(float time) const {
    return ValueAt(keys, time, &Key::value);
}
std::string FieldText<Curve>::Write(const Curve& curve) {
    return WriteKeys(curve.keys, &Curve::Key::value);
}
bool FieldText<Curve>::Read(std::string_view text, Curve& curve, const FieldContext& context) {
    return ReadKeys(text, curve.keys, &Curve::Key::value, context);
}

Color Gradient::At(float time) const {
    return ValueAt(keys, time, &Key::color);
}
std::string FieldText<Gradient>::Write(const Gradient& gradient) {
    return WriteKeys(gradient.keys, &Gradient::Key::color);
}
bool FieldText<Gradient>::Read(std::string_view text, Gradient& gradient, const FieldContext& context) {
    return ReadKeys(text, gradient.keys, &Gradient::Key::color, context);
}
