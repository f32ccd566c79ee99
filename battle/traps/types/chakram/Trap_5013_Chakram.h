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
    /// A blade that falls into `splitNum` at its first target, when that is two or more.
    Projectile_5013_Chakram* GenerateProjectile(Vec2 position, Vec2 direction, int splitNum);

protected:
    void AttackStateEnter() override;
    void AttackTrigger() override;
    void AttackAnimationComplete() override { ChangeState(StateAfterAttack()); }
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    int bounceNum = 2;
    int strongBounce = 0;  // the number of the one that deals `strongFactor`
    float strongFactor = 1.0f;
    float keenShare = 0.0f;      // of its attack, on top of everything else
    float helplessShare = 0.0f;  // more against the stunned and the slowed
    float healthShare = 0.0f;    // of the target's full health
    float healthMost = 0.0f;     // of its own attack
    int splitCount = 0;
    int luckyPercent = 0;
    float luckyShare = 0.0f;
};
REGISTER_COMPONENT(Trap_5013_Chakram);
