#pragma once

#include <optional>

#include "battle/traps/Trap.h"
#include "battle/traps/shared/ChainTargets.h"
#include "battle/traps/types/lightning/ILightningLauncher.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"

class Projectile_Harpoon;

/// Hooks an enemy and drags it back. Its attack lasts until the last harpoon has returned.
class Trap_Harpoon final : public Trap, public ILightningLauncher {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    void Recycle() override;

    // Called by its harpoons
    void Hit(Projectile& projectile, IHittable& target) override;
    void OnPullUnit(Vec2 way, Unit& unit);
    void OnUnitTriggerOrigin(Unit& unit);
    void PullOver();
    Vec2 FirePoint() const { return TrapCenter() + trapOrientation * 0.45f; }

    Component& DependenceObject() override { return *this; }
    int LaunchCount() const override { return curLightningCount; }
    void SetLaunchCount(int count) override { curLightningCount = count; }
    Unit* FindAttackObject(int currentId, Vec2 position) override;
    void OnLightningLaunch(Unit& unit, Vec2 origin, bool isSingle) override;
    void EndLightning() override;
    void ClearRecord() override { hitUnit.Clear(); }

    int extraLinkUnit = 0;              // further units tied to each hooked one
    float pullDamageMultiplier = 0.0f;  // share of its attack a second, for units on two ropes
    float pullDuration = 0.0f;          // seconds

protected:
    void AttackStateEnter() override;
    void AttackStateHandle() override;
    void AttackTrigger() override;
    void ReloadStateEnter() override;
    void SilenceStateEnter() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void Fire(float aside);
    void Recall();
    void Tear(Unit& unit);
    void Shock(Unit& unit);

    struct Volley {
        int fired = 0;
        int returned = 0;
        int killed = 0;                  // by the hook itself
        std::optional<float> resetTime;  // game time at which it reloads without cooling down
    };
    Volley volley;
    RecycledVector<Ref<Projectile_Harpoon>> projectile_Harpoons;
    ChainTargets hitUnit;
    int curLightningCount = 0;
    float damageFlagTime = -1.0f;  // game time of the last tear, of any unit

    int maxProjectileCount = 1;
    float cc_1_2_ResetTime = 0.0f;
    float cc_2_1_OnUnitTriggerOriginDamageMultiplier = 0.0f;  // share of its attack
    float cc_3_1_TearExtraDamageMultiplier = 0.0f;            // share of a tear, on a single rope as well
    float cc_3_2_ExtraHpDamageMultiplier = 0.0f;
    float cc_3_2_ExtraHpDamageMax = 0.0f;
    float cc_4_2_LightningDamageMultiplier = 0.0f;
    int cc_4_2_LightningCount = 0;  // strikes in a whole volley
};
REGISTER_COMPONENT(Trap_Harpoon);
