#include "meta/events/idle/AFKTimeLine.h"

#include "engine/time/FrameTime.h"

namespace {

void MoveSideways(Object& object, float unitsPerSecond) {
    object.SetLocalPosition(object.LocalPosition() + Vec2{unitsPerSecond * Time().realDelta, 0.0f});
}

}  // namespace

void AFKTimeLine::Play() {
    for (Routine* running : {&spikes, &bolts, &flashes, &bounce, &death})
        running->Stop();
    m_AtkCount = atkCount;
    unit->GetObject().SetLocalPosition(unitOriginPos);
    unit->GetObject().SetLocalRotation(0.0f);
    unit->Stop();
    unit->Play("run");
    projectile->SetActive(false);
    spikes = StrikeWithSpike();
    bolts = ShootBolts();
}

void AFKTimeLine::OnFrame() {
    if (m_AtkCount > 0)
        MoveSideways(unit->GetObject(), -unitspeed);
    else if (!death.IsRunning())
        Play();
    if (projectile->IsActiveSelf()) MoveSideways(*projectile, projectileSpeed * 10.0f);
}

Routine AFKTimeLine::StrikeWithSpike() {
    constexpr float windUpSeconds = 0.26f;
    for (int strike = 0; strike < 2; ++strike) {
        while (UnitX() > (strike == 0 ? spikePoint1 : spikePoint2))
            co_await NextFrame();
        spike->Play("attack", PlayMode::Once);
        spike->Queue("await");
        co_await RealSeconds(windUpSeconds);
        Hit(*spikeHitEffect);
        if (sbuEnable && m_AtkCount > 0) bounce = Bounce();
    }
}

Routine AFKTimeLine::ShootBolts() {
    while (UnitX() > boltLaunchPointX)
        co_await NextFrame();
    for (int shot = 0; shot < boltLaunchCount && m_AtkCount > 0; ++shot) {
        bolt->Play("attack", PlayMode::Once);
        bolt->Queue("reload", PlayMode::Once);
        bolt->Queue("await");
        projectile->SetLocalPosition(projectileOriginPos);
        projectile->SetActive(true);
        while (projectile->LocalPosition().x < UnitX())
            co_await NextFrame();
        projectile->SetActive(false);
        Hit(*boltHitEffect);
        co_await RealSeconds(boltInterval);
    }
}

void AFKTimeLine::Hit(ParticleSystem& effect) {
    if (m_AtkCount < 1) return;
    PlayEffect(effect);
    if (--m_AtkCount == 0) {
        death = Die();
        return;
    }
    if (unit->IsPlaying("run")) {  // the first hit takes the warrior's shield
        unit->Play("change", PlayMode::Once);
        unit->Queue("run2");
    }
    flashes = Flash();
}

void AFKTimeLine::PlayEffect(ParticleSystem& effect) {
    effect.GetObject().SetLocalPosition(unit->GetObject().LocalPosition());
    effect.Clear();
    effect.Play();
}

Routine AFKTimeLine::Flash() {
    for (int flash = 0; flash < 3; ++flash) {
        unit->Flash();
        co_await RealSeconds(0.2f / flashSpeed);
    }
}

Routine AFKTimeLine::Bounce() {
    constexpr float seconds = 0.35f, height = 30.0f;
    for (float share = 0.0f; share < 1.0f && m_AtkCount > 0;) {
        share = std::min(share + Time().realDelta / seconds, 1.0f);
        unit->GetObject().SetLocalPosition(
            {UnitX(), unitOriginPos.y + 4.0f * share * (1.0f - share) * height * intensity});
        co_await NextFrame();
    }
}

Routine AFKTimeLine::Die() {
    constexpr float degreesOnTheWay = 540.0f;
    PlayEffect(*dieEffect);
    if (!dieKnockEnable) co_return;
    Object& figure = unit->GetObject();
    const Vec2 start = figure.LocalPosition();
    for (float share = 0.0f; share < 1.0f;) {
        share += blowUpSpeed * Time().realDelta;
        figure.SetLocalPosition(start + (blowUpPoint - start) * share);
        figure.SetLocalRotation(degreesOnTheWay * share);
        co_await NextFrame();
    }
    co_await RealSeconds(0.1f / flashSpeed);
}
