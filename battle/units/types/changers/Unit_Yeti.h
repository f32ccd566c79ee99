#pragma once

#include "battle/units/Unit.h"

/// Once in its life, when it is wounded, it roars: traps around it stand still, it heals, and it is faster
/// from then on.
class Unit_Yeti final : public Unit {
public:
    void OnFrame() override;

    float launchSkillHpRatio = 0.4f;
    float recoverHpRatio = 0.3f;
    float recoverDuration = 2.4f;  // seconds, like the next two
    float silenceDuration = 5.0f;
    float banOperationDuration = 2.0f;
    int silenceRange = 5;  // side of the square, in tiles
    float speedUpValue = 0.5f;

protected:
    void SkillReleaseStateEnter() override;
    void SkillReleaseStateExit() override;
    void HandleEvent(std::string_view event) override;

private:
    void SkillTrigger();
    Routine BeginRecoverHp();

    bool isLaunchSkill = false;

    DERIVED_FIELDS(Unit_Yeti, Unit, launchSkillHpRatio, recoverHpRatio, recoverDuration, silenceDuration,
                   banOperationDuration, silenceRange, speedUpValue);
};
REGISTER_COMPONENT(Unit_Yeti);
