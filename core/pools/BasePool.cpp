#include "core/pools/BasePool.h"

#include <algorithm>

#include "core/state/GameManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Template.h"

void ComponentPool::Init() {
    pool.clear();
    if (isInit) return;
    isInit = true;
    GameManager::Instance().StateEvents(GameStateStruct::Over) += {this, &ComponentPool::OnGameOver};
}

void ComponentPool::OnGameOver() {
    pool.clear();
    go = nullptr;  // it is destroyed with its scene
}

void ComponentPool::AddPrefab(std::string name, std::string address) {
    prefabDic[std::move(name)] = std::move(address);
}

std::string ComponentPool::AddressOf(std::string_view name) const {
    const auto found = prefabDic.find(name);
    return found == prefabDic.end() ? "" : found->second;
}

Object& ComponentPool::Holder() {
    if (!go) go = &CurrentScene().Create(poolName);
    return *go;
}

void ComponentPool::MoveLent(const std::function<Vec2(Vec2)>& shiftAt) {
    for (std::size_t i = 0; go && i < go->ChildCount(); ++i) {
        Object& lent = go->Child(i);
        if (lent.IsActiveSelf()) lent.SetPosition(lent.Position() + shiftAt(lent.Position()));
    }
}

Component* ComponentPool::Take(std::string_view name, Component* (*find)(Object&)) {
    if (const auto idle = pool.find(name); idle != pool.end()) {
        while (!idle->second.empty()) {
            const Ref<Component> taken = idle->second.back();
            idle->second.pop_back();
            if (!taken) continue;  // it was destroyed while it was idle
            taken->GetObject().SetActive(true);
            return taken.Get();
        }
    }
    const std::string address = AddressOf(name);
    if (address.empty()) {
        LogError(poolName + "预制体字典中没有该对象" + std::string(name));
        return nullptr;
    }
    return find(Instantiate(address, &Holder()));
}

void ComponentPool::Recycle(std::string_view name, Component& component) {
    auto found = pool.find(name);
    if (found == pool.end()) found = pool.emplace(name, RecycledVector<Ref<Component>>()).first;
    RecycledVector<Ref<Component>>& idle = found->second;
    if (std::any_of(idle.begin(), idle.end(), [&](const auto& other) { return other.Get() == &component; })) {
        return LogWarning("重复压栈");
    }
    component.GetObject().SetActive(false);
    component.EndLife();
    idle.push_back(&component);
}
