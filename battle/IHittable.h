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

/// Can be targeted and damaged: units, barricades, breakable tiles, boxes, decoys. `FindHittable` gives what
/// a physics query has hit. Hold it by `HittableRef`: a hit may end it.
class IHittable : public IObject, public DamageTarget {
public:
    /// Another one for each life, see `BattleContext::NextUniqueId`.
    virtual int UniqueId() const = 0;
    virtual float CurrentHp() const = 0;
    virtual float MaxHp() const = 0;
    /// None for whatever isn't a figure.
    virtual Unit* AsUnit() { return nullptr; }
    virtual bool HasAllureAbility() const { return false; }
    /// Whether units look for it.
    virtual bool IsTargetable() const = 0;
    virtual void SetTargetable(bool isTargetable) = 0;
    virtual CampType GetCampType() const = 0;
    virtual IBuffHolder* BuffHolder() { return nullptr; }
    virtual IAllure* Allure() { return nullptr; }
    /// The middle of its body, from which distances are measured.
    virtual Vec2 RealPosition() const = 0;
    /// Where it stands.
    virtual Vec2 RootPosition() const = 0;
    /// From the middle of the body to where a blow lands.
    virtual float BeAttackDisance() const = 0;

    /// `damageValue` is final, see `CalcUtility::GetDamage`. `trap` is there for a trap's own attacks only.
    /// With `overrideHitParticleRate`, `overrideRate` percent of the hits show their effect.
    virtual void BeAttack(float damageValue, UnitDeathReason reason, IHittable* source = nullptr,
                          const TrapEntityIDAndAttackTime* trap = nullptr,
                          bool overrideHitParticleRate = false, float overrideRate = 0.0f) = 0;
    virtual void Die(UnitDeathReason reason) = 0;
    virtual void DrawHpBar() = 0;
    virtual void DrawDamageTextUI() {}
    virtual void PlaySound(AttackType) {}
};

/// What stands behind a collider; none when it can't be hit. Quick enough for hundreds of times a frame.
IHittable* FindHittable(const Collider& collider);

/// Turns false when its target was destroyed or lives another life by now.
class HittableRef {
public:
    HittableRef() = default;
    HittableRef(IHittable* target) : target(target) {
        if (target) life = &target->DependenceObject();
    }
    IHittable* Get() const { return life ? target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    IHittable* operator->() const { return Get(); }
    IHittable& operator*() const { return *Get(); }

private:
    IHittable* target = nullptr;
    Ref<Component> life;
};
