#include "engine/scene/Component.h"

#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"

void Component::OnContactEnter(Collider&) {}
void Component::OnContactStay(Collider&) {}
void Component::OnContactExit(Collider&) {}

Scene& Component::GetScene() const { return object->GetScene(); }

bool Component::IsActive() const { return isEnabled && object->IsActive(); }

void Component::SetEnabled(bool enabled) {
    if (isEnabled == enabled) return;
    isEnabled = enabled;
    if (!object->IsActive() || !isCreated) return;
    if (enabled && !isRunning) {
        isRunning = true;
        GetScene().Enter(*this);
        OnEnable();
    } else if (!enabled && isRunning) {
        isRunning = false;
        GetScene().Leave(*this);
        OnDisable();
    }
}
