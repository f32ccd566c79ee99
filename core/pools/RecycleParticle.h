#pragma once

#include <concepts>
#include <string>

#include "core/pools/IRecycle.h"
#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"

class ParticleSystem;
class TrailRenderer;

/// The part of a unit at which an effect stays while it follows the unit.
enum class RelativeUnitPosition { Center, Head, Root };
ENUM_NAMES(RelativeUnitPosition, Center, Head, Root);

/// A component that effects can follow: a unit.
class IEffectCarrier {
public:
    virtual Vec2 EffectPosition(RelativeUnitPosition place) const = 0;
    /// Returns its size compared to an ordinary unit.
    virtual float EffectScale() const { return 1.0f; }
    virtual bool IsDead() const = 0;

protected:
    ~IEffectCarrier() = default;
};

/// An effect that a pool lends out. It plays, may follow a unit, and returns to its pool when its particles
/// have died out.
class RecycleParticle final : public Component, public IRecycle {
public:
    void Play(bool autoRelease);
    /// Plays an effect with an `AniScript`. An effect without one stays until it is returned.
    void PlayAni(bool autoRelease);
    void Recycle() override;
    bool IsRecycle() const { return isRecycle; }

    /// Lets the effect follow a unit. When the unit is dead already, the effect returns to its pool at once.
    /// When it dies later, the effect is hidden, but its user still has to return it.
    template <std::derived_from<Component> Unit>
    requires std::derived_from<Unit, IEffectCarrier>
    void SetFollowUnit(Unit* unit) { Follow(unit, unit); }
    bool IsFollowUnit() const { return followed && !carrier->IsDead(); }

    void ResetScale();
    /// Sets the speed of its particles.
    void SetTimeScale(float scale);
    /// Returns the particle system on the effect's own object; null when there are only some below it.
    ParticleSystem* Particle() const;

    void OnCreate() override;
    void OnFrame() override;

    std::string poolName;
    RelativeUnitPosition rup = RelativeUnitPosition::Center;

private:
    void Follow(Ref<Component> unit, const IEffectCarrier* newCarrier);
    void StayOnCarrier();
    Routine ReleaseWhenOver();
    Routine ReleaseWhenAniStops();
    bool IsPlaying() const;

    Ref<ParticleSystem> own;  // on the effect's own object
    RecycledVector<Ref<ParticleSystem>> systems;
    RecycledVector<Ref<TrailRenderer>> trails;
    Vec2 originScale{1.0f, 1.0f};
    bool isRecycle = false;
    Ref<Component> followed;
    const IEffectCarrier* carrier = nullptr;  // valid as long as `followed`
    bool isFollowing = false;

    FIELDS(RecycleParticle, rup);
};
REGISTER_COMPONENT(RecycleParticle);
