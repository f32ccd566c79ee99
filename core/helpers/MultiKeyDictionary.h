#pragma once

#include "engine/base/OrderedMap.h"

/// A map of maps: `values[first][second]`.
template <class First, class Second, class Value>
class MultiKeyDictionary : public OrderedMap<First, OrderedMap<Second, Value>> {
public:
    bool ContainsKey(const First& first, const Second& second) const {
        const auto* inner = this->Find(first);
        return inner && inner->Has(second);
    }
};
