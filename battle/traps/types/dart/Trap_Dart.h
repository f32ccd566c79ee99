#pragma once

#include "battle/map/MapFollower.h"
#include "battle/traps/IIgnoreCoolDownTrap.h"
#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"

/// Throws darts at enemies that come into view.
class Trap_Dart final : public Trap, public IIgnoreCoolDownTrap, public MapFollower {
public:
    void Hit(Projectile& projectile, IHittable& target) override;

    void OnCreate() override;
    void FollowMap(const ShiftAt& shiftAt) override { projectilePoint += shiftAt(projectilePoint); }

protected:
    bool SightDetect() override;
    void AttackTrigger() override;
    void AttackAnimationComplete() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void GenerateProjectile(const Object& launcher);
    float HitValue() const;

    /// What its traits have given it in this life.
    struct Learnt {
        float bonusATK = 0.0f;
        float comboDamageBonus = 0.0f;  // for hitting the same target again
        float frozenValue = 0.0f;
        float frozenSeconds = 0.0f;
        float everyKillUnitATKBonus = 0.0f;
        float killUnitMax = 0.0f;
        float killATKBonus = 0.0f;
        int projectileSkinId = 0;
    };

    Learnt learnt;
    int lastUnitId = 0;
    bool isLeftNext = false;
    Vec2 projectilePoint;  // where it aims
    Object* left = nullptr;
    Object* right = nullptr;
};
REGISTER_COMPONENT(Trap_Dart);
