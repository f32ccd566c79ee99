#pragma once

#include <concepts>
#include <cstdint>
#include <functional>

#include "engine/base/Recycled.h"

/// Something that can be referred to by `Ref`. Each life of it has its own number: a thing that goes back to
/// its pool begins a new life, and every older `Ref` turns false.
class Referable : public Recycled {
public:
    Referable();
    virtual ~Referable();
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    /// Ends this life: all references to it turn false from now on.
    void EndLife();

    /// The number of this life; no other thing or life ever had it.
    std::uint64_t LifeId() const { return lifeId; }

private:
    template <class T>
    friend class Ref;

    std::uint32_t slot;
    std::uint64_t lifeId;
};

/// Slots of all referable things; a slot holds the number of the life it stands for, and 0 when it has none.
/// Slots are never freed, so a stale reference can always ask.
std::uint64_t LifeInSlot(std::uint32_t slot);
[[noreturn]] void ThrowNoTarget();

/// A checked, weak handle: false once its target was destroyed or went back to its pool. Copying is free.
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
    /// Throws when there is no target: whoever forgot to look ends his own call, not the game.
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
