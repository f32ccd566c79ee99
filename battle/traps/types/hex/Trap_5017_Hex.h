#pragma once

#include "battle/traps/Trap.h"
#include "battle/traps/types/hex/HexLines.h"
#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"

#include "battle/units/minions/Unit_Frog.h"

/// Strikes one enemy with magic. An enemy that wouldn't have survived that even in full health becomes a
/// frog.
class Trap_5017_Hex final : public Trap {
public:
    float GetATK() const override { return Trap::GetATK() + cc_2_1_ATKBonus; }
    /// Puts a frog of that kind, or a demon, at that place.
    void Hex(Vec2 position, UnitType unitType, Unit_Frog::FrogType kind);

    CallBack<Vec2> OnKillUnit;  // called with the place of the hexed unit

protected:
    bool SightDetect() override;
    void AttackStateEnter() override;
    void AttackTrigger() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    /// Strikes the unit with the spell; returns true when it was hexed.
    bool Bewitch(Unit& unit, bool isFirst);
    void Chain(Vec2 from, int firstId);
    Unit* FindNearest(Vec2 from, std::span<const int> struck) const;
    void OnGenerationUnitDie(Unit& unit);
    void Pop(Vec2 place);
    void Chill(Vec2 place);

    UnitType generationUnitType = UnitType::Frog;
    Unit_Frog::FrogType frogType = Unit_Frog::FrogType::Normal;
    float cc_2_1_ATKBonus = 0.0f;  // attack won by its spells so far
    float cc_2_1_ConstEverySucceed = 0.0f;
    float cc_3_1_ExplodeDamageMultiplier = 1.0f;  // share of its attack
    float cc_3_2_FrozenDuration = 3.0f;
    float cc_3_2FrozenEffectValue = 0.35f;
    int cc_4_2_LaunchCount = 0;

    Ref<HexLines> lines;

    DERIVED_FIELDS(Trap_5017_Hex, Trap, lines);
};
REGISTER_COMPONENT(Trap_5017_Hex);
