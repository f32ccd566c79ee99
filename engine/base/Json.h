/*
 * Writes and reads values through one list of fields per record, which Describe hands to a
 * visitor. Writer is the visitor that appends text, and Reader the one that looks up members in a
 * parsed object. Both pick a branch by the field's type at compile time and call themselves again
 * for elements and nested records. The two sides have to agree: a form that Writer.Write produces
 * for a type must be one that ReadJson accepts for it.
 */
#pragma once

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <concepts>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/EnumNames.h"
#include "engine/base/JsonForward.h"
#include "engine/base/Numbers.h"
#include "engine/base/OrderedMap.h"

// Turns values into JSON and back, by their list of fields. Members are written in declared order. Members
// that are missing or null keep their defaults, and unknown ones are ignored. Enumerations are numbers.
// Reading throws std::exception when a member has the wrong kind; the function that reads the file or the
// server's answer catches it.

/// Throws std::exception when the text isn't JSON, or is nested deeper than any record of ours: walking or
/// copying such a value would run out of stack.
Json ParseJson(std::string_view text);

/// Writes compact text straight from the fields, because large records are written while a frame waits.
template <class T>
std::string ToJsonText(const T& value);
// Parses the text that Writer made, so both forms follow the same rules, such as null for an
// infinite number.
template <class T>
Json ToJson(const T& value) {
    return Json::parse(ToJsonText(value));
}
template <class T>
void ReadJson(const Json& json, T& value);

/// Marks an enumeration member that is written by its name instead of its number.
template <NamedEnum Enum>
struct ByName {
    Enum value{};
    bool operator==(const ByName&) const = default;
};

namespace json_detail {

// These traits let Write and ReadJson choose a branch by the template that a type was made from.
// They match the bare type only: const, a reference or a vector with an allocator of its own gives
// false.
template <class T>
struct IsVector : std::false_type {};
template <class T>
struct IsVector<std::vector<T>> : std::true_type {};
template <class T>
struct IsArray : std::false_type {};
template <class T, std::size_t N>
struct IsArray<std::array<T, N>> : std::true_type {};
template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<std::shared_ptr<T>> : std::true_type {};
template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};
template <class T>
struct IsMap : std::false_type {};
template <class K, class V>
struct IsMap<OrderedMap<K, V>> : std::true_type {};
template <class T>
struct IsByName : std::false_type {};
template <class E>
struct IsByName<ByName<E>> : std::true_type {};

// JSON keys are texts, so a map with whole numbers or enumerations as keys gets them back here.
// The number has to fill the whole text: "12" gives 12, while "12a" and an empty key throw.
template <class Key>
Key KeyFrom(const std::string& text) {
    if constexpr (std::is_enum_v<Key> || std::integral<Key>) {
        std::int64_t number = 0;
        const auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), number);
        if (fault != std::errc() || end != text.data() + text.size())
            throw std::runtime_error("no number: " + text);
        return static_cast<Key>(number);
    } else {
        return text;
    }
}

// Reads a whole number leniently: null is 0, true is 1, and a number outside the range stops at
// the nearest limit. A fraction is cut off first and then goes through the same range checks, so
// for an 8-bit unsigned number 2.9 gives 2 and 300.0 gives 255. Texts, lists and records throw.
template <class Whole>
Whole WholeFrom(const Json& json) {
    if (json.is_null()) return 0;
    if (json.is_number_float()) return WholeFrom<Whole>(Truncate64(json.get<double>()));
    if (json.is_boolean()) return static_cast<Whole>(json.get<bool>());
    if (!json.is_number()) throw std::runtime_error("no number: " + json.dump());
    // The library keeps signed and unsigned numbers apart. One above the signed 64-bit limit would
    // turn negative if it were read as signed, so each kind is checked in its own type.
    if (json.is_number_unsigned() && !std::in_range<Whole>(json.get<std::uint64_t>())) {
        return std::numeric_limits<Whole>::max();
    }
    if (!json.is_number_unsigned() && !std::in_range<Whole>(json.get<std::int64_t>())) {
        return json.get<std::int64_t>() < 0 ? std::numeric_limits<Whole>::min()
                                            : std::numeric_limits<Whole>::max();
    }
    return json.get<Whole>();
}

/// Reads a list. A null among records or texts is left out; among whole numbers it counts as 0.
template <class Element>
bool IsGap(const Json& json) {
    // Json and optional elements can hold a null themselves, so they keep it. Enumerations and
    // floating-point numbers aren't std::integral, so a null among them is left out too.
    return json.is_null() && !std::same_as<Element, Json> && !IsOptional<Element>::value &&
           (!std::integral<Element> || std::same_as<Element, bool>);
}

/// Writes values as JSON, at the end of `text`.
struct Writer {
    // Nested writers share this text and append in turn, so each must finish its value before the
    // outer one goes on.
    std::string& text;

    // Describe calls this for a record's fields. The first one opens the bracket, and the caller
    // closes it with End. Operations can't be stored and leave no trace, not even a comma. The
    // name is copied without escaping, so it must not contain quotes or backslashes.
    template <class Field>
    void operator()(std::string_view name, const Field& field) {
        if constexpr (!std::same_as<Field, Operation>) {
            Begin('{');
            text.append(1, '"').append(name).append("\":");
            Write(field);
        }
    }

    /// Writes the opening bracket before the first element, and a comma before the others.
    void Begin(char bracket) { text += std::exchange(isFirst, false) ? bracket : ','; }
    /// Writes the closing bracket. A list that turned out to be empty gets both brackets here.
    void End(char opening, char closing) {
        // Begin never ran, so the opening bracket is still due: an empty list becomes [] and a
        // record without fields {}.
        if (isFirst) text += opening;
        text += closing;
    }

    template <class Number>
    void WriteNumber(Number number) {
        // Enough for the longest result, about 24 signs for a double, so the error code of
        // to_chars needs no check.
        char digits[32];
        text.append(digits, std::to_chars(digits, digits + sizeof(digits), number).ptr);
    }
    template <std::floating_point Number>
    void WriteNumber(Number number) {
        // JSON has no infinity or "not a number". As a record's member, the null makes the reader
        // keep the default.
        if (!std::isfinite(number)) return void(text += "null");
        const std::size_t start = text.size();
        char digits[32];  // the shortest text: 1.3f is written as 1.3, not as 1.2999999523
        text.append(digits, std::to_chars(digits, digits + sizeof(digits), number).ptr);
        // Keeps the number a floating-point one for whoever parses it: 20 becomes 20.0, while 1.5
        // and 1e+30 stay as they are. The search begins at `start`, as earlier text may contain
        // dots.
        if (text.find_first_of(".e", start) == text.npos) text += ".0";
    }
    void WriteText(std::string_view value) {
        const auto isPlain = [](unsigned char c) { return c >= 0x20 && c < 0x80 && c != '"' && c != '\\'; };
        if (std::ranges::all_of(value, isPlain))
            return void(text.append(1, '"').append(value).append(1, '"'));
        // The library escapes quotes, backslashes and control signs. With `replace`, broken UTF-8
        // turns into a replacement sign, where the default setting would throw.
        text += Json(value).dump(-1, ' ', false, Json::error_handler_t::replace);
    }
    // Keys must be texts in JSON, so numbers get quotes: key 7 is written as "7", and KeyFrom
    // turns it back.
    template <class Key>
    void WriteKey(const Key& key) {
        if constexpr (std::is_enum_v<Key>) {
            WriteKey(static_cast<std::int64_t>(key));
        } else if constexpr (std::integral<Key>) {
            text += '"';
            WriteNumber(key);
            text += '"';
        } else {
            WriteText(key);
        }
    }

    // The order of the branches matters: bool is also integral, so it has to come before the
    // numbers. A type that no branch knows goes through the library's own conversion.
    template <class T>
    void Write(const T& value) {
        if constexpr (std::same_as<T, bool>) {
            text += value ? "true" : "false";
        } else if constexpr (std::is_enum_v<T>) {
            WriteNumber(static_cast<std::int64_t>(value));
        } else if constexpr (std::integral<T> || std::floating_point<T>) {
            WriteNumber(value);
        } else if constexpr (std::convertible_to<T, std::string_view>) {
            WriteText(value);
        } else if constexpr (IsByName<T>::value) {
            WriteText(NameOf(value.value));
        } else if constexpr (IsOptional<T>::value || IsShared<T>::value) {
            if (value)
                Write(*value);
            else
                text += "null";
        } else if constexpr (IsVector<T>::value || IsArray<T>::value) {
            // Each list, map and record gets its own Writer, because isFirst belongs to one pair
            // of brackets. Sharing it would drop or misplace commas.
            Writer list{text};
            for (const auto& element : value) {
                list.Begin('[');
                Write<std::remove_cvref_t<decltype(element)>>(element);
            }
            list.End('[', ']');
        } else if constexpr (IsMap<T>::value) {
            Writer map{text};
            for (const auto& [key, element] : value) {
                map.Begin('{');
                WriteKey(key);
                text += ':';
                Write(element);
            }
            map.End('{', '}');
        } else if constexpr (Described<T>) {
            Writer record{text};
            // Reader fills records through Describe as well, so it's given a mutable record.
            // Writer takes each field as const and changes nothing.
            Describe(record, const_cast<T&>(value));
            record.End('{', '}');
        } else {
            text += Json(value).dump(-1, ' ', false, Json::error_handler_t::replace);
        }
    }

    bool isFirst = true;
};

// Describe calls this for a record's fields, and each looks up its own member. That is why the
// order in the text doesn't matter and unknown members go unnoticed.
struct Reader {
    const Json& json;
    template <class Field>
    void operator()(std::string_view name, Field&& field) {
        if constexpr (!std::same_as<std::remove_cvref_t<Field>, Operation>) {
            const auto found = json.find(name);
            if (found == json.end() || found->is_null()) return;
            // Puts the member's name in front at each level, so a fault deep inside tells its
            // path, as in: player: heart: no number: "x".
            try {
                ReadJson(*found, field);
            } catch (const std::exception& problem) {
                throw std::runtime_error(std::string(name) + ": " + problem.what());
            }
        }
    }
};

}  // namespace json_detail

template <class T>
std::string ToJsonText(const T& value) {
    std::string text;
    json_detail::Writer{text}.Write(value);
    return text;
}

// Fills `value` in place, by the same kinds of type as Writer.Write. When it throws, `value` may
// be left partly filled, so a caller that must keep the old state should read into a fresh value,
// as FromJson does.
template <class T>
void ReadJson(const Json& json, T& value) {
    using namespace json_detail;
    if constexpr (std::same_as<T, Json>) {
        value = json;
    } else if constexpr (std::same_as<T, bool>) {
        // Numbers count as well, and all but 0 are true. Anything else that isn't a boolean
        // throws, even null.
        value = json.is_number() ? json.get<double>() != 0.0 : json.get<bool>();
    } else if constexpr (std::is_enum_v<T>) {
        value = static_cast<T>(WholeFrom<std::int64_t>(json));
    } else if constexpr (std::integral<T>) {
        value = WholeFrom<T>(json);
    } else if constexpr (IsByName<T>::value) {
        const auto found = FindEnum<decltype(value.value)>(json.get<std::string>());
        if (!found) throw std::runtime_error("unknown name " + json.dump());
        value.value = *found;
    } else if constexpr (IsOptional<T>::value) {
        value.reset();
        if (!json.is_null()) ReadJson(json, value.emplace());
    } else if constexpr (IsShared<T>::value) {
        // Makes a new object instead of filling the old one, so others who share the old one see
        // no change.
        value = json.is_null() ? nullptr : std::make_shared<typename T::element_type>();
        if (value) ReadJson(json, *value);
    } else if constexpr (IsVector<T>::value) {
        if (!json.is_array()) throw std::runtime_error("no list: " + json.dump());
        value.clear();
        for (const Json& element : json) {
            if (IsGap<typename T::value_type>(element)) continue;
            // The element is read to its end before it joins the list, so one that throws is never
            // added.
            typename T::value_type read{};
            ReadJson(element, read);
            value.push_back(std::move(read));
        }
    } else if constexpr (IsArray<T>::value) {
        if (!json.is_array()) throw std::runtime_error("no list: " + json.dump());
        // Positions count here, so a gap isn't closed up: its slot keeps the value it had. Surplus
        // elements are ignored, and slots beyond the end of a shorter list stay untouched.
        for (std::size_t i = 0; i < value.size() && i < json.size(); ++i) {
            if (!IsGap<typename T::value_type>(json[i])) ReadJson(json[i], value[i]);
        }
    } else if constexpr (IsMap<T>::value) {
        value.Clear();
        for (const auto& [key, element] : json.items()) {
            using Key = std::remove_cvref_t<decltype(value.begin()->first)>;
            // Skipped before the lookup, because operator[] would already add the key.
            if (IsGap<std::remove_cvref_t<decltype(value.begin()->second)>>(element)) continue;
            ReadJson(element, value[KeyFrom<Key>(key)]);
        }
    } else if constexpr (Described<T>) {
        if (!json.is_object()) throw std::runtime_error("no record: " + json.dump());
        Reader reader{json};
        Describe(reader, value);
    } else {
        json.get_to(value);
    }
}

// Members that the text lacks keep the defaults of T{}. Throws for text that isn't JSON as well as
// for a value of the wrong kind.
template <class T>
T FromJson(const std::string& text) {
    T value{};
    ReadJson(ParseJson(text), value);
    return value;
}
