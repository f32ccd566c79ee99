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
    for (auto& [otherName, pool] : Pools()) {
        if (pool.address == name) return &pool;
    }
    LogError("没有这个对象池 " + std::string(name));
    return nullptr;
}

void SimplePool::Init(std::string name, std::string address) {
    Pools()[std::move(name)] = {std::move(address), {}, 0};
}

Object& SimplePool::Take(Pool& pool, std::string_view name) {
    std::erase_if(pool.allGo, [](const Member& member) { return !member.object; });
    if (const auto idle = std::ranges::find(pool.allGo, false, &Member::isLent); idle != pool.allGo.end()) {
        idle->isLent = true;
        return *idle->object;
    }
    Object& made = Instantiate(pool.address);
    made.name = std::string(name) + " (" + std::to_string(++pool.lastNumber) + ")";
    pool.allGo.push_back({&made, true});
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
    for (auto& [name, pool] : Pools()) {
        const auto member = std::ranges::find(pool.allGo, Ref(&object), &Member::object);
        if (member == pool.allGo.end()) continue;
        member->isLent = false;
        return object.SetActive(false);
    }
    LogWarning("Object '" + object.name + "' wasn't spawned from a pool. Destroying it instead.");
    object.Destroy();
}

void SimplePool::DespawnAll(std::string_view name) {
    const Pool* pool = Find(name);
    if (!pool) return;
    const std::vector<Member> all = pool->allGo;
    for (const Member& member : all) {
        if (member.object) Despawn(*member.object);
    }
}

void SimplePool::Preload(std::string_view name, int count) {
    std::vector<Object*> made;
    for (int i = 0; i < count; ++i) {
        if (Object* object = Spawn(name, {})) made.push_back(object);
    }
    for (Object* object : made)
        Despawn(*object);
}
