// The bodies of the templates in Object.h.

namespace object_detail {

enum Callback : std::uint8_t {
    CallsFrame = 1,
    CallsLateFrame = 2,
    CallsFixedStep = 4,
    CallsStart = 8,
    CallsContact = 16
};

/// Returns whether T overrides a callback: the type of `&T::OnFrame` then names another class than Component.
template <class T>
constexpr std::uint8_t CallbacksOf() {
    using Inherited = void (Component::*)();
    std::uint8_t callbacks = 0;
    if (!std::is_same_v<decltype(&T::OnFrame), Inherited>) callbacks |= CallsFrame;
    if (!std::is_same_v<decltype(&T::OnLateFrame), Inherited>) callbacks |= CallsLateFrame;
    if (!std::is_same_v<decltype(&T::OnFixedStep), Inherited>) callbacks |= CallsFixedStep;
    if (!std::is_same_v<decltype(&T::OnStart), Inherited>) callbacks |= CallsStart;
    using InheritedContact = void (Component::*)(Collider&);
    if (!std::is_same_v<decltype(&T::OnContactEnter), InheritedContact> ||
        !std::is_same_v<decltype(&T::OnContactStay), InheritedContact> ||
        !std::is_same_v<decltype(&T::OnContactExit), InheritedContact>)
        callbacks |= CallsContact;
    return callbacks;
}

template <class T>
constexpr LatePhase LatePhaseOf() {
    if constexpr (requires { T::Late; }) {
        return T::Late;
    } else {
        return LatePhase::Riders;
    }
}

}  // namespace object_detail

template <std::derived_from<Component> T>
T& Object::Add() {
    if constexpr (requires { typename T::Needs; }) {
        if (!Find<typename T::Needs>()) Add<typename T::Needs>();
    }
    auto made = std::make_unique<T>();
    T& component = *made;
    component.callbacks = object_detail::CallbacksOf<T>();
    component.latePhase = static_cast<std::uint8_t>(object_detail::LatePhaseOf<T>());
    if constexpr (std::is_same_v<T, RectTransform>) rect = &component;
    Attach(std::move(made));
    if constexpr (std::is_same_v<T, RectTransform>) component.TakePlaceOfObject();
    return component;
}

template <class T>
T* Object::Find() const {
    if constexpr (std::is_same_v<T, RectTransform>) return rect;
    for (const auto& component : components) {
        if (T* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
}

template <class T>
T& Object::Get(std::string_view path) const {
    const Object& node = GetChild(path);
    T* const found = node.Find<T>();
    if (!found) node.ThrowNoComponent(typeid(T));
    return *found;
}

template <class T>
T* Object::FindInChildren() const {
    if (T* found = Find<T>()) return found;
    for (const auto& child : children) {
        if (T* found = child->FindInChildren<T>()) return found;
    }
    return nullptr;
}

template <class T>
RecycledVector<T*> Object::FindAllInChildren() const {
    RecycledVector<T*> all;
    for (const auto& component : components) {
        if (T* found = dynamic_cast<T*>(component.get())) all.push_back(found);
    }
    for (const auto& child : children) {
        for (T* found : child->FindAllInChildren<T>()) all.push_back(found);
    }
    return all;
}

template <class T>
T* Object::FindInParents() const {
    for (const Object* object = this; object; object = object->parent) {
        if (T* found = object->Find<T>()) return found;
    }
    return nullptr;
}

template <class T>
T* ComponentOf(Object& object) {
    return object.Find<T>();
}
