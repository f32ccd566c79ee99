#pragma once

#include <string_view>
#include <vector>

#include "core/Singleton.h"
#include "engine/base/OrderedMap.h"

/// Notices features that open while the program runs, and announces each once.
class FunctionUnlock final : public Singleton<FunctionUnlock> {
public:
    /// What is unlocked at the first call needs no announcement.
    void Initialization();
    /// Another save has taken the place of the old one.
    void Reset();
    /// Announces what has opened since the last time.
    void DetectUnLockPart();
    /// Whether the last detection has found something to announce.
    bool DetectNewFunctionUnlock() const { return !unlockCached.empty(); }

    /// The picture that stands for a feature.
    static std::string_view IconOf(int functionId);

private:
    OrderedMap<int, bool> funcRecordDict;  // whether a feature was open when last looked at
    std::vector<int> unlockCached;
};
