#pragma once

#include "battle/map/MapFollower.h"
#include "battle/traps/shared/FoldingTrap.h"
#include "battle/traps/shared/GrowingDamage.h"
#include "engine/base/Gradient.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"

class LineRenderer;

/// Hurls its axe round its wall. Each turn strikes all enemies in the circle once, and knocks them sideways.
class Trap_5020_Axe final : public FoldingTrap, public MapFollower {
public:
    /// Sets the way it looks and whirls: left or right. The ring calls this only after `Init`.
    void BuildingByDir(Direction dir) override;
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    /// Adds turns to each whirl.
    void AddAttackCount(int more) { turns += std::max(more, 0); }

    bool isFreeze = false;  // its ice freezes instead of chilling

    Gradient axe_gradient_3_1;  // of the trail, with fire
    Gradient axe_gradient_3_2;  // with ice

    void OnFrame() override;
    void FollowMap(const ShiftAt& shiftAt) override { detectUnitPosition += shiftAt(detectUnitPosition); }

protected:
    void IdleStateHandle() override;
    void AttackReadyStateEnter() override;
    void AttackReadyStateHandle() override;
    void AttackReadyStateExit() override;
    void AttackStateEnter() override;
    void AttackStateHandle() override;
    void AttackStateExit() override;
    void ReloadStateEnter() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    enum class Phase { WindUp, Whirl, SlowDown, Rest };

    /// The state of one attack.
    struct Swing {
        Phase phase = Phase::WindUp;
        float seconds = 0.0f;  // in the phase; while it whirls, in the turn
        float angle = 0.0f;    // degrees from up, anticlockwise
        int atkCount = 0;      // whole turns so far
        bool isKillUnit = false;
    };

    /// Returns 1 for anticlockwise, -1 for clockwise.
    float Sense() const { return direction == Direction::Left ? 1.0f : -1.0f; }
    void Whirl();
    void EndTurn();
    void Chop(Unit& unit, Vec2 away);
    void BeginPhase(Phase phase);
    void ShowAxe(float trailShare);
    void MatchLook();

    int turns = 1;
    float atkRadius = 1.8f;
    Vec2 detectUnitPosition;
    float aimSeconds = 0.0f;
    Swing swing;
    RecycledVector<int> curRatateUnits;  // ids of units that this turn has struck

    GrowingDamage growingDamage;  // grows while the battle runs
    float buffEffect = 0.0f;      // of fire: share of the blow; of ice: share of the speed
    float buffDuration = 0.0f;
    float cc_4_2_once_addTimeRatio = 0.0f;  // share of its cool-down for each turn
    float cc_4_2_max_addTimeMaxRatio = 0.0f;

    Object* atkRoot = nullptr;
    LineRenderer* trail = nullptr;

    DERIVED_FIELDS(Trap_5020_Axe, Trap, axe_gradient_3_1, axe_gradient_3_2);
};
REGISTER_COMPONENT(Trap_5020_Axe);
