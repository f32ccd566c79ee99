#include "battle/traps/types/shockwave/Trap_5027_ShockWave.h"

#include <algorithm>

#include "battle/map/decorations/Decoration_Bride.h"
#include "battle/map/tiles/Tile_Destroyable.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

constexpr LayerMask ShakenLayers =
    ActorDefine::TRAP_ATK_LAYER | MaskOf(ObjectLayer::Default, ObjectLayer::Wall);
constexpr int NoComboSource = -1;
constexpr int BreakerAchievement = 4226;

/// Shocks never hurt barricades, so the hammer has to know them.
bool IsBarricade(IHittable& target) {
    return target.DependenceObject().GetObject().HasTag(ActorDefine::BARRICADE_TAG);
}

bool HoldsTreasure(IHittable& obstacle) {
    return dynamic_cast<Tile_Destroyable*>(&obstacle) || dynamic_cast<Decoration_Bride*>(&obstacle);
}

}  // namespace

bool Trap_5027_ShockWave::SightDetect() {
    return GameManager::Instance().GameRunning() &&
           FindEntity<IHittable>(Sight(ShakenLayers), [this](IHittable& seen) {
               return !seen.IsDie() && !IgnoreUnit(seen) && Reaches(seen) && !IsBarricade(seen) &&
                      !IgnoreDecoration(seen.DependenceObject().GetObject());
           });
}

void Trap_5027_ShockWave::AttackTrigger() {
    OnLaunch();
    SoundManager::Instance().PlaySound(AttackOrigin(), SoundDefine::trap_5027_atk, 0, false, 0.7f);
    EffectManager::Instance().PlayEffect(EffectDefine::EF_TRAP_5027_ATTACK, AttackOrigin());
    const PhysicsHits hits = Sight(ShakenLayers);
    const auto enemies = std::ranges::count_if(
        hits, [this](const PhysicsHit& hit) { return EnemyBehind(hit, {}) != nullptr; });
    const bool isStunning = GetTier(4, 2) && enemies <= cc_4_2_checkNum;
    HitEntities<IHittable>(hits, [&](IHittable& target) {
        if (target.IsDie()) return;
        if (Unit* const unit = target.AsUnit()) {
            if (Reaches(*unit) || IsEnemy(*unit)) Shock(*unit, isStunning);
        } else if (!IsBarricade(target)) {
            Crumble(target);
        }
    });
}

void Trap_5027_ShockWave::Shock(Unit& unit, bool isStunning) {
    if (GetTier(1, 2))
        unit.AddSuperpoState(StateType::SuperPositionSlow, cc_1_2_slowValue, cc_1_2_slowTime, false);
    if (GetTier(2, 1)) {
        // The share counts twice on purpose: its row is written for that.
        const TrapBlow blow = Blow(GetATK() * cc_2_1_dmageRatio);
        const float damage = CalcUtility::GetDamage(unit, blow.value, AttackType::Physic, NoComboSource);
        unit.BeAttack(damage * cc_2_1_dmageRatio, UnitDeathReason::Damage, nullptr, &blow.record);
        if (unit.IsDie()) return;
    }
    if (GetTier(3, 2))
        unit.AddFixedState(StateType::Silence, 0.0f, static_cast<float>(cc_3_2_silenceTime), "AUTO");
    if (isStunning) unit.AddFixedState(StateType::Dizziness, 0.0f, cc_4_2_dizzinessTime, "AUTO");
    Push(unit, (unit.RealPosition() - AttackOrigin()) * GetForce(), PushMode::Impulse);
    TossUp(unit);
    OnShockUnit(unit);
}

void Trap_5027_ShockWave::Crumble(IHittable& obstacle) {
    if (GetTier(2, 2) && HoldsTreasure(obstacle) && GetATK() >= obstacle.CurrentHp())
        AddGold(cc_2_2_addGold, obstacle.RealPosition());
    if (Strike(obstacle, GetATK(), AttackType::Physic, NoComboSource))
        AchievementSystem::ReportReached(BreakerAchievement, ++breakCount);
}

void Trap_5027_ShockWave::AddGold(int bonus, Vec2 position) const {
    PayBloodStones(bonus + AllAbility::KillUnitExtraBonus() +
                       RoundHalfEven(AllAbility::AllBloodStoneBonusMultiplier() * static_cast<float>(bonus)),
                   position);
}

void Trap_5027_ShockWave::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
        case Trait(3, 1):
        case Trait(4, 1):
            UniversalForceChange(row.forceUP);
            break;
        case Trait(1, 2):
            cc_1_2_slowValue = row.param1;
            cc_1_2_slowTime = row.param2;
            break;
        case Trait(2, 1):
            cc_2_1_dmageRatio = row.param1;
            break;
        case Trait(2, 2):
            cc_2_2_addGold = Truncate(row.param1);
            break;
        case Trait(3, 2):
            cc_3_2_silenceTime = Truncate(row.param1);
            break;
        case Trait(4, 2):
            cc_4_2_checkNum = Truncate(row.param1);
            cc_4_2_dizzinessTime = row.param2;
            break;
    }
}
