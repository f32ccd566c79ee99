#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

/// Lends out whole objects that come and go, such as markers and floating numbers. For components with a life
/// of their own, see `BasePool`. A pool answers to its name and to the address of its template.
class SimplePool {
public:
    /// Which template the name stands for; what was made before stays with the scene.
    static void Init(std::string name, std::string address);
    /// None, after an error in the log, for an unknown name. Lent until `Despawn`, also while it hides.
    static Object* Spawn(std::string_view name, Vec2 position, float rotation = 0.0f);
    /// An object that no pool has made is destroyed.
    static void Despawn(Object& object);
    static void DespawnAll(std::string_view name);
    /// Makes idle ones ahead.
    static void Preload(std::string_view name, int count);

private:
    struct Member {
        Ref<Object> object;
        bool isLent = false;
    };
    struct Pool {
        std::string address;
        std::vector<Member> allGo;
        int lastNumber = 0;
    };

    static std::map<std::string, Pool, std::less<>>& Pools();
    static Pool* Find(std::string_view name);
    static Object& Take(Pool& pool, std::string_view name);
};
