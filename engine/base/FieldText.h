#pragma once

#include <charconv>
#include <concepts>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/base/Numbers.h"
#include "engine/base/Ref.h"

class Object;

/// What a text may refer to, and where references lead in a copy.
struct FieldContext {
    /// The tree in which node references are looked up, by path or by name.
    Object* root = nullptr;
    /// Set while cloning: returns the copy that stands for an original, or the original itself when it lies
    /// outside the cloned tree.
    Referable* (*counterpart)(const void* copies, Referable* original) = nullptr;
    const void* copies = nullptr;
    /// The object whose field is read. A node is looked for below this object first, then below those around
    /// it, up to the root.
    Object* owner = nullptr;
};

/// How a field's type is written in a template or a script. Specialise it next to a type of your own. A type
/// without a specialisation can be copied, but not written.
template <class T>
struct FieldText {
    static std::string Write(const T&) { return "?"; }
    static bool Read(std::string_view, T&, const FieldContext&) { return false; }
    static void Copy(T& to, const T& from, const FieldContext&) {
        if constexpr (std::is_copy_assignable_v<T>) to = from;
    }
};

template <class T>
struct CopiedPlainly {
    static void Copy(T& to, const T& from, const FieldContext&) { to = from; }
};

template <>
struct FieldText<bool> : CopiedPlainly<bool> {
    static std::string Write(bool value) { return value ? "true" : "false"; }
    static bool Read(std::string_view text, bool& value, const FieldContext&) {
        value = text == "true" || text == "1";
        return value || text == "false" || text == "0";
    }
};

template <class T>
requires(std::integral<T> || std::floating_point<T>) struct FieldText<T> : CopiedPlainly<T> {
    static std::string Write(T value) {
        if constexpr (std::floating_point<T>) {
            return NumberText(value);
        } else {
            return std::to_string(value);
        }
    }
    static bool Read(std::string_view text, T& value, const FieldContext&) {
        const auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), value);
        return fault == std::errc() && end == text.data() + text.size();
    }
};

template <>
struct FieldText<std::string> : CopiedPlainly<std::string> {
    static std::string Write(const std::string& value) { return value; }
    static bool Read(std::string_view text, std::string& value, const FieldContext&) {
        value = text;
        return true;
    }
};

/// Reads and writes enumerations: by name where they have names, else as a number.
template <class T>
requires std::is_enum_v<T>
struct FieldText<T> : CopiedPlainly<T> {
    static std::string Write(T value) {
        if constexpr (NamedEnum<T>) {
            if (!NameOf(value).empty()) return std::string(NameOf(value));
        }
        return std::to_string(static_cast<long long>(value));
    }
    static bool Read(std::string_view text, T& value, const FieldContext& context) {
        if constexpr (NamedEnum<T>) {
            if (const auto found = FindEnum<T>(text)) {
                value = *found;
                return true;
            }
        }
        long long number = 0;
        if (!FieldText<long long>::Read(text, number, context)) return false;
        value = static_cast<T>(number);
        return true;
    }
};

/// Splits "1, 2, 3" into trimmed pieces.
std::vector<std::string_view> SplitList(std::string_view text, char separator = ',');

template <class T, class Allocator>
struct FieldText<std::vector<T, Allocator>> {
    using List = std::vector<T, Allocator>;

    static std::string Write(const List& list) {
        std::string text;
        for (const T& element : list)
            text += (text.empty() ? "" : ", ") + FieldText<T>::Write(element);
        return text;
    }
    static bool Read(std::string_view text, List& list, const FieldContext& context) {
        list.clear();
        for (const std::string_view piece : SplitList(text)) {
            T element{};
            if (!FieldText<T>::Read(piece, element, context)) return false;
            list.push_back(std::move(element));
        }
        return true;
    }
    static void Copy(List& to, const List& from, const FieldContext& context) {
        to.clear();
        for (const T& element : from)
            FieldText<T>::Copy(to.emplace_back(), element, context);
    }
};

template <>
struct FieldText<Vec2> : CopiedPlainly<Vec2> {
    static std::string Write(Vec2 value) { return NumberText(value.x) + ", " + NumberText(value.y); }
    static bool Read(std::string_view text, Vec2& value, const FieldContext& context);
};

/// Reads and writes colours as "#RRGGBB" or "#RRGGBBAA".
template <>
struct FieldText<Color> : CopiedPlainly<Color> {
    static std::string Write(const Color& value);
    static bool Read(std::string_view text, Color& value, const FieldContext& context);
};

/// Returns the object at a path below the context's root, or the first one of that name below it. For a
/// component, that is the object that carries it. Defined in Object.cpp.
Object* FindNode(const FieldContext& context, std::string_view text);
template <class T>
T* ComponentOf(Object& object);
std::string NodeText(const Referable* target);

template <class T>
struct FieldText<Ref<T>> {
    static std::string Write(const Ref<T>& ref) { return NodeText(ref.Get()); }
    static bool Read(std::string_view text, Ref<T>& ref, const FieldContext& context) {
        Object* node = FindNode(context, text);
        if (!node) return false;
        if constexpr (std::same_as<T, Object>) {
            ref = node;
        } else {
            ref = ComponentOf<T>(*node);
        }
        return static_cast<bool>(ref);
    }
    static void Copy(Ref<T>& to, const Ref<T>& from, const FieldContext& context) {
        to = from;
        if (!from || !context.counterpart) return;
        to = static_cast<T*>(context.counterpart(context.copies, from.Get()));
    }
};
