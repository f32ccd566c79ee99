#pragma once

#include "battle/units/Unit.h"

/// Sinks down when it is beaten and stands up again, each time with less of its health.
class Unit_Pharaoh final : public Unit {
public:
    bool IsDie() const override { return recovering || Unit::IsDie(); }

    int reviveCount = 3;             // lives in all
    float recoverPerSecond = 0.35f;  // share of its health

protected:
    bool MayDie(UnitDeathReason reason) override;
    void LastDeed() override { revival.Stop(); }

private:
    Routine Revive();
    /// Plays a clip and returns how many seconds it takes.
    float Play(std::string_view clip, bool isLoop);

    Routine revival;
    int reviveProcess = 0;  // lives lost
    bool recovering = false;

    DERIVED_FIELDS(Unit_Pharaoh, Unit, reviveCount, recoverPerSecond);
};
REGISTER_COMPONENT(Unit_Pharaoh);
