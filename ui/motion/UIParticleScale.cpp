#include "ui/motion/UIParticleScale.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Object.h"

void UIParticleScale::OnStart() {
    scale = GetObject().LocalScale();
}

void UIParticleScale::OnFrame() {
    constexpr float RATIO = 10.0f;  // effects are made for a camera of this size
    constexpr float PhoneAspect = 1080.0f / 2340.0f;
    if (const Camera* camera = FindMainCamera())
        GetObject().SetLocalScale(scale * (camera->Aspect() / PhoneAspect) * (camera->size / RATIO));
}
