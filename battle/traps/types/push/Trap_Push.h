#pragma once

#include <set>

#include "battle/traps/IIgnoreCoolDownTrap.h"
#include "battle/traps/Trap.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"

class ParticleSystem;

/// Punches all units in front of it away. It hurts enemies when there is a wall behind them.
class Trap_Push final : public Trap, public IIgnoreCoolDownTrap {
public:
    CallBack<Unit&> OnPushUnitOnWall;

    void OnCreate() override;

protected:
    void AttackStateEnter() override;
    void AttackTrigger() override;
    void AttackAnimationComplete() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    bool IsWallAhead() const;
    void Punch(Unit& unit, bool isWallAhead);
    void DieGoldBonus(Unit& unit);

    float bonusATK = 0.0f;
    int goldBonus = 0;  // further blood stones for enemies that it has pushed
    std::set<int, std::less<>, RecycledAllocator<int>> hitUnits;  // ids of these enemies
    ParticleSystem* puff = nullptr;
};
REGISTER_COMPONENT(Trap_Push);
