#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Singleton.h"

/// The game's accounts with outside services, from content/services/accounts.json.
class Params final : public Singleton<Params> {
public:
    Params();

    static constexpr auto key_user_id = "user_id";
    static constexpr auto playerPrefs_open_id = "OpenId";
    static constexpr auto playerPrefs_android_id = "androidID";
    static constexpr auto playerPrefs_isVpn = "vpnFlag";
    static constexpr auto playerPrefs_isBindGoogle = "isBindGoogle";
    static constexpr auto store_collection_userInfo = "UserInfo";
    static constexpr auto cad_impression = "cad_impression";
    static constexpr auto cad_show = "cad_show";

    std::string adNetworkKey;
    std::string reward_id_android;                      // the unit that is loaded first
    std::vector<std::string> reward_ids_android;        // the remote settings may replace them
    std::vector<std::string> interstitial_ids_android;  // the remote settings may replace them
    std::string server_client_id;
    std::string AJ_APP_TOKEN;
    OrderedMap<std::string, std::string> eventTokens;  // tokens of the attribution service, by event name
    std::string af_sdk_key_android;
    bool af_isDebug = false;
    std::string engagementKey;
    std::string cloudLogAppId;
    bool writesEventFile = false;  // writes all analytics to events.jsonl beside the save

    FIELDS(Params, adNetworkKey, reward_id_android, interstitial_ids_android, server_client_id, AJ_APP_TOKEN,
           eventTokens, af_sdk_key_android, engagementKey, cloudLogAppId, writesEventFile);
};
