#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "engine/base/Describe.h"
#include "engine/base/FieldText.h"
#include "engine/base/Recycled.h"

/// What can be done with a field of any type without knowing it.
struct FieldType {
    std::string (*toText)(const void* field);
    /// False when the text means no value of this type.
    bool (*fromText)(void* field, std::string_view text, const FieldContext& context);
    void (*copy)(void* to, const void* from, const FieldContext& context);
    const std::type_info* info;
    bool isReference;  // to an object or a component
    /// Of a reference: the node that it points at.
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

/// Walks a Describe list without knowing the types: templates, cloning, node binding and the scripted player.
class FieldVisitor {
public:
    virtual ~FieldVisitor() = default;
    virtual void Field(std::string_view name, void* field, const FieldType& type) = 0;
    virtual void Call(std::string_view /*name*/, const Operation& /*operation*/) {}
    /// A field that is itself described: true walks into it.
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

/// All fields of a thing, in the order of its Describe list; described fields by their parts.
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
