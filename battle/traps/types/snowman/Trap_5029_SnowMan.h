#pragma once

#include <vector>

#include "battle/traps/Trap.h"
#include "core/pools/RecycleParticle.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"

/// Hurts nobody. Enemies that die in its range send it blood stones, and its traits help the traps on the
/// three tiles in front of it.
class Trap_5029_SnowMan final : public Trap {
public:
    void Init(const TrapSheet& sheet, Vec2 facing) override;
    void Recycle() override;

    void OnFrame() override;

protected:
    void LearnTrait(int trait, const TrapCharacter& row) override;

private:
    struct Token {
        Ref<RecycleParticle> picture;
        int amount;
    };
    /// A trap in front of it.
    struct Ward {
        Ref<Trap> trap;
        Ref<RecycleParticle> aura;
    };

    void ScanArea();
    void DieGoldBonus(Unit& unit);
    void OnUnitBeAttack(Unit& unit);
    void FlyTokens();
    void PayPocketMoney();
    void Credit(int amount) const;
    void Rejoice();

    void OnTrapBuild(Trap& trap);
    void OnTrapTierUp(Trap& trap, int cost);
    void OnTrapRecycle(Trap& trap);
    static void Cheer(Ward& ward, float reloadShare, float attackShare);
    void ShowFloorEffect();
    void PlaceEffects();

    std::vector<Ref<TileBase>> tiles;  // the three in front of it
    RecycledVector<Ward> wards;
    RecycledVector<Ref<Unit>> units;  // in its range; it listens to their events
    RecycledVector<Token> flyBloodList;
    Ref<RecycleParticle> floorEffec;
    float goldBonus = 0.0f;  // share of the reward for a kill
    int extraBloodStoneCount = 0;

    float cc_1_1_timer = 0.0f;
    float cc_1_1_timeMax = 0.0f;
    int cc_1_1_goldBonus = 0;  // for each enemy that has died in that time
    int cc_1_1_goldBase = 0;   // when none has
    int cc_1_1_unitCount = 0;
    float cc_1_2_activeProbability = 0.0f;
    float cc_1_2_frozenTime = 0.0f;
    float cc_2_2_reloadUP = 0.0f;
    float cc_3_1_activeProbability = 0.0f;
    int cc_3_1_goldBonus = 0;
    float cc_3_2_atkUp = 0.0f;
    float cc_4_1_goldBonus = 1.0f;  // factor of its income
    int cc_4_2_freeTimes = 0;       // upgrades that it will still pay in full
    float cc_4_2_costMultiplier = 0.0f;
};
REGISTER_COMPONENT(Trap_5029_SnowMan);
