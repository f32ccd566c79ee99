#include "core/pools/GameObjectPool.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/Template.h"

void GameObjectPool::OnCreate() {
    idle.reserve(static_cast<std::size_t>(std::max(minPoolSize, 0)));
}

Object& GameObjectPool::Get() {
    std::erase_if(idle, [](const Ref<Object>& object) { return !object; });
    if (idle.empty()) idle.emplace_back(Instantiate(poolItem, &GetObject()));
    Object& taken = *idle.back();
    idle.pop_back();
    taken.SetActive(true);
    return taken;
}

void GameObjectPool::Release(Object& object) {
    if (std::ranges::find(idle, Ref(&object)) != idle.end())
        return LogError(object.name + " is back in its pool already");
    object.SetActive(false);
    if (std::ssize(idle) >= maxPoolSize) return object.Destroy();
    idle.emplace_back(object);
}
