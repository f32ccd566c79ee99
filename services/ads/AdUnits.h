#pragma once

#include <string>

#include "engine/base/OrderedMap.h"
#include "services/platform/AdNetwork.h"

/// The ad units of one kind, and which of them has loaded the ad that pays most.
class AdUnits {
public:
    void Note(const AdInfo& loaded);
    /// Is called when the best ad turned out not to be ready; the next best takes its place.
    void DropBest();

    /// Gives the ad that pays most, the earliest one among equals; null when no ad pays anything.
    const AdInfo* FindBest() const;
    /// Gives what a thousand impressions of the best ad pay, in US dollars.
    double Ecpm() const;

private:
    OrderedMap<std::string, AdInfo> ads;
};
