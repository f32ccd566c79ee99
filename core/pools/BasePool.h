#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/base/Singleton.h"
#include "engine/scene/Scene.h"

/// Keeps inactive components that are needed often and briefly, and lends them out by name. This is what all
/// `BasePool`s share. The end of a battle empties them.
class ComponentPool {
public:
    virtual ~ComponentPool() = default;

    /// Empties the pool. It still knows its templates.
    virtual void Init();
    virtual void OnGameOver();
    /// Sets the template from which things of that name are made.
    void AddPrefab(std::string name, std::string address);

    /// Returns an active component, whose OnEnable has run. Returns null, with an error in the log, for a
    /// name without a template.
    template <class T>
    T* GetObject(std::string_view name) {
        Component* found =
            Take(name, [](Object& object) -> Component* { return object.FindInChildren<T>(); });
        return dynamic_cast<T*>(found);
    }
    /// Takes a component back and switches it off. This ends its life, so every older `Ref` to it turns
    /// false; references that its own object keeps to it must be set again in OnEnable. Returning it twice
    /// changes nothing.
    void Recycle(std::string_view name, Component& component);
    /// Moves everything that is lent out, because the ground below it has moved.
    void MoveLent(const std::function<Vec2(Vec2)>& shiftAt);

protected:
    /// Returns the template for a name; empty when there is none.
    virtual std::string AddressOf(std::string_view name) const;

    std::string poolName;

private:
    Component* Take(std::string_view name, Component* (*find)(Object&));
    Object& Holder();

    std::map<std::string, std::string, std::less<>> prefabDic;
    std::map<std::string, RecycledVector<Ref<Component>>, std::less<>> pool;
    Ref<Object> go;  // the parent of everything that the pool makes
    bool isInit = false;
};

/// Base of a pool of which there is only one:
///     class ProjectileManager final : public BasePool<ProjectileManager> { … };
template <class T>
class BasePool : public Singleton<T>, public ComponentPool {};
