#pragma once

#include <algorithm>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Random.h"

/// Draws from lists, evenly or by weight. Drawing often from the same weights, callers keep them under a tag.
class RandomUtility {
public:
    /// The place of the drawn weight. A weight of 0 is never drawn; when there is nothing to draw, it is an
    /// error in the log and the first place.
    static int CalculateWeight(const std::vector<int>& weights);
    /// Throws when nothing is kept under the tag.
    static int CalculateWeight(int tag) { return CalculateWeight(weightDic.at(tag)); }
    /// Keeps the weights unless the tag has some already, and draws from those that are kept.
    static int CalcWeightNew(int tag, const std::vector<int>& weights) {
        AddCacahe(tag, weights);
        return CalculateWeight(tag);
    }
    static void AddCacahe(int tag, const std::vector<int>& weights) { weightDic.try_emplace(tag, weights); }
    static bool IsCache(int tag) { return weightDic.contains(tag); }
    static void RemoveCache(int tag) { weightDic.erase(tag); }

    /// One of the list, each equally likely; there must be one.
    template <class T>
    static T AnyOf(const std::vector<T>& list, Random& random = GameRandom()) {
        return list[static_cast<std::size_t>(random.Range(0, static_cast<int>(list.size())))];
    }
    /// One of the list by the weight that `weightOf` gives it; none when all weigh nothing.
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

    /// Every order is equally likely.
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
