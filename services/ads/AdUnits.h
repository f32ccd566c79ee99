#pragma once

#include <string>

#include "engine/base/OrderedMap.h"
#include "services/platform/AdNetwork.h"

/// The ad units of one kind, and which of them has loaded the ad that pays most.
class AdUnits {
public:
    void Note(const AdInfo& loaded);
    /// The best one turned out not to be ready: the next best takes its place.
    void DropBest();

    /// Of equals the one that was known first; none while no ad is worth anything.
    const AdInfo* FindBest() const;
    /// US dollars for a thousand impressions of the best.
    double Ecpm() const;

private:
    OrderedMap<std::string, AdInfo> ads;
};
