#pragma once

#include <algorithm>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Random.h"

/// Draws from lists, evenly or by weight. Callers that often draw from the same weights keep them under a
/// tag.
class RandomUtility {
public:
    /// Gives the position of the drawn weight. A weight of 0 is never drawn. When all weights are 0, it logs
    /// an error and gives the first position.
    static int CalculateWeight(const std::vector<int>& weights);
    /// Throws when no weights are kept under the tag.
    static int CalculateWeight(int tag) { return CalculateWeight(weightDic.at(tag)); }
    /// Draws from the weights kept under the tag; keeps the given ones when there are none yet.
    static int CalcWeightNew(int tag, const std::vector<int>& weights) {
        AddCacahe(tag, weights);
        return CalculateWeight(tag);
    }
    static void AddCacahe(int tag, const std::vector<int>& weights) { weightDic.try_emplace(tag, weights); }
    static bool IsCache(int tag) { return weightDic.contains(tag); }
    static void RemoveCache(int tag) { weightDic.erase(tag); }

    /// Draws an item, each equally likely. The list must not be empty.
    template <class T>
    static T AnyOf(const std::vector<T>& list, Random& random = GameRandom()) {
        return list[static_cast<std::size_t>(random.Range(0, static_cast<int>(list.size())))];
    }
    /// Draws an item by the weight that `weightOf` gives it; null when all weigh nothing.
    template <class T, class WeightOf>
    static const T* ByWeight(const std::vector<T>& list, WeightOf weightOf) {
        std::vector<int> weights;
        bool isAny = false;
        for (const T& item : list) {
            weights.push_back(weightOf(item));
            isAny |= weights.back() > 0;
        }
        return isAny ? &list[static_cast<std::size_t>(CalculateWeight(weights))] : nullptr;
    }

    /// Shuffles the list; every order is equally likely.
    template <class T>
    static void RandomSort(std::vector<T>& list) {
        for (int last = static_cast<int>(list.size()) - 1; last > 0; --last) {
            using std::swap;
            swap(list[static_cast<std::size_t>(last)],
                 list[static_cast<std::size_t>(GameRandom().Range(0, last + 1))]);
        }
    }

private:
    static inline std::unordered_map<int, std::vector<int>> weightDic;
};
