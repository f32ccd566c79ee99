#pragma once

#include "battle/units/Unit.h"

/// Throws itself into water beside its way and leaves a bridge, or runs at a barricade. Every end but the
/// bridge is a blast.
class Unit_Builder final : public Unit {
public:
    void Init(const UnitSheet& sheet) override;
    void OnFrame() override;

protected:
    void UpdateState() override {
        if (cautionSeconds <= 0.0f) Unit::UpdateState();
    }
    void Scout() override;
    void AttackStateEnter() override { Die(UnitDeathReason::Count); }
    void SkillReleaseStateEnter() override;
    void SkillReleaseStateHandle() override;
    void SkillReleaseStateExit() override;
    void HandleEvent(std::string_view event) override;
    void LastDeed() override;

private:
    void CautionEnter();

    Ref<TileBase> buildTarget;
    float cautionSeconds = 0.0f;  // for which it still stands and stares
    bool startMovement = false;
    bool hasBuilt = false;
};
REGISTER_COMPONENT(Unit_Builder);
