#include "core/pools/SimplePool.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/Template.h"

std::map<std::string, SimplePool::Pool, std::less<>>& SimplePool::Pools() {
    static auto* pools = new std::map<std::string, Pool, std::less<>>;
    return *pools;
}

SimplePool::Pool* SimplePool::Find(std::string_view name) {
    const auto found = Pools().find(name);
    if (found != Pools().end()) return &found->second;
    LogError("没有这个对象池 " + std::string(name));
    return nullptr;
}

void SimplePool::Init(std::string name, std::string address) {
    Pools()[std::move(name)] = {std::move(address), {}, 0};
}

Object& SimplePool::Take(Pool& pool, std::string_view name) {
    std::erase_if(pool.all, [](const Ref<Object>& object) { return !object; });
    const auto idle = std::find_if(pool.all.begin(), pool.all.end(),
                                   [](const Ref<Object>& object) { return !object->IsActiveSelf(); });
    if (idle != pool.all.end()) return **idle;
    Object& made = Instantiate(pool.address);
    made.name = std::string(name) + " (" + std::to_string(++pool.lastNumber) + ")";
    pool.all.emplace_back(made);
    return made;
}

Object* SimplePool::Spawn(std::string_view name, Vec2 position, float rotation) {
    Pool* pool = Find(name);
    if (!pool) return nullptr;
    Object& object = Take(*pool, name);
    object.SetPosition(position);
    object.SetRotation(rotation);
    object.SetActive(true);
    return &object;
}

void SimplePool::Despawn(Object& object) {
    for (const auto& [name, pool] : Pools()) {
        if (std::find(pool.all.begin(), pool.all.end(), Ref(&object)) == pool.all.end()) continue;
        return object.SetActive(false);
    }
    LogWarning("Object '" + object.name + "' wasn't spawned from a pool. Destroying it instead.");
    object.Destroy();
}

void SimplePool::DespawnAll(std::string_view name) {
    const Pool* pool = Find(name);
    if (!pool) return;
    const std::vector<Ref<Object>> all = pool->all;
    for (const Ref<Object>& object : all) {
        if (object) object->SetActive(false);
    }
}

void SimplePool::Preload(std::string_view name, int count) {
    std::vector<Object*> made;
    for (int i = 0; i < count; ++i) {
        if (Object* object = Spawn(name, {})) made.push_back(object);
    }
    for (Object* object : made)
        object->SetActive(false);
}
