#include "services/facade/ServiceAddresses.h"

#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

const ServiceAddresses& ServiceAddresses::Game() {
    static const ServiceAddresses addresses = [] {
        try {
            return FromJson<ServiceAddresses>(LoadText("services/addresses.json"));
        } catch (const std::exception& problem) {
            LogError(problem.what());
            return ServiceAddresses();
        }
    }();
    return addresses;
}
