#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "engine/base/Describe.h"
#include "engine/base/FieldText.h"
#include "engine/base/Recycled.h"

/// What can be done with a field without knowing its type at compile time.
struct FieldType {
    std::string (*toText)(const void* field);
    /// Returns false when the text is no value of this type.
    bool (*fromText)(void* field, std::string_view text, const FieldContext& context);
    void (*copy)(void* to, const void* from, const FieldContext& context);
    const std::type_info* info;
    bool isReference;  // to an object or a component
    /// Returns the object that a reference points at. Null for fields that are no references.
    Object* (*nodeOf)(const void* field);
};

template <class T>
constexpr bool IsReference = false;
template <class T>
constexpr bool IsReference<Ref<T>> = true;

template <class T>
Object* NodeOfReference(const void* field) {
    auto* const target = static_cast<const T*>(field)->Get();
    if constexpr (std::is_same_v<T, Ref<Object>>) {
        return target;
    } else {
        return target ? &target->GetObject() : nullptr;
    }
}

template <class T>
const FieldType& FieldTypeOf() {
    static const FieldType type{
        [](const void* field) { return FieldText<T>::Write(*static_cast<const T*>(field)); },
        [](void* field, std::string_view text, const FieldContext& context) {
            return FieldText<T>::Read(text, *static_cast<T*>(field), context);
        },
        [](void* to, const void* from, const FieldContext& context) {
            FieldText<T>::Copy(*static_cast<T*>(to), *static_cast<const T*>(from), context);
        },
        &typeid(T),
        IsReference<T>,
        [] {
            if constexpr (IsReference<T>) {
                return &NodeOfReference<T>;
            } else {
                return nullptr;
            }
        }()};
    return type;
}

/// Walks the fields of a thing without knowing their types: for templates, cloning, node binding and the
/// scripted player.
class FieldVisitor {
public:
    virtual ~FieldVisitor() = default;
    virtual void Field(std::string_view name, void* field, const FieldType& type) = 0;
    virtual void Call(std::string_view /*name*/, const Operation& /*operation*/) {}
    /// Called for a field that has fields of its own. Return true to visit those too.
    virtual bool Enter(std::string_view /*name*/) { return false; }
    virtual void Leave() {}

    template <class T>
    void operator()(std::string_view name, T&& field) {
        using Plain = std::remove_cvref_t<T>;
        if constexpr (std::is_same_v<Plain, Operation>) {
            Call(name, field);
        } else if constexpr (Described<Plain>) {
            if (!Enter(name)) return;
            Describe(*this, field);
            Leave();
        } else {
            Field(name, &field, FieldTypeOf<Plain>());
        }
    }
};

/// Collects all fields of a thing in declared order. A field that has fields of its own is replaced by them.
struct FieldList final : FieldVisitor {
    struct Entry {
        void* field;
        const FieldType* type;
    };
    RecycledVector<Entry> fields;

    void Field(std::string_view, void* field, const FieldType& type) override {
        fields.push_back({field, &type});
    }
    bool Enter(std::string_view) override { return true; }
};
