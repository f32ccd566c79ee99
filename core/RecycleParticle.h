#pragma once

#include <string>
#include <vector>

#include "core/IRecycle.h"
#include "engine/base/Registration.h"
#include "engine/time/Tasks.h"

class ParticleSystem;
class TrailRenderer;
class Unit;

/// Where an effect stays on the unit that it follows.
enum class RelativeUnitPosition { Center, Head, Root };
template <>
inline constexpr auto EnumNames<RelativeUnitPosition> =
    std::to_array<EnumName<RelativeUnitPosition>>({{RelativeUnitPosition::Center, "Center"},
                                                   {RelativeUnitPosition::Head, "Head"},
                                                   {RelativeUnitPosition::Root, "Root"}});

/// An effect of the pool: plays, may follow a unit, and goes back when its particles have died out.
class RecycleParticle final : public Component, public IRecycle {
public:
    void Play(bool autoRelease);
    void Recycle() override;
    void Stop() { Recycle(); }
    void FollowUnitOver(Unit&) { Recycle(); }
    bool IsRecycle() const { return isRecycle; }

    void SetFollowUnit(Unit* unit);
    bool IsFollowUnit() const;

    void SetTimeScale(float scale);

    void OnCreate() override;
    void OnFrame() override;

    int Id = -1;
    std::string poolName;
    RelativeUnitPosition rup = RelativeUnitPosition::Center;

private:
    Routine ReleaseWhenOver();
    Vec2 GetRUP(Unit& unit) const;

    std::vector<ParticleSystem*> systems;  // all of its own tree
    std::vector<TrailRenderer*> trails;
    Vec2 originScale{1.0f, 1.0f};
    bool isRecycle = false;
    bool beginFollowUnit = false;
    Ref<Unit> followUnit;
};
