#pragma once

#include "battle/units/Unit.h"

/// Sinks down when he is beaten and stands up again, each time with a share of his health less.
class Unit_Pharaoh final : public Unit {
public:
    bool IsDie() const override { return recovering || Unit::IsDie(); }

    int reviveCount = 3;             // lives in all
    float recoverPerSecond = 0.35f;  // share of his health

protected:
    bool MayDie(UnitDeathReason reason) override;
    void LastDeed() override { revival.Stop(); }

private:
    Routine Revive();
    /// Answers how many seconds the clip takes.
    float Play(std::string_view clip, bool isLoop);

    Routine revival;
    int reviveProcess = 0;  // lives lost
    bool recovering = false;

    DERIVED_FIELDS(Unit_Pharaoh, Unit, reviveCount, recoverPerSecond);
};
REGISTER_COMPONENT(Unit_Pharaoh);
