#pragma once

#include <concepts>
#include <functional>
#include <type_traits>
#include <utility>

#include "engine/base/Ref.h"

/// Calls everybody who listens, in the order in which they began to. A listener that is destroyed or goes
/// back to its pool isn't called any more. Listeners may be added and removed during a call; new ones hear
/// the next one.
template <class... Arguments>
class Signal {
public:
    using Call = std::function<void(Arguments...)>;

    void Listen(const Referable& owner, Call call) {
        if (listeners.size() == listeners.capacity())
            DropGone();  // otherwise they would pile up in a signal that is never sent
        listeners.push_back({&owner, std::move(call)});
    }
    /// Calls a method, which may get values of your own: Listen(*this, &Page::OnTab, 2). These come first,
    /// then what is sent, if the method has parameters for it.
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
        for (Listener& listener : listeners) {
            if (listener.owner == Ref(&owner)) listener.owner = nullptr;
        }
    }
    void ForgetAll() {
        for (Listener& listener : listeners)
            listener.owner = nullptr;
    }
    void Send(Arguments... arguments) {
        const std::size_t count = listeners.size();
        const Walk walk(*this);
        for (std::size_t i = 0; i < count; ++i) {
            if (!listeners[i].owner) continue;
            const Call call = listeners[i].call;  // a copy: the list may grow meanwhile
            call(arguments...);
        }
    }

private:
    struct Listener {
        Ref<const Referable> owner;
        Call call;
    };
    /// Counts the running calls of `Send`. Listeners that have left stay in the list until none runs any
    /// more. This is an object because a listener may end a call by throwing.
    struct Walk {
        explicit Walk(Signal& signal) : signal(signal) { ++signal.depth; }
        ~Walk() {
            --signal.depth;
            signal.DropGone();
        }
        Signal& signal;
    };
    void DropGone() {
        if (depth == 0) std::erase_if(listeners, [](const Listener& listener) { return !listener.owner; });
    }

    RecycledVector<Listener> listeners;
    int depth = 0;
};
