#pragma once

#include <array>
#include <deque>
#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <string_view>

#include "battle/UnitDeathReason.h"
#include "battle/units/UnitState.h"
#include "data/GameTypes.h"
#include "engine/base/Curve.h"
#include "engine/base/Recycled.h"
#include "engine/base/Registration.h"
#include "engine/scene/Component.h"

class RecycleParticle;
class Unit;

/// The states that a unit is in: slowed, burning, frozen … There is one fixed state of each type, which
/// another one refreshes; stacking states exist side by side. All count in game time. The component is on the
/// unit's child "UnitStateSystem".
class UnitStateSystem final : public Component {
public:
    /// Called with the type and its value, after the state has taken effect. A running state that is
    /// refreshed keeps its listeners.
    struct Listeners {
        using Listener = std::function<void(StateType, float)>;
        Listener onEnable = {};
        Listener onDisable = {};  // however it ended
        Listener onSecond = {};
        Listener onStateChange = {};  // a fixed state was refreshed; the value is how much it grew
    };

    /// The duration of a state that only death ends. Nothing that comes later makes it shorter.
    static constexpr float ForEver = std::numeric_limits<float>::max();

    // What `value` means: Frozen, Slow, SuperPositionSlow: share of the speed that is lost · Excitement:
    // share of the speed that is won · ArmorPenetration: share of further damage · Electric: lightning
    // resistance that is lost · Burn, Bleed, Poisoning: damage of each tick · SpringGold: further blood
    // stones for the kill · Sequester: the `MoveType` that the unit takes on · others: nothing.

    /// These do nothing to dead and immune units. `effectName`: "AUTO" shows the type's own effect. A sticky
    /// state jumps over to neighbours once.
    void AddFixedState(StateType stateType, float value, float duration, std::string_view effectName = "AUTO",
                       bool isSticky = false) {
        AddFixedState(stateType, value, duration, effectName, isSticky, Listeners{});
    }
    void AddFixedState(StateType stateType, float value, float duration, std::string_view effectName,
                       bool isSticky, Listeners listeners);
    void AddSuperpoState(StateType type, float value, float duration, bool isSticky = false) {
        AddSuperpoState(type, value, duration, isSticky, Listeners{});
    }
    void AddSuperpoState(StateType type, float value, float duration, bool isSticky, Listeners listeners);

    /// Tells whether the unit is in any of these states.
    bool IsBringState(StateType stateType) const { return HasState(bringstate, stateType); }
    StateType BringStates() const { return bringstate; }
    int StateCount() const;
    /// Tells whether the unit will never move again.
    bool IsHeldForEver() const;
    /// Tells whether a state keeps the unit from using its skill.
    bool DetectBlockSkill() const;

    // These end the states of any of the types
    void DisableFixedState(StateType stateType);
    void DisableSuperpositionState(StateType stateType);
    void DisableState(StateType stateType);
    void PurificationBuff();
    void PurificationDebuff();
    void OnReset();
    /// Called by whoever has held the unit when they let it go: it is stunned or frozen again if a state
    /// still says so, else it goes on.
    void LetGo();

    void UpdateUnitSpeedForState();

    /// Returns where effects and projectiles aim.
    Vec2 Position() const;
    Vec2 HeadPosition() const;

    float fallDuration = 0.7f;
    Curve fallCurve{{{0.0f, 0.0f}, {1.0f, 1.0f}}};  // share of the figure that has sunk
    float blowDuration = 0.8f;
    Curve blowupCurve{{{0.0f, 0.0f}, {0.5f, 0.3f}, {1.0f, 0.0f}}};  // how far it swells

    void OnCreate() override;
    void OnFrame() override;

private:
    static constexpr int TypeCount = 20;
    struct State {
        StateType type = StateType::None;
        float value = 0.0f;
        float duration = 0.0f;
        float flagTime = 0.0f;  // when it began, or was refreshed
        float timer = 0.0f;     // time of the last tick
        bool isActive = false;
        bool isSticky = false;
        std::shared_ptr<const Listeners> listeners;  // shared, since a listener may end the state
    };

    static void Tell(const State& state, Listeners::Listener Listeners::*listener, float value);
    bool IsImmune(StateType stateType) const;
    State& FreeSuperposition();
    void BeginFixed(StateType stateType, float value);
    void EndFixed(StateType stateType);
    void TakeOver(StateType stateType, UnitState unitState, bool isLocked);
    void UpdateState(State& state, float now, bool isSuperposition);
    void Tick(State& state, bool isSuperposition);
    void HitUnit(float value, int source, UnitDeathReason reason);
    void Spread(State& state, bool isSuperposition);
    void Disable(State& state, bool isSuperposition);
    std::optional<UnitState> HoldingState() const;
    bool IsActiveState(StateType type) const;
    float ValueOf(StateType stateType) const;
    void ApplyStrength(StateType stateType);
    void ShowEffect(StateType stateType, std::string_view effectName);
    void HideEffect(StateType stateType);

    Unit* dependenceUnit = nullptr;
    Object* headNode = nullptr;
    StateType bringstate = StateType::None;
    std::array<State, TypeCount> fixedState;  // indexed by the place of the type's bit
    // Ended states are used again. A deque, because a tick can add further ones, which must not move the
    // others.
    std::deque<State, RecycledAllocator<State>> superpositionState;
    std::array<Ref<RecycleParticle>, TypeCount> stateEffect;

    FIELDS(UnitStateSystem, fallDuration, fallCurve, blowDuration, blowupCurve);
};
REGISTER_COMPONENT(UnitStateSystem);
