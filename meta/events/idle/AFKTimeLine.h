#pragma once

#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/Tasks.h"
#include "ui/pages/BaseWindow.h"

/// The little scene in the idle window. A warrior walks in from the right, is struck by two traps and flies
/// off; then it begins again. All lengths are page units, and all times are real.
class AFKTimeLine final : public BaseWindow {
public:
    void Play();

    void OnFrame() override;

private:
    Routine StrikeWithSpike();
    Routine ShootBolts();
    Routine Flash();
    Routine Bounce();
    Routine Die();
    void Hit(ParticleSystem& effect);
    void PlayEffect(ParticleSystem& effect);
    float UnitX() const { return unit->GetObject().LocalPosition().x; }

    int m_AtkCount = 0;  // hits until the warrior flies off
    Routine spikes, bolts, flashes, bounce, death;

    Vec2 unitOriginPos;
    Vec2 projectileOriginPos;
    Vec2 blowUpPoint;
    float unitspeed = 20.0f;
    float projectileSpeed = 90.0f;  // in tens of units per second
    float spikePoint1 = 0.0f;
    float spikePoint2 = 0.0f;
    float boltLaunchPointX = 0.0f;
    float boltInterval = 1.0f;
    int boltLaunchCount = 3;
    int atkCount = 5;
    float flashSpeed = 1.0f;
    float blowUpSpeed = 1.0f;  // flights per second
    float intensity = 1.0f;    // height of the bounce
    bool dieKnockEnable = true;
    bool sbuEnable = true;  // whether spikes make the warrior bounce

    Ref<Puppet> bolt, spike, unit;
    Ref<Object> projectile;
    Ref<ParticleSystem> spikeHitEffect, boltHitEffect, dieEffect;

    FIELDS(AFKTimeLine, unitOriginPos, projectileOriginPos, blowUpPoint, unitspeed, projectileSpeed,
           spikePoint1, spikePoint2, boltLaunchPointX, boltInterval, boltLaunchCount, atkCount, flashSpeed,
           blowUpSpeed, intensity, dieKnockEnable, sbuEnable, bolt, spike, unit, projectile, spikeHitEffect,
           boltHitEffect, dieEffect);
};
REGISTER_COMPONENT(AFKTimeLine);
