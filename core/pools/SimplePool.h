#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

/// Lends out whole objects that are needed briefly, such as markers and floating numbers. For components with
/// a life of their own, see `BasePool`. A pool is found by its name and by the address of its template.
class SimplePool {
public:
    /// Sets the template for a name. Objects that were made before stay in the scene.
    static void Init(std::string name, std::string address);
    /// Returns null, with an error in the log, for an unknown name. The object is lent until `Despawn`, even
    /// while it is hidden.
    static Object* Spawn(std::string_view name, Vec2 position, float rotation = 0.0f);
    /// Takes an object back. One that no pool has made is destroyed.
    static void Despawn(Object& object);
    static void DespawnAll(std::string_view name);
    /// Makes idle objects in advance.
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
