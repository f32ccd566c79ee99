#pragma once

#include <optional>

#include "battle/traps/projectiles/StraightProjectile.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"
#include "engine/draw/LineRenderer.h"

class Trap_Harpoon;
class Unit;

/// A harpoon on its rope. It never outlives its trap, which takes it back when it goes.
class Projectile_Harpoon final : public StraightProjectile {
public:
    /// `ropeOffset`: from the trap's fire point to where this rope ends.
    void Throw(Trap_Harpoon& trap, Vec2 ropeOffset, Vec2 direction);
    void Recycle() override;

    void OnFrame() override;

protected:
    After Meet(const Collider& collider) override;

private:
    Trap_Harpoon* Thrower() const;
    Vec2 TrapPoint() const;
    void Hook(Unit& unit);
    void Tie(Unit& unit);
    void Drag();
    void DragLinks();
    void Release(std::size_t from);
    void DrawRope();

    Ref<LineRenderer> rope;
    RecycledVector<Ref<Unit>> targetUnits;  // the hooked one, then each that is tied to the one before
    RecycledVector<int> findUnitSet;        // their ids
    Vec2 offset;
    std::optional<float> flagTime;  // game time when it hooked
    bool isTrigger = false;         // the hooked unit has come to the trap

    DERIVED_FIELDS(Projectile_Harpoon, StraightProjectile, rope);
};
REGISTER_COMPONENT(Projectile_Harpoon);
