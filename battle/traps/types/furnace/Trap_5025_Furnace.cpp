/*
 * Runs timed bursts of fire: Idle goes to Attack once the game is in play, Attack ticks until its
 * time is up, and Reload leads back to Attack. A tick hands the enemies in range to Scorch, which
 * ignites those without a running burn from this furnace and then renews the short effects.
 * hitDelayUnits remembers who still burns. It is counted down in OnFrame, outside the states, so
 * burns also run out between bursts.
 */
#include "battle/traps/types/furnace/Trap_5025_Furnace.h"

#include <algorithm>

#include "battle/map/MapConstants.h"
#include "battle/traps/shared/TrapEffects.h"
#include "battle/units/Unit.h"
#include "battle/units/UnitStateSystem.h"
#include "core/pools/ActorDefine.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundDefine.h"
#include "core/state/GameManager.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/RecycledFunction.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/puppet/Puppet.h"
#include "engine/time/FrameTime.h"

namespace {

constexpr float TickSeconds = 0.1f;

// Runs when a burn state ends. If the unit outlived the burn, or is gone altogether, nothing
// happens; if it is dead, it bursts and hurts foes within half a tile.
void PopIfDead(const Ref<Unit>& unit, const TrapBlow& blast) {
    if (!unit || !unit->IsDie()) return;
    const Vec2 place = unit->RealPosition();
    EffectManager::Instance().PlayEffect(EffectDefine::EF_EXPLODE_ROCKET_SMALL, place);
    Trap::HitUnitWithCirle<IHittable>(place, MapConstants::TileHalfSize, ActorDefine::ALL_HITTABLE_LAYER,
                                      [&](IHittable& target) {
                                          if (IsFoe(target, TrapUsableRange::All)) blast.Deal(target);
                                      });
}

}  // namespace

void Trap_5025_Furnace::Init(const TrapSheet& sheet, Vec2 facing) {
    FoldingTrap::Init(sheet, facing);
    atkTime = CardValue(sheet.param1);
    // The second parameter is the number of a state row, not a length; the burn's seconds come
    // from that row.
    burnDuration = StateRow(Truncate(CardValue(sheet.param2))).stateTime;
    furnaceParticle = GetObject().GetChild("breath").Find<ParticleSystem>();
    groundFire = GetObject().GetChild("groundFire").Find<ParticleSystem>();
}

// ---- Its bursts

void Trap_5025_Furnace::IdleStateHandle() {
    if (GameManager::Instance().GameState() == GameStateStruct::Gaming) ChangeState(TrapState::Attack);
}

void Trap_5025_Furnace::AttackStateEnter() {
    atkTimer = atkInterTimer = 0.0f;
    skeletonAnimation->Play(attack);
    PlaySound(SoundDefine::trap_5025_atk);
    ShowFlame();
}

/// Fills the range with flames. A wall can cut it short.
void Trap_5025_Furnace::ShowFlame() {
    constexpr float Margin = 0.5f, FlamesPerArea = 5.0f;
    // The time that the fastest particle needs to cross the range: 4 units at speed 8 take 0.5 s,
    // so lives run from 0.3 to 0.5 s and the flames end about where the range does.
    const float seconds = Range().length / furnaceParticle->speed.high;
    furnaceParticle->life = {0.6f * seconds, seconds};
    furnaceParticle->GetObject().SetPosition(skeletonAnimation->BonePosition("mouth"));
    furnaceParticle->Play();
    groundFire->GetObject().SetPosition(AttackOrigin());
    groundFire->GetObject().SetRotation(0.0f);
    const Vec2 size = Range().Size() - Vec2{Margin, Margin};
    // The rotation was set to zero, so the box must be turned by swapping its sides: 1.5 by 3.5
    // becomes 3.5 by 1.5 when the trap faces sideways.
    groundFire->shapeSize = trapOrientation.x == 0.0f ? size : Vec2{size.y, size.x};
    // The rate grows with the area, so that long ranges don't look thinner: 2 by 4 units give 40.
    groundFire->rate = FlamesPerArea * Range().width * Range().length;
    groundFire->Play();
}

void Trap_5025_Furnace::AttackStateHandle() {
    atkTimer += Time().delta;
    atkInterTimer += Time().delta;
    if (atkInterTimer >= TickSeconds) {
        HitEnemiesInRange([this](Unit& unit) { Scorch(unit); });
        // Must come after the hits, because listeners read AtkInterTimer() during them. The timer
        // restarts at zero without carrying a rest: with frames of 0.04 s a tick falls at 0.12 s,
        // and the listeners are given 0.12.
        atkInterTimer = 0.0f;
    }
    if (atkTimer >= atkTime) ChangeState(TrapState::CoolDown);
}

void Trap_5025_Furnace::AttackStateExit() {
    furnaceParticle->Stop();
    groundFire->Stop();
    // A last strike at whoever is in range as the burst ends: 50 attack with a ratio of 1.5 passes
    // 75 to Strike.
    if (GetTier(3, 1)) {
        EffectManager::Instance().PlayEffect(EffectDefine::EF_5025_EFFECT, AttackOrigin() + Vec2{0.0f, 0.3f});
        HitEnemiesInRange([this](Unit& unit) { Strike(unit, GetATK() * cc_3_1_cdDmgRatio); });
    }
    FoldingTrap::AttackStateExit();
}

void Trap_5025_Furnace::ReloadStateEnter() {
    skeletonAnimation->Play(reload, PlayMode::Once, [this] { ChangeState(TrapState::Attack); });
}

// ---- Burning enemies

void Trap_5025_Furnace::Scorch(Unit& unit) {
    // An entry for this unit means that its burn still runs, so it isn't set alight again until
    // CountDownBurns has removed it.
    if (std::ranges::count(hitDelayUnits, Ref(unit), &DelayUnit::unit) == 0) SetAlight(unit);
    // Being set alight may already have killed it, and the listeners and states below are meant
    // for living units.
    if (unit.IsDie()) return;
    OnCastUnitPerFrame(unit);
    // This state and the next last 0.1 s, one tick, so they fade soon after the unit leaves the
    // flames.
    if (GetTier(2, 1))
        unit.AddSuperpoState(StateType::SuperPositionSlow, cc_2_1_slowValue, TickSeconds, false);
    if (GetTier(3, 2))
        unit.AddFixedState(StateType::ArmorPenetration, cc_3_2_armorValue, TickSeconds, "AUTO");
}

void Trap_5025_Furnace::SetAlight(Unit& unit) {
    hitDelayUnits.push_back({unit, burnDuration});
    if (GetTier(2, 2)) unit.OnDie += {this, &Trap_5025_Furnace::UnitDieAddGold};  // the first tick may kill
    const float total = GetATK() * cc_4_1_burnMuitople;
    if (GetTier(4, 2)) {
        // Attack and record are fixed at ignition and copied into the callback, which therefore
        // needs nothing from the trap when the burn ends later.
        const TrapBlow blast{GetATK() * cc_4_2_bombDmgRatio, AttackType::Explode, -1, Record()};
        unit.stateSystem->AddSuperpoState(
            StateType::Burn, BurnPerSecond(total, burnDuration), burnDuration, false,
            {.onDisable = RecycledFunction{
                 [burning = Ref(unit), blast](StateType, float) { PopIfDead(burning, blast); }}});
    } else {
        Ignite(unit, total, burnDuration);
    }
    OnUnitAddState(unit);
}

void Trap_5025_Furnace::OnFrame() {
    FoldingTrap::OnFrame();
    CountDownBurns();
}

void Trap_5025_Furnace::CountDownBurns() {
    for (auto& [unit, delayTime] : hitDelayUnits) {
        delayTime -= Time().delta;
        // Gold is added only for a death while the burn lasts. Without this step a second ignition
        // would subscribe again, and the bonus could be added twice.
        if (unit && delayTime <= 0.0f && GetTier(2, 2))
            unit->OnDie -= {this, &Trap_5025_Furnace::UnitDieAddGold};
    }
    // Done after the loop, since erasing inside it would invalidate its iterators.
    std::erase_if(hitDelayUnits,
                  [](const DelayUnit& burning) { return !burning.unit || burning.delayTime <= 0.0f; });
}

void Trap_5025_Furnace::UnitDieAddGold(Unit& unit) {
    unit.unitData.killGoldBonus += cc_2_2_killAddGold;
}

void Trap_5025_Furnace::LearnTrait(int trait, const TrapCharacter& row) {
    switch (trait) {
        case Trait(1, 1):
            atkTime += row.param1;
            break;
        case Trait(1, 2):
            UniversalAttackChange(row.attackUp);
            break;
        case Trait(2, 1):
            cc_2_1_slowValue = row.param1;
            break;
        case Trait(2, 2):
            cc_2_2_killAddGold = Truncate(row.param1);
            break;
        case Trait(3, 1):
            cc_3_1_cdDmgRatio = row.param1;
            break;
        case Trait(3, 2):
            cc_3_2_armorValue = row.param1;
            break;
        case Trait(4, 1):
            cc_4_1_burnMuitople = row.param1;
            break;
        case Trait(4, 2):
            cc_4_2_bombDmgRatio = row.param1;
            break;
    }
}
