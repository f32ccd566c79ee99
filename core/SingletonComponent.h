#pragma once

#include "engine/base/TypeName.h"
#include "engine/scene/Scene.h"

/// A component of which there is one, on a persistent object of its own that is named after it. Made on first
/// use, and again when that object was destroyed. Copies that a scene brings along give way to it.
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
        // Known before it is created: what it does then may ask for it.
        object.SetActive(false);
        instance = &object.Add<T>();
        object.SetActive(true);
        return *instance;
    }
    /// None before the first use and after the end of its object.
    static T* FindInstance() { return instance.Get(); }

private:
    static inline Ref<T> instance;
};
