/*
 * Declares the common base of bombs that lure: to enemies it is a target with health, and to the
 * skill system a bomb with a delay. Subclasses must supply OnHit and a lure value, and an override
 * of Init or OnFrame has to call the one here.
 */
#pragma once

#include <optional>

#include "battle/IAllure.h"
#include "battle/IHittable.h"
#include "battle/TrapEntityIDAndAttackTime.h"
#include "battle/UnitDeathReason.h"
#include "battle/units/UnitHpBar.h"
#include "battle/units/skills/BaseBomb.h"
#include "engine/scene/Component.h"

/// Something that lures enemies, and blows up after its delay or when they have broken it.
class LureBomb : public BaseBomb, public IHittable, public IAllure {
public:
    Component& DependenceObject() override { return *this; }
    int UniqueId() const override { return uniqueId; }
    float CurrentHp() const override { return curHp; }
    float MaxHp() const override { return maxHp; }
    // Health is 0 until Init has run, so the bomb counts as dead before that.
    bool IsDie() const override { return IsOver() || curHp <= 0.0f; }
    bool HasAllureAbility() const override { return true; }
    bool IsTargetable() const override { return isUnitTarget; }
    // Only stores the flag for those who ask. BeAttack doesn't look at it, so blows still do
    // damage while it is false.
    void SetTargetable(bool isTargetable) override { isUnitTarget = isTargetable; }
    CampType GetCampType() const override { return CampType::Player; }
    IAllure* Allure() override { return this; }
    Vec2 RealPosition() const override { return Place(); }
    Vec2 RootPosition() const override { return Place(); }
    float BeAttackDisance() const override { return 0.35f; }
    void OnFrame() override;
    void BeAttack(float damageValue, UnitDeathReason reason, IHittable*, const TrapEntityIDAndAttackTime*,
                  bool, float) override;
    void Die(UnitDeathReason) override;
    void DrawHpBar() override;

protected:
    void Init() override;
    /// Does to one foe what the blast does.
    virtual void OnHit(IHittable& target) = 0;

private:
    void Launch() override;

    float curHp = 0.0f;
    float maxHp = 0.0f;
    int uniqueId = 0;
    // Counts frames, so that OnFrame can space out its searches for enemies to lure.
    int findCount = 0;
    bool isUnitTarget = true;
    // Empty until Init builds it from the child object, so DrawHpBar and BeAttack need Init to
    // have run.
    std::optional<UnitHpBar> hpBar;
};
