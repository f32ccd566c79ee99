#pragma once

#include "battle/traps/IIgnoreCoolDownTrap.h"
#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"

class Projectile_5013_Chakram;

/// Throws a blade that bounces from enemy to wall to enemy.
class Trap_5013_Chakram final : public Trap, public IIgnoreCoolDownTrap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    void Hit(Projectile& projectile, IHittable& target) override;
    /// Throws a blade that splits into `splitNum` at its first target, when that is two or more.
    Projectile_5013_Chakram* GenerateProjectile(Vec2 position, Vec2 direction, int splitNum);

protected:
    void AttackStateEnter() override;
    void AttackTrigger() override;
    void AttackAnimationComplete() override { ChangeState(StateAfterAttack()); }
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    int bounceNum = 2;
    int cc_2_1_TriggerNum = 0;  // number of the bounce that deals `cc_2_1_isFirst300HitRatio`
    float cc_2_1_isFirst300HitRatio = 1.0f;
    float cc_1_2_atkGainRatio = 0.0f;       // share of its attack, on top of everything else
    float cc_2_2_BuffAtkGainRatio = 0.0f;   // share more against stunned and slowed units
    float cc_3_2_TargetMaxHpRatio = 0.0f;   // share of the target's full health
    float cc_3_2_TargetAtkMaxRatio = 0.0f;  // the most, as a share of its own attack
    int cc_4_1_SplitNum = 0;
    int cc_4_2_TriggerRatio = 0;
    float cc_4_2_Trigger600HitRatio = 0.0f;
};
REGISTER_COMPONENT(Trap_5013_Chakram);
