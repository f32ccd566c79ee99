#pragma once

#include <optional>

#include "battle/IAllure.h"
#include "battle/traps/Trap.h"
#include "battle/units/UnitHpBar.h"
#include "core/pools/RecycleParticle.h"
#include "engine/base/Registration.h"

class BoxCollider;

/// Closes a floor tile. It never attacks; enemies break it, with its durability in place of health, and it
/// crushes units that stand where it is built.
class Trap_Barricade final : public Trap, public IHittable, public IAllure {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    void Recycle() override;
    void SetSilence(float) override {}  // there is nothing to switch off

    // As a target
    Component& DependenceObject() override { return *this; }
    int UniqueId() const override { return uniqueId; }
    float CurrentHp() const override { return curDurable; }
    float MaxHp() const override { return levelDurable; }
    bool IsDie() const override { return curDurable <= 0.0f || !IsActive() || isReviveing; }
    bool HasAllureAbility() const override { return GetTier(1, 2) || GetTier(2, 1); }
    bool IsTargetable() const override { return isUnitATKTarget; }
    void SetTargetable(bool isTargetable) override { isUnitATKTarget = HasAllureAbility() || isTargetable; }
    CampType GetCampType() const override { return CampType::Player; }
    IAllure* Allure() override { return this; }
    int AllureValue() const override { return allureValue; }
    Vec2 RealPosition() const override { return GetObject().Position(); }
    Vec2 RootPosition() const override { return GetObject().Position(); }
    float BeAttackDisance() const override { return 0.7f; }
    void BeAttack(float damageValue, UnitDeathReason reason, IHittable* source = nullptr,
                  const TrapEntityIDAndAttackTime* trap = nullptr, bool overrideHitParticleRate = false,
                  float overrideRate = 0.0f) override;
    void Die(UnitDeathReason reason) override;
    void DrawHpBar() override;

    /// Raises the damage that the barricade can bear by that share of a new one's.
    void AddDurable(float share);

    /// Called for every hit that it survives, with the damage and the attacker.
    CallBack<float, IHittable*> OnBeAttack;
    float curDurable = 0.0f;
    float levelDurable = 0.0f;  // when whole
    bool invincible = false;

    void OnCreate() override;
    void OnFrame() override;

protected:
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    float DurableAtCard() const;
    void Crush();
    void Explode();
    void ShowDamage();

    void LimitWorth();
    void Mend();
    void BeginRevive();
    void Revive();
    void EndRevive();
    void CarryAnotherTrap();

    float durable = 0.0f;                  // as built
    float durableBonus = 0.0f;             // shares won by traits and equipment
    int goldBonus = 0;                     // blood stones a second
    float everySecondDurableBonus = 0.0f;  // share of it that mends in a second
    float selfFlagTime = 0.0f;             // game time of the last second that counted
    float reviveTime = 0.0f;               // seconds
    float reviveProgess = 0.0f;
    bool isReviveing = false;
    bool isUnitATKTarget = false;
    bool isWaitBuild = false;       // built before the battle began
    bool bounsTierTillEnd = false;  // has earned blood stones since before the battle
    int allureValue = 0;
    int buildCost = 0;
    int uniqueId = 0;
    BoxCollider* m_collider = nullptr;
    std::optional<UnitHpBar> hpBar;
    Ref<RecycleParticle> rebuildEffect;
};
REGISTER_COMPONENT(Trap_Barricade);
