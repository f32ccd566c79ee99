#pragma once

#include <string_view>
#include <vector>

#include "data/tables/Feature.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Singleton.h"

/// Notices features that are unlocked while the program runs, and announces each once.
class FunctionUnlock final : public Singleton<FunctionUnlock> {
public:
    /// Notes the features that are unlocked now, which need no announcement.
    void Initialization();
    /// Begins anew after another save has replaced the old one.
    void Reset();
    /// Announces the features that were unlocked since the last call.
    void DetectUnLockPart();
    /// Whether the last call of `DetectUnLockPart` has found something to announce.
    bool DetectNewFunctionUnlock() const { return !unlockCached.empty(); }

    /// The picture that stands for a feature.
    static std::string_view IconOf(Feature feature);

private:
    OrderedMap<Feature, bool> funcRecordDict;  // whether each feature was unlocked at the last check
    std::vector<Feature> unlockCached;
};
