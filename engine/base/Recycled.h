#pragma once

#include <cstddef>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

/// Base of what comes and goes every few frames of a battle. Its memory is kept for the next object of that
/// size, so that a steady frame allocates nothing. Only for the game's own thread.
struct Recycled {
    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);
};

/// Gives containers recycled memory, too.
template <class T>
struct RecycledAllocator {
    using value_type = T;

    RecycledAllocator() = default;
    template <class Other>
    RecycledAllocator(const RecycledAllocator<Other>&) {}

    T* allocate(std::size_t count) { return static_cast<T*>(Recycled::operator new(count * sizeof(T))); }
    void deallocate(T* memory, std::size_t count) { Recycled::operator delete(memory, count * sizeof(T)); }
    bool operator==(const RecycledAllocator&) const = default;
};

template <class T>
using RecycledVector = std::vector<T, RecycledAllocator<T>>;
template <class Key, class Value>
using RecycledMap = std::unordered_map<Key, Value, std::hash<Key>, std::equal_to<Key>,
                                       RecycledAllocator<std::pair<const Key, Value>>>;

template <class T>
std::shared_ptr<T> ShareRecycled(T value) {
    return std::allocate_shared<T>(RecycledAllocator<T>(), std::move(value));
}
