#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "core/Singleton.h"
#include "engine/scene/Scene.h"

/// Keeps components that are needed often and briefly, asleep, until they are asked for again by name.
/// What all `BasePool`s share; the battle's end empties it.
class ComponentPool {
public:
    virtual ~ComponentPool() = default;

    /// Empties the pool; its templates stay.
    virtual void Init();
    virtual void OnGameOver();
    /// Which template makes the things of that name.
    void AddPrefab(std::string name, std::string address);

    /// Awake and ready; its OnEnable has run. None, after an error in the log, for a name without a template.
    template <class T>
    T* GetObject(std::string_view name) {
        Component* found =
            Take(name, [](Object& object) -> Component* { return object.FindInChildren<T>(); });
        return dynamic_cast<T*>(found);
    }
    /// Puts it to sleep until it is asked for again. This life of it ends: every older `Ref` to it turns
    /// false, so references that its own object keeps to it must be taken anew in OnEnable. Returning it
    /// twice is ignored.
    void Recycle(std::string_view name, Component& component);
    /// The ground moves below all that it has lent.
    void MoveLent(const std::function<Vec2(Vec2)>& shiftAt);

protected:
    /// The template of a name; empty when there is none.
    virtual std::string AddressOf(std::string_view name) const;

    std::string poolName;

private:
    Component* Take(std::string_view name, Component* (*find)(Object&));
    Object& Holder();

    std::map<std::string, std::string, std::less<>> prefabDic;
    std::map<std::string, RecycledVector<Ref<Component>>, std::less<>> pool;
    Ref<Object> go;  // new things lie below it
    bool isInit = false;
};

/// A pool of which there is one:  class ProjectileManager final : public BasePool<ProjectileManager> { … };
template <class T>
class BasePool : public Singleton<T>, public ComponentPool {};
