#pragma once

#include <concepts>
#include <string>

#include "core/pools/IRecycle.h"
#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"

class ParticleSystem;
class TrailRenderer;

/// Where an effect stays on the unit that it follows.
enum class RelativeUnitPosition { Center, Head, Root };
template <>
inline constexpr auto EnumNames<RelativeUnitPosition> =
    std::to_array<EnumName<RelativeUnitPosition>>({{RelativeUnitPosition::Center, "Center"},
                                                   {RelativeUnitPosition::Head, "Head"},
                                                   {RelativeUnitPosition::Root, "Root"}});

/// A component that effects can follow: a unit.
class IEffectCarrier {
public:
    virtual Vec2 EffectPosition(RelativeUnitPosition place) const = 0;
    /// How large it is, against an ordinary unit.
    virtual float EffectScale() const { return 1.0f; }
    virtual bool IsDead() const = 0;

protected:
    ~IEffectCarrier() = default;
};

/// An effect of the pool: plays, may follow a unit, and goes back when its particles have died out.
class RecycleParticle final : public Component, public IRecycle {
public:
    void Play(bool autoRelease);
    /// For an effect that is an `AniScript`. Without one it stays until it is returned.
    void PlayAni(bool autoRelease);
    void Recycle() override;
    bool IsRecycle() const { return isRecycle; }

    /// Ends at once when the unit is dead. When it dies later, the effect disappears, but whoever holds it
    /// returns it.
    template <std::derived_from<Component> Unit>
    requires std::derived_from<Unit, IEffectCarrier>
    void SetFollowUnit(Unit* unit) { Follow(unit, unit); }
    bool IsFollowUnit() const { return followed && !carrier->IsDead(); }

    void ResetScale();
    /// How fast its particles run.
    void SetTimeScale(float scale);
    /// The system on its own object; none when all lie below it.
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

    Ref<ParticleSystem> own;  // on this very object, if there is one
    RecycledVector<Ref<ParticleSystem>> systems;
    RecycledVector<Ref<TrailRenderer>> trails;
    Vec2 originScale{1.0f, 1.0f};
    bool isRecycle = false;
    Ref<Component> followed;
    const IEffectCarrier* carrier = nullptr;  // alive as long as `followed`
    bool isFollowing = false;

    FIELDS(RecycleParticle, rup);
};
REGISTER_COMPONENT(RecycleParticle);
