#include "engine/base/Ref.h"

#include <stdexcept>
#include <vector>

namespace {

struct LifeSlots {
    std::vector<std::uint64_t> lives;
    std::vector<std::uint32_t> free;
    std::uint64_t lastLife = 0;
};

LifeSlots& Slots() {
    static LifeSlots* slots = new LifeSlots;  // never destroyed: objects may outlive main
    return *slots;
}

}  // namespace

std::uint64_t LifeInSlot(std::uint32_t slot) {
    return Slots().lives[slot];
}

void ThrowNoTarget() {
    throw std::logic_error("a reference was used whose target is gone");
}

Referable::Referable() {
    LifeSlots& slots = Slots();
    if (slots.free.empty()) {
        slot = static_cast<std::uint32_t>(slots.lives.size());
        slots.lives.push_back(0);
    } else {
        slot = slots.free.back();
        slots.free.pop_back();
    }
    lifeId = slots.lives[slot] = ++slots.lastLife;
}

Referable::~Referable() {
    Slots().lives[slot] = 0;
    Slots().free.push_back(slot);
}

void Referable::EndLife() {
    lifeId = Slots().lives[slot] = ++Slots().lastLife;
}
