#include "core/pools/EffectManager.h"

#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Template.h"

EffectManager::EffectManager() {
    poolName = "EffectPool";
}

std::string EffectManager::AddressOf(std::string_view name) const {
    const std::string address =
        "objects/effects/" + std::string(name.substr(0, name.find(' ')));  // the name "silent " has a blank
    if (HasTemplate(address)) return address;
    LogError("未找到对应特效");
    return "";
}

RecycleParticle* EffectManager::GetEffect(std::string_view name) {
    auto* effect = GetObject<RecycleParticle>(name);
    if (!effect) return nullptr;
    effect->poolName = name;
    effect->ResetScale();
    return effect;
}

void EffectManager::PlayEffect(std::string_view name, Vec2 position, float rotation) {
    GetAndPlayEffect(name, position, rotation, true);
}

RecycleParticle* EffectManager::GetAndPlayEffect(std::string_view name, Vec2 position, bool autoRelease) {
    return GetAndPlayEffect(name, position, 0.0f, autoRelease);
}

RecycleParticle* EffectManager::GetAndPlayEffect(std::string_view name, Vec2 position, float rotation,
                                                 bool autoRelease) {
    RecycleParticle* effect = GetEffect(name);
    if (!effect) return nullptr;
    effect->GetObject().SetPosition(position);
    effect->GetObject().SetRotation(rotation);
    effect->Play(autoRelease);
    return effect;
}

RecycleParticle* EffectManager::PlayEffectAni(std::string_view name, Vec2 position, float rotation) {
    RecycleParticle* effect = GetEffect(name);
    if (!effect) return nullptr;
    effect->GetObject().SetPosition(position);
    effect->GetObject().SetRotation(rotation);
    effect->PlayAni(true);
    return effect;
}

void EffectManager::PreInstantiateEffect(std::string_view name, int count) {
    std::vector<RecycleParticle*> made;
    for (int i = 0; i < count; ++i) {
        if (RecycleParticle* effect = GetEffect(name)) made.push_back(effect);
    }
    for (RecycleParticle* effect : made)
        effect->Recycle();
}
