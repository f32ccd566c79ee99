#pragma once

#include "battle/IObject.h"
#include "battle/TrapEntityIDAndAttackTime.h"
#include "battle/UnitDeathReason.h"
#include "data/GameTypes.h"
#include "data/formulas/UnitDefence.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Collider;
class IAllure;
class IBuffHolder;
class Unit;

/// Something that can be targeted and damaged: a unit, barricade, breakable tile, box or decoy.
/// `FindHittable` finds it behind a collider that a physics query has hit. Keep it as a `HittableRef`,
/// because a hit may destroy it.
class IHittable : public IObject, public DamageTarget {
public:
    /// Reused objects get a new id for each life, see `BattleContext::NextUniqueId`.
    virtual int UniqueId() const = 0;
    virtual float CurrentHp() const = 0;
    virtual float MaxHp() const = 0;
    /// Returns null for everything that isn't a unit.
    virtual Unit* AsUnit() { return nullptr; }
    virtual bool HasAllureAbility() const { return false; }
    /// Whether units choose it as a target.
    virtual bool IsTargetable() const = 0;
    virtual void SetTargetable(bool isTargetable) = 0;
    virtual CampType GetCampType() const = 0;
    virtual IBuffHolder* BuffHolder() { return nullptr; }
    virtual IAllure* Allure() { return nullptr; }
    /// The middle of its body, from which distances are measured.
    virtual Vec2 RealPosition() const = 0;
    /// The point on the ground where it stands.
    virtual Vec2 RootPosition() const = 0;
    /// The distance from the middle of its body to where a blow lands.
    virtual float BeAttackDisance() const = 0;

    /// `damageValue` is final, see `CalcUtility::GetDamage`. `trap` is only given for a trap's own attacks.
    /// With `overrideHitParticleRate`, `overrideRate` percent of the hits show their effect.
    virtual void BeAttack(float damageValue, UnitDeathReason reason, IHittable* source = nullptr,
                          const TrapEntityIDAndAttackTime* trap = nullptr,
                          bool overrideHitParticleRate = false, float overrideRate = 0.0f) = 0;
    virtual void Die(UnitDeathReason reason) = 0;
    virtual void DrawHpBar() = 0;
    virtual void DrawDamageTextUI() {}
    virtual void PlaySound(AttackType) {}
};

/// Returns what the collider belongs to, or null when that can't be hit. Fast enough for hundreds of calls a
/// frame.
IHittable* FindHittable(const Collider& collider);

/// Points at a target. Becomes null when the target was destroyed, or was reused for another life.
class HittableRef {
public:
    HittableRef() = default;
    HittableRef(IHittable* target) : target(target) {
        if (target) life = &target->DependenceObject();
    }
    IHittable* Get() const { return life ? target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    /// Throws when there is no target, as a `Ref` does.
    IHittable* operator->() const {
        IHittable* const there = Get();
        if (!there) ThrowNoTarget();
        return there;
    }
    IHittable& operator*() const { return *operator->(); }

private:
    IHittable* target = nullptr;
    Ref<Component> life;
};
