#include "engine/base/Registration.h"

#include <typeindex>
#include <unordered_map>

#include "engine/scene/Component.h"

namespace {

struct Registry {
    std::unordered_map<std::string_view, ComponentType> byName;
    std::unordered_map<std::type_index, const ComponentType*> byType;
    std::unordered_map<std::string_view, NamedRoot> roots;
};

Registry& Types() {
    static Registry registry;
    return registry;
}

template <class Map>
const typename Map::mapped_type* FindIn(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

}  // namespace

void AddComponentType(const ComponentType& type, const std::type_info& info) {
    Types().byType[info] = &(Types().byName[type.name] = type);
}

void AddNamedRoot(const NamedRoot& root) {
    Types().roots[root.name] = root;
}

const ComponentType* FindComponentType(std::string_view name) {
    return FindIn(Types().byName, name);
}

const ComponentType* TypeOf(const Component& component) {
    const auto found = Types().byType.find(typeid(component));
    return found == Types().byType.end() ? nullptr : found->second;
}

const NamedRoot* FindNamedRoot(std::string_view name) {
    return FindIn(Types().roots, name);
}
