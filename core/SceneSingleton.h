#pragma once

#include "core/delog.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Scene.h"

/// A component of which there is one, and which a scene brings along. Whoever overrides OnCreate calls this
/// one.
template <class T>
class SceneSingleton : public Component {
public:
    /// None while no scene has brought one.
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

    bool global = true;  // the first one outlives its scene, and later ones give way to it

protected:
    /// At the end of its creation, unless it gives way.
    virtual void OnAdopted() {}

private:
    static inline Ref<T> instance;
};
