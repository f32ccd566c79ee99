#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/base/Field.h"
#include "engine/scene/Object.h"

// Types that are reached by name have a REGISTER_ line at the end of their header, below their fields; the
// build collects these lines. They are:
//     REGISTER_COMPONENT(Image)    a component that templates can name
//     REGISTER_ROOT(GameManager)   a value that the scripted player can reach; needs `static T*
//     FindInstance()`
#define REGISTER_COMPONENT(Type) static_assert(sizeof(Type) > 0)
#define REGISTER_ROOT(Type) static_assert(sizeof(Type) > 0)

struct ComponentType {
    std::string_view name;
    Component& (*add)(Object&);
    void (*visit)(FieldVisitor&, Component&);
};

struct NamedRoot {
    std::string_view name;
    void (*visit)(FieldVisitor&);  // visits nothing while there is no instance
};

/// Registers all types. Called once, at the start of the program.
void RegisterTypes();

const ComponentType* FindComponentType(std::string_view name);
/// Returns the registered type of a component; null when it isn't registered.
const ComponentType* TypeOf(const Component& component);
const NamedRoot* FindNamedRoot(std::string_view name);

void AddComponentType(const ComponentType& type, const std::type_info& info);
void AddNamedRoot(const NamedRoot& root);

namespace Register {

template <class T>
void COMPONENT(std::string_view name) {
    AddComponentType(
        {name, [](Object& object) -> Component& { return object.template Add<T>(); },
         [](FieldVisitor& visitor, Component& component) { Describe(visitor, static_cast<T&>(component)); }},
        typeid(T));
}

template <class T>
void ROOT(std::string_view name) {
    AddNamedRoot({name, [](FieldVisitor& visitor) {
                      if (T* instance = T::FindInstance()) Describe(visitor, *instance);
                  }});
}

}  // namespace Register
