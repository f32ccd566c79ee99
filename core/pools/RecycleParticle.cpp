#include "core/pools/RecycleParticle.h"

#include <algorithm>

#include "core/pools/EffectManager.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/TrailRenderer.h"
#include "ui/motion/AniScript.h"

void RecycleParticle::OnCreate() {
    own = GetObject().Find<ParticleSystem>();
    for (ParticleSystem* system : GetObject().FindAllInChildren<ParticleSystem>())
        systems.emplace_back(system);
    for (TrailRenderer* trail : GetObject().FindAllInChildren<TrailRenderer>())
        trails.emplace_back(trail);
    originScale = GetObject().LocalScale();
}

void RecycleParticle::ResetScale() {
    GetObject().SetLocalScale(originScale);
}

ParticleSystem* RecycleParticle::Particle() const {
    return own.Get();
}

void RecycleParticle::SetTimeScale(float scale) {
    for (const auto& system : systems) {
        if (system) system->speedFactor = scale;
    }
}

void RecycleParticle::Play(bool autoRelease) {
    isRecycle = false;
    if (own && !own->IsAlive()) own->Play();
    for (const auto& trail : trails) {
        if (trail) trail->Clear();
    }
    if (autoRelease) ReleaseWhenOver();
}

bool RecycleParticle::IsPlaying() const {
    if (own) {
        return std::ranges::any_of(systems,
                                   [](const auto& system) { return system && system->IsAlive(false); });
    }
    return !systems.empty() && systems.back() &&
           systems.back()->IsAlive();  // templates put the longest one last
}

Routine RecycleParticle::ReleaseWhenOver() {
    co_await Until([this] { return !IsPlaying(); });
    Recycle();
}

void RecycleParticle::PlayAni(bool autoRelease) {
    isRecycle = false;
    if (autoRelease) ReleaseWhenAniStops();
}

Routine RecycleParticle::ReleaseWhenAniStops() {
    constexpr int FramesBetweenLooks = 10;
    const Ref<AniScript> animation = GetObject().Find<AniScript>();
    if (!animation) co_return;
    do {
        for (int frame = 0; frame < FramesBetweenLooks; ++frame)
            co_await NextFrame();
    } while (animation && !animation->HasStopped());
    Recycle();
}

void RecycleParticle::Recycle() {
    followed = nullptr;
    isFollowing = false;
    for (const auto& system : systems) {
        if (!system) continue;
        system->Stop(false);
        system->Clear(false);
    }
    ResetScale();
    isRecycle = true;
    EffectManager::Instance().Recycle(poolName, *this);
}

void RecycleParticle::Follow(Ref<Component> unit, const IEffectCarrier* newCarrier) {
    if (!unit || newCarrier->IsDead()) return Recycle();
    followed = unit;
    carrier = newCarrier;
    isFollowing = false;
    StayOnCarrier();
}

void RecycleParticle::OnFrame() {
    if (IsFollowUnit()) {
        isFollowing = true;
        StayOnCarrier();
    } else if (isFollowing) {
        GetObject().SetLocalScale({});
    }
}

void RecycleParticle::StayOnCarrier() {
    GetObject().SetPosition(carrier->EffectPosition(rup));
    GetObject().SetLocalScale(originScale * carrier->EffectScale());
}
