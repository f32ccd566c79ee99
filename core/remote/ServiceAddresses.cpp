#include "core/remote/ServiceAddresses.h"

#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

ServiceAddresses& ServiceAddresses::Game() {
    static ServiceAddresses addresses = [] {
        try {
            return FromJson<ServiceAddresses>(LoadText("services/addresses.json"));
        } catch (const std::exception& problem) {
            LogError(problem.what());
            return ServiceAddresses();
        }
    }();
    return addresses;
}
