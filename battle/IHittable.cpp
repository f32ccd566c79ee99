#include "battle/IHittable.h"

#include <array>
#include <cstddef>
#include <optional>
#include <typeinfo>

#include "engine/physics/Collider.h"
#include "engine/scene/Object.h"

namespace {

/// Remembers how far an `IHittable` lies from the start of its component. That is the same in all objects of
/// a class, so the slow `dynamic_cast` is needed only once for each class.
struct StepToHittable {
    const std::type_info* type = nullptr;
    std::optional<std::ptrdiff_t> step;
};

IHittable* AsHittable(Component& component) {
    static std::array<StepToHittable, 256> known;
    const std::type_info& type = typeid(component);
    StepToHittable& entry = known[reinterpret_cast<std::uintptr_t>(&type) / 16 % known.size()];
    std::byte* const begin = reinterpret_cast<std::byte*>(&component);
    if (entry.type != &type) {
        IHittable* const hittable = dynamic_cast<IHittable*>(&component);
        entry = {&type, {}};
        if (hittable) entry.step = reinterpret_cast<std::byte*>(hittable) - begin;
    }
    return entry.step ? reinterpret_cast<IHittable*>(begin + *entry.step) : nullptr;
}

}  // namespace

IHittable* FindHittable(const Collider& collider) {
    for (const auto& component : collider.GetObject().Components()) {
        if (IHittable* hittable = AsHittable(*component)) return hittable;
    }
    return nullptr;
}
