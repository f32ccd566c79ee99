#pragma once

#include <cstdint>

#include "engine/base/Ref.h"

/// The order in which late callbacks run within a frame. A component type runs among the riders unless it
/// says otherwise:
///     static constexpr LatePhase Late = LatePhase::Camera;
enum class LatePhase { MovingFloors, Riders, BattleGrid, Camera, Canvas, Count };

class Collider;
class Object;
class Scene;

/// Gives an object a behaviour. Override the callbacks you need, publicly; those that are not overridden cost
/// nothing. Order of a life: OnCreate, OnEnable, (the caller fills it), OnStart, OnFrame …, OnDisable,
/// OnDestroy.
class Component : public Referable {
public:
    /// Once, when the object first becomes active in its tree; a template's components are all created before
    /// the call that made them returns.
    virtual void OnCreate() {}
    /// Whenever the object becomes active, also when it is taken from a pool.
    virtual void OnEnable() {}
    /// Once, before the first frame.
    virtual void OnStart() {}
    virtual void OnFrame() {}
    /// After puppets, routines, tasks and tweens; in the order of `LatePhase`.
    virtual void OnLateFrame() {}
    /// 50 times a game second, in slow motion 50 times a real one, never while paused; before the physics
    /// step.
    virtual void OnFixedStep() {}
    virtual void OnDisable() {}
    /// After its described fields were set from outside: by a template, a copy, or a changed file.
    virtual void OnFieldsSet() {}
    virtual void OnDestroy() {}
    /// `other` may be a trigger. Never called on an inactive object.
    virtual void OnContactEnter(Collider& other);
    virtual void OnContactStay(Collider& other);
    virtual void OnContactExit(Collider& other);

    Object& GetObject() const { return *object; }
    Scene& GetScene() const;

    /// A disabled component gets no frame callbacks; OnEnable and OnDisable follow the switch.
    void SetEnabled(bool enabled);
    bool IsEnabled() const { return isEnabled; }
    /// Enabled, on an object that is active in its tree.
    bool IsActive() const;

private:
    friend class Object;
    friend class Scene;

    void Run();
    void Halt();

    Object* object = nullptr;
    std::uint8_t callbacks = 0;  // the callbacks that this type overrides, a bit each
    std::uint8_t latePhase = 0;
    bool isEnabled = true;
    bool isCreated = false;
    bool isRunning = false;
    bool isStarted = false;
};
