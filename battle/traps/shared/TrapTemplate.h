#pragma once

#include "battle/traps/Trap.h"
#include "engine/base/Registration.h"

/// The smallest kind of trap, to begin a new one from: it rises, looks for a target and writes to the log.
class TrapTemplate final : public Trap {
public:
    static constexpr std::string_view trapName = "TestTrapLand";

protected:
    /// Throws when the figure lacks a clip.
    void GetAnimation() override;
    void AttackReadyStateEnter() override;
    void AttackTrigger() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;
};
REGISTER_COMPONENT(TrapTemplate);
