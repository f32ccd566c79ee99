#include "core/FeatureHooks.h"

#include "data/save/PlayerData.h"

FeatureHooks::FeatureHooks() {
    RenewDailyMissions = [] { PlayerData::Instance().ClearDailyMission(); };
}

FeatureHooks& Features() {
    static auto* hooks = new FeatureHooks;
    return *hooks;
}
