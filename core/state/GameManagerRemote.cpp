// How the running game follows the remote settings, and the test group that they draw for the account.

#include <cstdlib>

#ifdef __APPLE__
#include <TargetConditionals.h>
#endif

#include "battle/map/controller/MapController.h"
#include "core/Tools.h"
#include "core/boot/SceneRegistry.h"
#include "core/remote/RemoteSettings.h"
#include "core/remote/Version.h"
#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "data/save/PlayerData.h"
#include "engine/base/Log.h"
#include "engine/system/Languages.h"
#include "meta/events/pass/BattlePassSystem.h"
#include "services/facade/SocialManager.h"
#include "ui/pages/GUIManager.h"

namespace {

/// Returns 0 for a text that is no decimal number, such as "1.2.3".
double VersionNumber(const std::string& text) {
    char* end = nullptr;
    const double number = std::strtod(text.c_str(), &end);
    return *end == '\0' ? number : 0.0;
}

/// Returns the newest published version for this device; null when the only one is ours.
const VersionConfig* FindNewest(const std::vector<VersionConfig>& versions, const std::string& device) {
    const VersionConfig* newest = nullptr;
    double highest = 0.0;
    for (const VersionConfig& published : versions) {
        if (published.device != device || published.version == GameVersion) continue;
        if (VersionNumber(published.version) <= highest) continue;
        newest = &published;
        highest = VersionNumber(published.version);
    }
    return newest;
}

}  // namespace

std::string GameManager::MatchDevice() {
#if defined(__ANDROID__)
    return "Android";
#elif defined(__APPLE__)
    return TARGET_OS_IPHONE ? "IOS" : "Mac";
#else
    return "Window";
#endif
}

void GameManager::MatchRemote() {
    const RemoteSettingsData* config = RemoteConfig();
    if (!config || ActiveSceneName() != "Menu") return;
    const Remote_GlobalityDefine& global = config->remote_Globality;
    const VersionConfig* newest = FindNewest(global.versionConfigs, MatchDevice());
    if (newest && newest->forceJump &&
        VersionNumber(newest->version) > VersionNumber(std::string(GameVersion))) {
        Log("需要强制更新");
        GUIManager::Instance().ShowUI(UIName::UpdateConfirmView);
        isForceJump = true;
    }
    if (!global.chainPath.empty()) SocialManager::Instance().SetChainURL(global.chainPath);
}

Task<bool> GameManager::MatchIsPushRank() {
    co_return hasLoginGoogle&& RemoteConfig() != nullptr;
}

void GameManager::MatchABControl() {
    if (abControlHasSet || !RemoteConfig()) return;
    const Remote_GlobalityDefine& global = RemoteConfig()->remote_Globality;
    PlayerDataStruct& data = PlayerData::Instance().data;
    if (global.abControlPercentNew == -1.0f) {
        data.abControl = 0;
        data.abHasLocalControl = false;
    } else if (!global.keepLocalControl || !data.abHasLocalControl) {
        const int draw = Tools::RandomNum(0, 100);
        data.abControl = global.abControlPercentNew * 100.0f > static_cast<float>(draw) ? 1 : 0;
        data.abHasLocalControl = true;
    }
    PlayerData::Instance().Save();
    abControl = data.abControl;
    abControlHasSet = true;
}

// ---- Interstitial ads

int GameManager::GetInsAdModeInt() const {
    return gameMode <= GameMode::Challenge ? static_cast<int>(gameMode) + 1 : 0;
}

int GameManager::GetInsAdLevelId() const {
    if (gameMode == GameMode::Challenge) return challengeDifficultySelect;
    return gameMode == GameMode::Guide ? 0 : mission;
}

std::string GameManager::GetInsAdWaves() const {
    return gameMode == GameMode::Challenge ? std::to_string(MapController::Instance().waveNum) : "";
}

void GameManager::MatchToShowInterstitialAd(bool isRate) {
    if (abControl != 1 || BattlePassSystem::Instance().IsGoldPass()) return;
    if (isRate && Tools::RandomNum(0, 100) < 50) return Log("概率不足，不放插屏");
    const std::string placement = Languages::Format(
        "ModType{0}_LevelID{1}_Waves{2}",
        {std::to_string(GetInsAdModeInt()), std::to_string(GetInsAdLevelId()), GetInsAdWaves()});
    SocialManager::Instance().LogEvent("BP_InsertedCall", placement);
    SocialManager::Instance().ShowInterstitialAd(placement);
    if (DailyTimer* daily = DailyTimer::FindInstance())
        daily->AddOtherPushPage(UIName::BattlePassPayPopup, 8);
}
