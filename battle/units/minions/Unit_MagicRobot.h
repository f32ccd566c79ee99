#pragma once

#include "battle/units/minions/Minion.h"

/// The player's robot: it shoots at enemies that come near, and may win over those that it would kill.
class Unit_MagicRobot final : public Minion {
public:
    void InitMagicRobot(const UnitSheet& sheet, Vec2 position, float hpMultiplier, float atkMultiplier,
                        float recoverShare, std::string_view skinName, int odds);

    // What its trap has learnt
    bool attackWithBuff = false;  // its hits give `buffType`
    StateType buffType = StateType::None;
    float buffDuration = 0.0f;
    bool nearExplodeDetect = false;  // enemies that it kills explode
    int changeCampOdds = 0;          // percent
    bool changeInvincible = false;   // enemies that it wins over can't be hurt, and strike harder

protected:
    void Scout() override;
    bool Chase() override;
    void IdleStateHandle() override;
    void AttackStateEnter() override;
    void AttackTrigger() override;

private:
    void Hit(IHittable& target);
    bool DrawsConversion(const Unit& victim) const;
    void ChangeUnit(Unit& unit);
    void OnAttackUnitDie(Unit& victim);
};
REGISTER_COMPONENT(Unit_MagicRobot);
