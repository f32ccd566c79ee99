#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"

/// Calls everybody who listens, in the order in which they came. Whoever is destroyed or goes back to its
/// pool listens no more. Listeners may come and go during a call: new ones hear the next one.
template <class... Arguments>
class Signal {
public:
    using Call = std::function<void(Arguments...)>;

    void Listen(const Referable& owner, Call call) { listeners.push_back({&owner, std::move(call)}); }
    void Forget(const Referable& owner) {
        for (Listener& listener : listeners) {
            if (listener.owner == Ref(&owner)) listener.owner = nullptr;
        }
    }
    void ForgetAll() {
        for (Listener& listener : listeners) listener.owner = nullptr;
    }
    void Send(Arguments... arguments) {
        const std::size_t count = listeners.size();
        ++depth;
        for (std::size_t i = 0; i < count; ++i) {
            if (!listeners[i].owner) continue;
            const Call call = listeners[i].call;  // a copy: the list may grow meanwhile
            call(arguments...);
        }
        if (--depth == 0) std::erase_if(listeners, [](const Listener& listener) { return !listener.owner; });
    }

private:
    struct Listener {
        Ref<const Referable> owner;
        Call call;
    };
    std::vector<Listener> listeners;
    int depth = 0;
};
