#pragma once

#include <optional>

#include "battle/traps/Trap.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"

/// Opens a hole for a while, which draws all units around into a whirl. It hurts nobody, unless its traits do
/// something to the units that are caught at the end.
class Trap_5016_Blackhole final : public Trap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    /// Returns the units that it pulls; during `OnAttractOver`, those that were caught in the middle.
    const RecycledVector<Ref<Unit>>& AttractUnitList() const { return lastMonsters; }

    CallBack<> OnAttractOver;
    CallBack<> OnBeginCoolDown;

    void OnFrame() override;
    void OnFixedStep() override;

protected:
    bool SightDetect() override;
    void AttackStateEnter() override;
    void AttackStateHandle() override;
    void AttackStateExit() override;
    void CoolDownStateEnter() override;
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    void AttractFiexdProess();
    void AttractFiexdExitProess();
    void AlwaysLittleAttracProess();
    Vec2 SwirlOf(const Unit& unit, std::size_t crowd) const;

    void HastenNeighbours() const;
    void Swallow();
    void Squeeze();
    void SpitOut();

    void AnimateHole();
    void SetParColor(Color color);

    float attract = 0.0f;  // seconds of a pull
    float attractTimer = 0.0f;
    RecycledVector<Ref<Unit>> lastMonsters;
    std::optional<bool> clockwise;  // decided by the first unit that it pulls

    float cc_2_2_onceReduceCD = 0.0f;  // share of a neighbour's cool-down for each unit that is caught
    float cc_2_2_MaxReduceCDRatio = 0.0f;
    int cc_3_1_killMonsterNum = 0;
    float cc_3_2_monsterHpRatio = 0.0f;
    float cc_4_1_minPowerRatio = 0.0f;
    float cc_4_1_maxPowerRatio = 0.0f;

    Object* hole = nullptr;
    float holeSize = 0.0f;  // 1: as large as the range
};
REGISTER_COMPONENT(Trap_5016_Blackhole);
