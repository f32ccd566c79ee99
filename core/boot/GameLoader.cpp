#include "core/boot/GameLoader.h"

#include "core/boot/SceneRegistry.h"
#include "core/delog.h"
#include "core/remote/RemoteSettings.h"
#include "core/state/GameManager.h"
#include "core/time/TimerSvc.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "services/ads/AdsLogDataMgr.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/common/LoadingView.h"
#include "ui/pages/Uncovered.h"

namespace {

constexpr float JoinSeconds = 3.0f;  // the longest wait for each answer

}  // namespace

// ---- Scenes

void GameLoader::LoadScenePrg(SceneName name, LoadingView* loadingPanel, std::function<void()> loaded,
                              float startProgress) {
    (void)LoadScene(name, loadingPanel, std::move(loaded), startProgress);
}

Task<> GameLoader::LoadScene(SceneName name, Ref<LoadingView> loadingPanel, std::function<void()> loaded,
                             float progress) {
    constexpr float readyToChange = 0.95f, step = 0.15f;  // players see the bar move, but hardly wait for it
    const std::string address(NameOf(name));
    delog::ColorLog(LogColor::Orange, "[GameLoad] LoadScenePrg:\n 加载场景:" + address);
    if (loadingPanel) loadingPanel->HidePagesBelow();
    for (; loadingPanel && progress < readyToChange; progress += step) {
        loadingPanel->SetProgress(progress);
        co_await NextFrame();
    }
    if (loadingPanel) loadingPanel->SetProgress(readyToChange);
    co_await NextFrame();

    if (!OpenScene(address) && name != SceneName::Menu) OpenScene(std::string(NameOf(SceneName::Menu)));
    loadedScene = ActiveSceneName();
    if (loaded) loaded();
    if (loadingPanel) loadingPanel->SetProgress(1.0f);
}

void GameLoader::UnloadScene() {
    if (!loadedScene.empty() && std::exchange(loadedScene, "") == ActiveSceneName()) CloseScene();
}

// ---- What the start needs from the network

Task<> GameLoader::InitAsyncServce() {
    isNetDone = false;
    delog::Log("init---初始化异步服务");
    co_await TimeSatmpTask();
    co_await RemoteSettingsTask();
    isNetDone = true;
}

Task<> GameLoader::TimeSatmpTask() {
    const bool isRead = co_await EndsWithin(TimerSvc::Instance().GetTimeSatmpAsync(), JoinSeconds);
    delog::Log(isRead ? "init---加载时间戳完成" : "init---加载时间戳失败");
}

Task<> GameLoader::RemoteSettingsTask() {
    PlayerData::Instance().FollowClock();  // the seasons may be counted from the player's first day
    auto& settings = RemoteSettings<RemoteSettingsData>::Instance();
    const bool hasAnswered =
        co_await EndsWithin(settings.Init(std::string(Globality::RemoteSettingAppId)), JoinSeconds);
    delog::Log(hasAnswered ? "init---加载云控完成" : "init---加载云控失败");
}

Task<> GameLoader::RenewRemoteSettings() {
    co_await RemoteSettingsTask();
    co_await Until([] { return !GameManager::Instance().IsInLevel(); });
    if (!RemoteSettings<RemoteSettingsData>::Instance().IsDone()) co_return;
    RemoteSettingDone();
    RedDotSystem::Instance().UpdateAll();
    ShowPagesAnew();
}

void GameLoader::RemoteSettingDone() {
    const auto& settings = RemoteSettings<RemoteSettingsData>::Instance();
    AcceptRemoteConfig(settings.Data(), settings.AnsweredAt());
    AdsLogDataMgr::Init();
    GameManager::Instance().MatchRemote();
}
