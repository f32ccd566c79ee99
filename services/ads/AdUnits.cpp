#include "services/ads/AdUnits.h"

void AdUnits::Note(const AdInfo& loaded) {
    ads[loaded.AdUnitIdentifier] = loaded;
}

void AdUnits::DropBest() {
    if (const AdInfo* best = FindBest()) ads[best->AdUnitIdentifier].Revenue = 0.0;
}

const AdInfo* AdUnits::FindBest() const {
    const AdInfo* best = nullptr;
    for (const auto& [unit, ad] : ads) {
        if (ad.Revenue > (best ? best->Revenue : 0.0)) best = &ad;
    }
    return best;
}

double AdUnits::Ecpm() const {
    const AdInfo* best = FindBest();
    return best ? best->Revenue * 1000.0 : 0.0;
}
