#pragma once

#include "battle/map/MapFollower.h"
#include "battle/units/Unit.h"

/// Shoots from afar, when nothing is in the way.
class Unit_Marksman final : public Unit, public MapFollower {
public:
    void FollowMap(const ShiftAt& shiftAt) override { targetHittablePos += shiftAt(targetHittablePos); }

protected:
    void AttackStateEnter() override;
    void AttackStateExit() override;
    void AttackTrigger() override;

private:
    Vec2 targetHittablePos;  // where the target was last seen
    bool isSeekingView = false;
};
REGISTER_COMPONENT(Unit_Marksman);
