#pragma once

#include "core/delog.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Scene.h"

/// Base of a component that a scene contains once. When you override OnCreate, call this one.
template <class T>
class SceneSingleton : public Component {
public:
    /// Returns null while no scene contains one.
    static T* FindInstance() {
        if (!instance) instance = CurrentScene().FindComponent<T>();
        return instance.Get();
    }

    void OnCreate() override {
        delog::ColorLog(LogColor::Yellow, TypeName(typeid(T)) + "[" + GetObject().name + "] Awake");
        if (global) {
            if (instance && instance.Get() != this) return GetObject().Destroy();
            GetObject().MakePersistent();
            instance = static_cast<T*>(this);
        }
        OnAdopted();
    }

    bool global = true;  // the first one outlives its scene, and later ones are destroyed

protected:
    /// Called at the end of OnCreate, unless the component is destroyed because there is one already.
    virtual void OnAdopted() {}

private:
    static inline Ref<T> instance;
};
