#pragma once

#include "engine/base/TypeName.h"
#include "engine/scene/Scene.h"

/// Base of a component of which there is only one. It lies on a persistent object of its own, which is named
/// after it. It is made on first use, and again when that object was destroyed. Copies that a scene contains
/// are removed when it is made.
template <class T>
class SingletonComponent : public Component {
public:
    static T& Instance() {
        if (instance) return *instance;
        Scene& scene = CurrentScene();
        while (T* placed = scene.FindComponent<T>())
            placed->GetObject().DestroyNow();
        Object& object = scene.Create(TypeName(typeid(T)));
        object.MakePersistent();
        // Its OnCreate may ask for the instance, so that is set before the object becomes active.
        object.SetActive(false);
        instance = &object.Add<T>();
        object.SetActive(true);
        return *instance;
    }
    /// Returns null before the first use, and after its object was destroyed.
    static T* FindInstance() { return instance.Get(); }

private:
    static inline Ref<T> instance;
};
