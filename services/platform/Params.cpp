#include "services/platform/Params.h"

#include "engine/assets/Assets.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

Params::Params() {
    try {
        ReadJson(ParseJson(LoadText("services/accounts.json")), *this);
    } catch (const std::exception& problem) {
        LogError(std::string("services/accounts.json: ") + problem.what());
    }
    reward_ids_android = {reward_id_android};
}
