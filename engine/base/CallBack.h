#pragma once

#include <algorithm>
#include <array>
#include <concepts>
#include <cstring>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/base/Recycled.h"
#include "engine/base/Ref.h"
#include "engine/base/WorkList.h"

/// An ordered list of functions to call, each an object with one of its operations. Two entries for the same
/// object and operation are equal, so a listener can be removed with a new one:
///     gameManager.OnHeartChangeEvent += {this, &Portal::OnHeartChange};
///     gameManager.OnHeartChangeEvent -= {this, &Portal::OnHeartChange};
/// A function without an object can be removed with a copy of the same CallBack. `Listen` takes what is never
/// removed, and values of your own:
///     button.onClick.Listen(*this, &Page::OnTab, 2);
/// Components that were destroyed, or went back to their pool, are no longer called.
template <class... Arguments>
class CallBack {
public:
    CallBack() = default;
    CallBack(std::nullptr_t) {}
    template <class T, class Owner, class... Parameters>
    CallBack(T* receiver, void (Owner::*operation)(Parameters...)) {
        const auto call = [](const Target& target, Arguments... arguments) {
            void (Owner::*kept)(Parameters...);
            std::memcpy(&kept, target.operation.data(), sizeof(kept));
            (static_cast<T*>(target.receiver)->*kept)(arguments...);
        };
        Target target{receiver, {}, LifeOf(receiver), call, nullptr};
        static_assert(sizeof(operation) <= sizeof(target.operation));
        std::memcpy(target.operation.data(), &operation, sizeof(operation));
        targets.push_back(std::move(target));
    }
    template <std::invocable<Arguments...> Function>
    CallBack(Function function) {
        targets.push_back(
            {nullptr, {}, std::nullopt, &CallFunction, ShareRecycled<AnyFunction>(std::move(function))});
    }
    /// Adds a function that is only called while its owner lives.
    template <std::derived_from<Referable> T, std::invocable<Arguments...> Function>
    CallBack(T* owner, Function function) {
        targets.push_back(TargetOf(owner, std::move(function)));
    }

    CallBack& operator+=(const CallBack& other) {
        WorkList<Target> added;  // a copy, as `other` may be this list itself
        added.assign(other.targets.begin(), other.targets.end());
        DropGone();
        targets.insert(targets.end(), added.begin(), added.end());
        return *this;
    }
    /// Adds a function that is only called while its owner lives.
    template <std::invocable<Arguments...> Function>
    void Listen(const Referable& owner, Function call) {
        if (targets.size() == targets.capacity()) DropGone();  // a thousand texts wait for another language
        targets.push_back(TargetOf(&owner, std::move(call)));
    }
    /// Adds a method. It gets your own values first, then what is sent, if it has parameters for that.
    template <std::derived_from<Referable> Owner, class Method, class... Values>
    requires std::is_member_function_pointer_v<Method>
    void Listen(Owner& owner, Method method, Values... values) {
        Listen(owner, [&owner, method, values...]([[maybe_unused]] Arguments... arguments) {
            if constexpr (std::is_invocable_v<Method, Owner&, const Values&..., Arguments...>) {
                static_cast<void>((owner.*method)(values..., arguments...));
            } else {
                static_cast<void>((owner.*method)(values...));
            }
        });
    }
    /// Replaces everything that the owner listened with before, for rows that are filled again and again.
    template <class Owner, class... How>
    void ListenAnew(Owner& owner, How... how) {
        Forget(owner);
        Listen(owner, std::move(how)...);
    }
    void Forget(const Referable& owner) {
        std::erase_if(targets,
                      [&](const Target& target) { return target.life && *target.life == Ref(&owner); });
    }

    /// Looks for the targets of `other`, one after another in the same order, and removes the last such
    /// place. Changes nothing when there is none.
    CallBack& operator-=(const CallBack& other) {
        const auto found =
            std::find_end(targets.begin(), targets.end(), other.targets.begin(), other.targets.end());
        if (found != targets.end())
            targets.erase(found, found + static_cast<std::ptrdiff_t>(other.targets.size()));
        return *this;
    }

    explicit operator bool() const { return !targets.empty(); }
    std::size_t Size() const { return targets.size(); }

    /// Calls everybody who is in the list now, in order. Additions and removals during the call count from
    /// the next call on.
    void operator()(Arguments... arguments) const {
        if (targets.empty()) return;
        WorkList<Target> told;
        told.assign(targets.begin(), targets.end());
        for (const Target& target : told) {
            if (!target.life || *target.life) target.call(target, arguments...);
        }
    }

private:
    using AnyFunction = std::function<void(Arguments...)>;

    /// Each call works on a copy of the targets, so they are made to be copied without allocating.
    struct Target {
        void* receiver;
        std::array<std::byte, 2 * sizeof(void*)> operation;
        std::optional<Ref<const Referable>> life;  // for receivers whose end can be noticed
        void (*call)(const Target&, Arguments...);
        std::shared_ptr<AnyFunction> function;  // when there is no operation; copies share it

        bool operator==(const Target& other) const {
            return receiver == other.receiver && operation == other.operation && function == other.function;
        }
    };

    template <class Function>
    static Target TargetOf(const Referable* owner, Function function) {
        return {nullptr, {}, LifeOf(owner), &CallFunction, ShareRecycled<AnyFunction>(std::move(function))};
    }
    static void CallFunction(const Target& target, Arguments... arguments) {
        (*target.function)(arguments...);
    }
    static std::optional<Ref<const Referable>> LifeOf(const void*) { return std::nullopt; }
    static std::optional<Ref<const Referable>> LifeOf(const Referable* receiver) { return Ref(receiver); }
    void DropGone() {
        std::erase_if(targets, [](const Target& target) { return target.life && !*target.life; });
    }

    RecycledVector<Target> targets;
};
