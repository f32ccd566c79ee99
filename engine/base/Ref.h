#pragma once

#include <concepts>
#include <cstdint>
#include <functional>

#include "engine/base/Recycled.h"

/// Base of what a `Ref` can refer to. An object that goes back to its pool begins a new life when it is taken
/// again. Each life has its own number, so every older `Ref` turns false.
class Referable : public Recycled {
public:
    Referable();
    virtual ~Referable();
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    /// Ends this life: all references to it turn false.
    void EndLife();

    /// Returns the number of this life. No other object or life ever had it.
    std::uint64_t LifeId() const { return lifeId; }

private:
    template <class T>
    friend class Ref;

    std::uint32_t slot;
    std::uint64_t lifeId;
};

/// Returns the number of the life that a slot stands for; 0 when it has none. Every referable object has a
/// slot. Slots are never freed, so an old reference can always ask.
std::uint64_t LifeInSlot(std::uint32_t slot);
[[noreturn]] void ThrowNoTarget();

/// A weak reference that turns false once its target is destroyed or goes back to its pool. Copying it costs
/// nothing.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) {
        if (!target) return;
        this->target = target;
        slot = static_cast<const Referable*>(target)->slot;
        lifeId = static_cast<const Referable*>(target)->lifeId;
    }
    Ref(T& target) : Ref(&target) {}
    template <class Derived>
    requires std::derived_from<Derived, T> Ref(const Ref<Derived>& other) : Ref(other.Get()) {}

    T* Get() const { return lifeId != 0 && LifeInSlot(slot) == lifeId ? target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    /// Throws when there is no target. A caller that forgot to check then ends its own call, not the game.
    T* operator->() const {
        T* const there = Get();
        if (!there) ThrowNoTarget();
        return there;
    }
    T& operator*() const { return *operator->(); }

    /// Two references are equal when they mean the same life, also after it has ended.
    bool operator==(const Ref& other) const { return lifeId == other.lifeId; }
    std::uint64_t LifeId() const { return lifeId; }

private:
    T* target = nullptr;
    std::uint32_t slot = 0;
    std::uint64_t lifeId = 0;
};

template <class T>
struct std::hash<Ref<T>> {
    std::size_t operator()(const Ref<T>& ref) const { return std::hash<std::uint64_t>()(ref.LifeId()); }
};
