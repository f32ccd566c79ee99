#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "engine/base/CallBack.h"
#include "engine/base/TypeName.h"

/// The event bus: tells listeners that something has changed, without knowing them. Each key (see UIEvent)
/// has one signature; mixing them throws:
///     EventCenter::AddListener(UIEvent::GOLD_CHANGE, this, &TopPanel::RefreshGold);      in OnCreate
///     EventCenter::Broadcast(UIEvent::FIGHTVALUE_REFRESH, std::int64_t{power});
/// A component listens until it is destroyed. Call RemoveListener to stop earlier, and for any other object.
class EventCenter {
public:
    template <class T, class Owner, class... Parameters>
    static void AddListener(std::string_view key, T* receiver, void (Owner::*operation)(Parameters...)) {
        using Listeners = ListenersFor<Parameters...>;
        std::shared_ptr<void>& stored = ToAdd(key, typeid(Listeners), SignatureName<Parameters...>());
        if (!stored) stored = std::make_shared<Listeners>();
        *static_cast<Listeners*>(stored.get()) += Listeners(receiver, operation);
    }
    /// Throws when nobody listens to the key. Removing somebody who doesn't listen changes nothing.
    template <class T, class Owner, class... Parameters>
    static void RemoveListener(std::string_view key, T* receiver, void (Owner::*operation)(Parameters...)) {
        using Listeners = ListenersFor<Parameters...>;
        auto& listeners =
            *static_cast<Listeners*>(ToRemove(key, typeid(Listeners), SignatureName<Parameters...>()));
        listeners -= Listeners(receiver, operation);
        if (!listeners) Forget(key);
    }
    /// Calls everybody who listens when the call begins, in order. It is fine when nobody does.
    template <class... Arguments>
    static void Broadcast(std::string_view key, Arguments&&... arguments) {
        using Listeners = ListenersFor<Arguments...>;
        if (const std::shared_ptr<void> stored = ToCall(key, typeid(Listeners))) {
            (*static_cast<Listeners*>(stored.get()))(
                const_cast<std::remove_cvref_t<Arguments>&>(arguments)...);
        }
    }

private:
    template <class... Parameters>
    using ListenersFor = CallBack<std::remove_cvref_t<Parameters>&...>;

    // These throw when the signature differs from that of the key's listeners.
    static std::shared_ptr<void>& ToAdd(std::string_view key, const std::type_info& type,
                                        const std::string& name);
    static void* ToRemove(std::string_view key, const std::type_info& type, const std::string& name);
    static std::shared_ptr<void> ToCall(std::string_view key, const std::type_info& type);
    static void Forget(std::string_view key);

    template <class... Parameters>
    static std::string SignatureName() {
        std::string names;
        ((names += (names.empty() ? "" : ", ") + TypeName(typeid(std::remove_cvref_t<Parameters>))), ...);
        return names.empty() ? "CallBack" : "CallBack<" + names + ">";
    }
};
