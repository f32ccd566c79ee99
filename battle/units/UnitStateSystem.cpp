/*
 * Runs the timed conditions on a unit, from the moment one is added until it expires or is ended
 * early. Fixed states live in an array slot given by the type's bit, stacking ones in reused slots
 * of a deque, and the mask bringstate tells which types are present in either. Adding checks
 * immunity, shows the effect, fills the slot, applies the consequences and then tells the
 * listeners. OnFrame ticks and expires them, and every ending goes through Disable. Speed and
 * damage bonus are recomputed from the active slots, so a slot must be switched on or off before
 * that.
 */
#include "battle/units/UnitStateSystem.h"

#include <algorithm>
#include <bit>
#include <utility>

#include "battle/map/MapConstants.h"
#include "battle/units/Unit.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "meta/events/achievements/AchievementSystem.h"

namespace {

constexpr StateType SkillBlockingStates = StateType::Silence | StateType::Dizziness | StateType::Freeze |
                                          StateType::Fear | StateType::Sequester | StateType::BeBewitched |
                                          StateType::Chaos;
// PurificationDebuff ends whatever is not listed here, so a new helpful type has to be added or it
// is removed along with the harmful ones.
constexpr StateType Buffs = StateType::Excitement;
constexpr std::string_view OwnEffect = "AUTO";
constexpr int BurnSource = 3;
constexpr int NoSource = -1;

/// The effect that a state shows on the unit unless another one is asked for.
struct StateLook {
    StateType type;
    std::string_view effect;
};
constexpr auto StateLooks = std::to_array<StateLook>({
    {StateType::Burn, EffectDefine::EF_IGNITE},
    {StateType::Frozen, EffectDefine::EF_ICE},
    {StateType::Silence, EffectDefine::EF_SILENT},
    {StateType::Slow, EffectDefine::EF_MUCUS},
    {StateType::ArmorPenetration, EffectDefine::EF_EASY_HURT},
    {StateType::Bleed, EffectDefine::EF_BLEED},
    {StateType::Dizziness, EffectDefine::EF_STUN},
    {StateType::Poisoning, EffectDefine::EF_PRISON},
    {StateType::Electric, EffectDefine::EF_ELECTRIC_CARRY},
    {StateType::SuperPositionSlow, EffectDefine::EF_SLOW},
    {StateType::Freeze, EffectDefine::EF_ICE},
    {StateType::Excitement, EffectDefine::EF_DRUMMER_BUFF_UNIT},
    {StateType::Fear, EffectDefine::EF_FEAR},
    {StateType::BeBewitched, EffectDefine::EF_BEBEWITCHED},
    {StateType::Chaos, EffectDefine::EF_GAMEROLESKILLS_1202_YUN},
});

std::string_view EffectOf(StateType type) {
    for (const StateLook& look : StateLooks) {
        if (look.type == type) return look.effect;
    }
    return {};
}

// The place of the lowest set bit, so 1u << 3 gives 3. The type must be one single flag below
// TypeCount: a mask of several would silently pick the lowest, and None would give 32, beyond the
// arrays.
std::size_t IndexOf(StateType type) {
    return static_cast<std::size_t>(std::countr_zero(static_cast<std::uint32_t>(type)));
}

std::shared_ptr<const UnitStateSystem::Listeners> Kept(UnitStateSystem::Listeners listeners) {
    const bool isAny =
        listeners.onEnable || listeners.onDisable || listeners.onSecond || listeners.onStateChange;
    return isAny ? ShareRecycled(std::move(listeners)) : nullptr;
}

float Now() {
    return GameManager::Instance().gameTime;
}

}  // namespace

void UnitStateSystem::OnCreate() {
    dependenceUnit = GetObject().Parent()->Find<Unit>();
    headNode = GetObject().FindChild("head");
}

// ---- Beginning

void UnitStateSystem::AddFixedState(StateType stateType, float value, float duration,
                                    std::string_view effectName, bool isSticky, Listeners listeners) {
    if (IsImmune(stateType)) return;
    ShowEffect(stateType, effectName);
    bringstate |= stateType;
    State& state = fixedState[IndexOf(stateType)];
    // A refresh overwrites value and time even with smaller ones; only ForEver stays. Going from
    // 0.5 to 0.3 reports a growth of -0.2. BeginFixed is not run again, and the new isSticky and
    // listeners are dropped.
    if (state.isActive) {
        if (state.duration != ForEver) state.duration = duration;
        const float growth = value - std::exchange(state.value, value);
        state.flagTime = Now();
        ApplyStrength(stateType);
        return Tell(state, &Listeners::onStateChange, growth);
    }
    // The time of the last tick stays 0: the first one comes with the next frame.
    state = {stateType, value, duration, Now(), 0.0f, true, isSticky, Kept(std::move(listeners))};
    // The slot is filled first because BeginFixed may find the unit unwilling and end the state
    // again through Disable. That takes the listeners out, so onDisable has then been called and
    // the Tell below stays silent.
    BeginFixed(stateType, value);
    Tell(state, &Listeners::onEnable, value);
}

void UnitStateSystem::AddSuperpoState(StateType type, float value, float duration, bool isSticky,
                                      Listeners listeners) {
    if (IsImmune(type)) return;
    if (type == StateType::Burn || type == StateType::SuperPositionSlow) ShowEffect(type, OwnEffect);
    bringstate |= type;
    // A multiplier of 0.5 turns 4 seconds into 6.
    if (type == StateType::Burn) duration *= 1.0f + AllAbility::BurnStateDurationMultiplier();
    State& state = FreeSuperposition();
    // Unlike in a fixed state, the timer starts at the present time, so the first tick comes a
    // second later. Burn therefore strikes once by itself below.
    state = {type, value, duration, Now(), Now(), true, isSticky, Kept(std::move(listeners))};
    // Disable subtracts Truncate of the same value, and nothing changes the value of a stacked
    // state meanwhile, so the bonus comes out even.
    if (type == StateType::SpringGold) dependenceUnit->unitData.killGoldBonus += Truncate(value);
    if (type == StateType::SuperPositionSlow) UpdateUnitSpeedForState();
    if (type == StateType::Burn) HitUnit(value, BurnSource, UnitDeathReason::Burn);
    Tell(state, &Listeners::onEnable, value);
}

void UnitStateSystem::Tell(const State& state, Listeners::Listener Listeners::*listener, float value) {
    const std::shared_ptr<const Listeners> listeners = state.listeners;
    if (listeners && (*listeners).*listener) ((*listeners).*listener)(state.type, value);
}

bool UnitStateSystem::IsImmune(StateType stateType) const {
    return dependenceUnit->IsDie() ||
           HasState(static_cast<StateType>(dependenceUnit->unitSheet->immuneStateConfig), stateType);
}

// Takes the first ended slot, so the position says nothing about age. The deque does not shrink;
// its length is the largest number of stacked states that were active at once.
UnitStateSystem::State& UnitStateSystem::FreeSuperposition() {
    for (State& state : superpositionState) {
        if (!state.isActive) return state;
    }
    return superpositionState.emplace_back();
}

void UnitStateSystem::BeginFixed(StateType stateType, float value) {
    Unit& unit = *dependenceUnit;
    ApplyStrength(stateType);
    switch (stateType) {
        case StateType::Dizziness:
            TakeOver(stateType, UnitState::Dizziness, true);
            break;
        case StateType::Freeze:
            TakeOver(stateType, UnitState::Freeze, true);
            break;
        case StateType::BlowUp:
            TakeOver(stateType, UnitState::BlowUp, false);
            break;
        case StateType::Fear:
            TakeOver(stateType, UnitState::Fear, false);
            break;
        case StateType::Sequester:
            unit.unitData.moveType = static_cast<MoveType>(Truncate(value));
            unit.SetIgnoreAvoid(true);
            break;
        case StateType::BeBewitched:
            // DefectAttackLayer turns the search to the unit's own camp, and the old target is
            // dropped so that a new one is looked for there.
            unit.SetTargetable(true);
            unit.SetTargetHittable(nullptr);
            unit.DefectAttackLayer();
            break;
        case StateType::Chaos:
            unit.SetTargetHittable(nullptr);
            break;
        default:
            break;
    }
}

/// Changes the state of the whole unit, as some types do. When the unit refuses, the type ends at once.
void UnitStateSystem::TakeOver(StateType stateType, UnitState unitState, bool isLocked) {
    dependenceUnit->ChangeState(unitState);
    // The lock is set before the outcome is known. If the unit refused, DisableState leads to
    // EndFixed, which unlocks it unless something still holds it: ice refused by a stunned unit
    // leaves the stun and its lock in place.
    if (isLocked) dependenceUnit->SetLockState(true);
    if (dependenceUnit->CurState() != unitState) DisableState(stateType);
}

// ---- Going on

void UnitStateSystem::OnFrame() {
    if (bringstate == StateType::None) return;
    const float now = Now();
    // A snapshot, so that a type which first appears during the loop, through a tick or a
    // listener, waits for the next frame.
    const StateType present = bringstate;
    for (std::size_t i = 0; i < fixedState.size(); ++i) {
        if (HasState(present, static_cast<StateType>(1u << i))) UpdateState(fixedState[i], now, false);
    }
    const std::size_t count = superpositionState.size();  // states added now begin with the next frame
    for (std::size_t i = 0; i < count; ++i)
        UpdateState(superpositionState[i], now, true);
}

void UnitStateSystem::UpdateState(State& state, float now, bool isSuperposition) {
    if (!state.isActive) return;
    // The timer moves to the present frame instead of forward by one second, so a long frame gives
    // one tick, not several to catch up.
    if (now - state.timer >= 1.0f) {
        state.timer = now;
        Tick(state, isSuperposition);
        Tell(state, &Listeners::onSecond, state.value);
    }
    // The tick or its listener may have ended the state already; ending it twice would take a
    // SpringGold bonus off twice. ForEver is the largest float, which no elapsed time reaches.
    if (state.isActive && state.duration <= now - state.flagTime) Disable(state, isSuperposition);
}

void UnitStateSystem::Tick(State& state, bool isSuperposition) {
    // Spreading comes before the damage, which may kill the unit. Burn hurts only as a stacked
    // state, Bleed and Poisoning only as fixed ones.
    if (state.isSticky) Spread(state, isSuperposition);
    if (isSuperposition) {
        if (state.type == StateType::Burn) HitUnit(state.value, BurnSource, UnitDeathReason::Burn);
    } else if (state.type == StateType::Bleed || state.type == StateType::Poisoning) {
        HitUnit(state.value, NoSource, UnitDeathReason::Damage);
    }
}

void UnitStateSystem::HitUnit(float value, int source, UnitDeathReason reason) {
    if (dependenceUnit->IsDie()) return;
    dependenceUnit->BeAttack(CalcUtility::GetDamage(*dependenceUnit, value, AttackType::Magic, source),
                             reason);
}

void UnitStateSystem::Spread(State& state, bool isSuperposition) {
    if (GameRandom().Value() >= 0.5f) return;  // it tries again with the next tick
    // Cleared even if no neighbour is found below. The copies are added without isSticky and
    // listeners, so they do not spread further.
    state.isSticky = false;
    for (const PhysicsHit& hit :
         Physics::OverlapCircle(Position(), MapConstants::TileSize, MaskOf(ObjectLayer::Enemy))) {
        Unit* other = hit.collider ? hit.collider->GetObject().Find<Unit>() : nullptr;
        // Neighbours that already have the type are passed over, so spreading does not pile a
        // second Burn on a burning unit.
        if (!other || other == dependenceUnit || other->stateSystem->IsBringState(state.type)) continue;
        if (isSuperposition) {
            other->stateSystem->AddSuperpoState(state.type, state.value, state.duration);
        } else {
            other->stateSystem->AddFixedState(state.type, state.value, state.duration);
        }
        if (state.type == StateType::Burn)
            AchievementSystem::ReportTrapEffect(TrapLogicEffect::burnSpread, -1, -1, *other);
    }
}

// ---- Ending

void UnitStateSystem::DisableFixedState(StateType stateType) {
    for (State& state : fixedState) {
        if (state.isActive && HasState(stateType, state.type)) Disable(state, false);
    }
}

void UnitStateSystem::DisableSuperpositionState(StateType stateType) {
    // By index, with the size read anew: an onDisable listener may add a stacked state, and
    // growing a deque at its end invalidates its iterators but not references to its elements.
    for (std::size_t i = 0; i < superpositionState.size(); ++i) {
        State& state = superpositionState[i];
        if (state.isActive && HasState(stateType, state.type)) Disable(state, true);
    }
}

void UnitStateSystem::DisableState(StateType stateType) {
    DisableFixedState(stateType);
    DisableSuperpositionState(stateType);
}

void UnitStateSystem::PurificationBuff() {
    DisableState(Buffs);
}
void UnitStateSystem::PurificationDebuff() {
    DisableState(~Buffs);
}
void UnitStateSystem::OnReset() {
    DisableState(~StateType::None);
}

void UnitStateSystem::Disable(State& state, bool isSuperposition) {
    // What is needed later is copied out and the slot released before outside code is called,
    // since that code may fill the slot again.
    const StateType type = state.type;
    const float value = state.value;
    const std::shared_ptr<const Listeners> listeners = std::exchange(state.listeners, nullptr);
    state.isActive = false;
    state.isSticky = false;
    // With two burns on the unit, the first to end leaves the bit and the effect to the second.
    if (!IsActiveState(type)) {
        bringstate &= ~type;
        HideEffect(type);
    }
    if (isSuperposition) {
        if (type == StateType::SpringGold) dependenceUnit->unitData.killGoldBonus -= Truncate(value);
        if (type == StateType::SuperPositionSlow) UpdateUnitSpeedForState();
    } else {
        EndFixed(type);
    }
    if (listeners && listeners->onDisable) listeners->onDisable(type, value);
}

void UnitStateSystem::EndFixed(StateType stateType) {
    Unit& unit = *dependenceUnit;
    ApplyStrength(stateType);
    switch (stateType) {
        case StateType::Dizziness:
        case StateType::Freeze:
            // Something else may hold the unit: the other type, for which this one was refused, or a skill,
            // which lets it go itself. Stacked states never hold it.
            if (HoldingState() || unit.CurState() == UnitState::BeControll) break;
            unit.SetLockState(false);
            unit.ChangeState(UnitState::Idle);
            break;
        case StateType::Fear:
            // Fear does not lock the unit, so it may have gone on to another state, which must not
            // be cut short.
            if (unit.CurState() == UnitState::Fear) unit.ChangeState(UnitState::Idle);
            break;
        case StateType::Sequester:
            unit.unitData.moveType = static_cast<MoveType>(unit.unitSheet->moveType);
            unit.SetIgnoreAvoid(false);
            break;
        case StateType::BeBewitched:
            unit.SetTargetable(unit.GetCampType() == CampType::Player);
            unit.SetTargetHittable(nullptr);
            unit.SetTargetLayer();
            break;
        default:
            break;
    }
}

/// Returns the unit's state in which a stun or ice holds it now, if any.
std::optional<UnitState> UnitStateSystem::HoldingState() const {
    if (fixedState[IndexOf(StateType::Dizziness)].isActive) return UnitState::Dizziness;
    if (fixedState[IndexOf(StateType::Freeze)].isActive) return UnitState::Freeze;
    return std::nullopt;
}

void UnitStateSystem::LetGo() {
    // A stun that ran out during the hold was left alone by EndFixed, so HoldingState is empty and
    // the unit goes Idle. One still running gets its state and lock back.
    const std::optional<UnitState> held = HoldingState();
    dependenceUnit->ChangeState(held.value_or(UnitState::Idle), true);
    if (held) dependenceUnit->SetLockState(true);
}

bool UnitStateSystem::IsActiveState(StateType type) const {
    if (fixedState[IndexOf(type)].isActive) return true;
    return std::ranges::any_of(superpositionState,
                               [type](const State& state) { return state.isActive && state.type == type; });
}

// ---- What it does to the unit's numbers. Summed up anew each time, so that nothing is left over at the end.

float UnitStateSystem::ValueOf(StateType stateType) const {
    const State& state = fixedState[IndexOf(stateType)];
    return state.isActive ? state.value : 0.0f;
}

void UnitStateSystem::ApplyStrength(StateType stateType) {
    constexpr StateType SpeedStates = StateType::Frozen | StateType::Slow | StateType::Excitement;
    constexpr StateType WeakStates = StateType::Frozen | StateType::ArmorPenetration;
    UnitData& data = dependenceUnit->unitData;
    if (HasState(SpeedStates, stateType)) UpdateUnitSpeedForState();
    if (HasState(WeakStates, stateType)) {
        // Frozen's own value is a share of speed, so its part of the damage bonus comes from
        // AllAbility: 0.2 of ArmorPenetration and 0.1 for ice make 0.3.
        const bool isFrozen = fixedState[IndexOf(StateType::Frozen)].isActive;
        data.SetDamageBonus(ValueOf(StateType::ArmorPenetration) +
                            (isFrozen ? AllAbility::FrozenExtraDamageMultiplier() : 0.0f));
    }
    if (stateType == StateType::Electric)
        data.resistance[static_cast<std::size_t>(AttackType::Lightning)] = -ValueOf(StateType::Electric);
}

void UnitStateSystem::UpdateUnitSpeedForState() {
    // Frozen 0.3, Slow 0.2, Excitement 0.1 and one stack of 0.1 lose 0.5 in all. The result is
    // taken from originMoveSpeed and not from the present speed, so repeated calls do not
    // compound.
    float lost = ValueOf(StateType::Frozen) + ValueOf(StateType::Slow) - ValueOf(StateType::Excitement);
    for (const State& state : superpositionState) {
        if (state.isActive && state.type == StateType::SuperPositionSlow) lost += state.value;
    }
    dependenceUnit->SetMoveSpeed((1.0f - lost) * dependenceUnit->unitData.originMoveSpeed);
}

int UnitStateSystem::StateCount() const {
    // Counts types, not states: three burns make one.
    return std::popcount(static_cast<std::uint32_t>(bringstate));
}

bool UnitStateSystem::IsHeldForEver() const {
    const State& stun = fixedState[IndexOf(StateType::Dizziness)];
    return stun.isActive && stun.duration == ForEver;
}

bool UnitStateSystem::DetectBlockSkill() const {
    return IsBringState(SkillBlockingStates);
}

// ---- Effects

Vec2 UnitStateSystem::Position() const {
    return GetObject().Position();
}
Vec2 UnitStateSystem::HeadPosition() const {
    return headNode->Position();
}

void UnitStateSystem::ShowEffect(StateType stateType, std::string_view effectName) {
    Ref<RecycleParticle>& shown = stateEffect[IndexOf(stateType)];
    const std::string_view wanted = effectName == OwnEffect ? EffectOf(stateType) : effectName;
    // AUTO is content with whatever the type shows already, even an effect asked for by name,
    // while a named one replaces a different effect. An empty name just hides what is there.
    if (shown && (effectName == OwnEffect || shown->poolName == wanted)) return;
    HideEffect(stateType);
    if (wanted.empty()) return;
    RecycleParticle* effect = EffectManager::Instance().GetEffect(wanted);
    if (!effect) return;
    shown = effect;
    effect->SetFollowUnit(dependenceUnit);
    effect->Play(false);
}

void UnitStateSystem::HideEffect(StateType stateType) {
    Ref<RecycleParticle>& shown = stateEffect[IndexOf(stateType)];
    if (RecycleParticle* effect = shown.Get()) effect->Recycle();
    shown = nullptr;
}
