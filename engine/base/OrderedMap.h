#pragma once

#include <algorithm>
#include <utility>
#include <vector>

/// A map that keeps the order in which its keys were added, through JSON as well. It is meant for the save's
/// small maps, as finding a key walks the entries.
template <class Key, class Value>
class OrderedMap {
public:
    using Entry = std::pair<Key, Value>;

    Value* Find(const Key& key) {
        const auto found =
            std::find_if(entries.begin(), entries.end(), [&](const Entry& e) { return e.first == key; });
        return found == entries.end() ? nullptr : &found->second;
    }
    const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    bool Has(const Key& key) const { return Find(key) != nullptr; }

    /// Returns the key's value. A new key is added with a default value.
    Value& operator[](const Key& key) {
        if (Value* value = Find(key)) return *value;
        return entries.emplace_back(key, Value{}).second;
    }
    bool Remove(const Key& key) {
        return std::erase_if(entries, [&](const Entry& entry) { return entry.first == key; }) > 0;
    }
    void Clear() { entries.clear(); }

    std::size_t Size() const { return entries.size(); }
    bool IsEmpty() const { return entries.empty(); }
    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    bool operator==(const OrderedMap&) const = default;

private:
    std::vector<Entry> entries;
};
