#pragma once

#include <cstdint>

#include "engine/base/Ref.h"

/// The order in which late callbacks run within a frame. A component type belongs to the riders unless it
/// says otherwise:
///     static constexpr LatePhase Late = LatePhase::Camera;
enum class LatePhase { MovingFloors, Riders, BattleGrid, Camera, Canvas, Count };

class Collider;
class Object;
class Scene;

/// Gives an object a behaviour. Override the callbacks you need, publicly; those that aren't overridden cost
/// nothing. They are called in this order: OnCreate, OnEnable, (the caller sets its fields), OnStart, OnFrame
/// …, OnDisable, OnDestroy.
class Component : public Referable {
public:
    /// Called once, when the object first becomes active in its tree. All components of a template are
    /// created before the call that made them returns.
    virtual void OnCreate() {}
    /// Called whenever the object becomes active, also when it is taken from a pool.
    virtual void OnEnable() {}
    /// Called once, before the first frame.
    virtual void OnStart() {}
    virtual void OnFrame() {}
    /// Called after puppets, routines, tasks and tweens, in the order of `LatePhase`.
    virtual void OnLateFrame() {}
    /// Called 50 times a game second, before the physics step; in slow motion 50 times a real second, and
    /// never while paused.
    virtual void OnFixedStep() {}
    virtual void OnDisable() {}
    /// Called after its fields were set from outside: by a template, a copy, or a changed file.
    virtual void OnFieldsSet() {}
    virtual void OnDestroy() {}
    /// Called when `other` begins, goes on and ceases to touch this object's collider. It may be a trigger.
    /// Never called on an inactive object.
    virtual void OnContactEnter(Collider& other);
    virtual void OnContactStay(Collider& other);
    virtual void OnContactExit(Collider& other);

    Object& GetObject() const { return *object; }
    Scene& GetScene() const;

    /// Switches the component on or off. A disabled one gets no frame callbacks; OnEnable and OnDisable are
    /// called with the change.
    void SetEnabled(bool enabled);
    bool IsEnabled() const { return isEnabled; }
    /// Returns whether it is enabled, on an object that is active in its tree.
    bool IsActive() const;

private:
    friend class Object;
    friend class Scene;

    void Run();
    void Halt();

    Object* object = nullptr;
    std::uint8_t callbacks = 0;  // a bit for each callback that this type overrides
    std::uint8_t latePhase = 0;
    bool isEnabled = true;
    bool isCreated = false;
    bool isRunning = false;
    bool isStarted = false;
};
