#include "engine/base/Recycled.h"

#include <algorithm>
#include <array>
#include <new>
#include <span>

namespace {

constexpr std::size_t ShelfStep = 64;
#ifdef __SANITIZE_ADDRESS__
constexpr std::size_t ShelfCount = 1;  // the sanitizer must see every release of memory
#else
constexpr std::size_t ShelfCount = 257;
#endif

struct SpareBlock {
    SpareBlock* next;
};
/// Free blocks by size, in steps of `ShelfStep`. The array has no destructor, because objects may be
/// destroyed after the end of main.
constinit std::array<SpareBlock*, ShelfCount> shelves{};

std::size_t ShelfFor(std::size_t size) {
    return (std::max<std::size_t>(size, 1) + ShelfStep - 1) / ShelfStep;
}

/// Cuts a new block from a large one, so that a growing crowd seldom asks the system for memory.
void* CutBlock(std::size_t size) {
    constexpr std::size_t SlabSize = 256 * 1024;
    static std::span<std::byte> slab;
    if (slab.size() < size) slab = {static_cast<std::byte*>(::operator new(SlabSize)), SlabSize};
    return std::exchange(slab, slab.subspan(size)).data();
}

}  // namespace

void* Recycled::operator new(std::size_t size) {
    const std::size_t shelf = ShelfFor(size);
    if (shelf >= ShelfCount) return ::operator new(size);
    if (!shelves[shelf]) return CutBlock(shelf * ShelfStep);
    return std::exchange(shelves[shelf], shelves[shelf]->next);
}

void Recycled::operator delete(void* memory, std::size_t size) {
    const std::size_t shelf = ShelfFor(size);
    if (shelf >= ShelfCount) return ::operator delete(memory);
    shelves[shelf] = new (memory) SpareBlock{shelves[shelf]};
}
