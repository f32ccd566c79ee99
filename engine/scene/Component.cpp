/*
 * Starts and stops a component as its own switch and its object's activity change, and tells the
 * scene of each start and stop.
 */
#include "engine/scene/Component.h"

#include "engine/scene/Guarded.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"

void Component::OnContactEnter(Collider&) {}
void Component::OnContactStay(Collider&) {}
void Component::OnContactExit(Collider&) {}

Scene& Component::GetScene() const {
    return object->GetScene();
}

bool Component::IsActive() const {
    return isEnabled && object->IsActive();
}

void Component::SetEnabled(bool enabled) {
    if (isEnabled == enabled) return;
    isEnabled = enabled;
    // Before creation, or on an inactive object, only the flag changes; RefreshActive and Attach
    // read it later and call Run themselves.
    if (!object->IsActive() || !isCreated || enabled == isRunning) return;
    enabled ? Run() : Halt();
}

void Component::Run() {
    isRunning = true;
    GetScene().Enter(*this);
    OnEnable();
}

/// An exception in OnDisable stays here, because callers rely on the component having stopped.
void Component::Halt() {
    isRunning = false;
    GetScene().Leave(*this);
    CallGuarded(*this, [this] { OnDisable(); });
}
