#pragma once

#include <functional>
#include <string_view>

#include "core/Singleton.h"
#include "engine/base/EnumNames.h"
#include "engine/time/Tasks.h"

class LoadingView;

/// The scenes with content. Their names are their addresses.
enum class SceneName { Menu, GameScene };
template <>
inline constexpr auto EnumNames<SceneName> =
    std::to_array<EnumName<SceneName>>({{SceneName::Menu, "Menu"}, {SceneName::GameScene, "GameScene"}});

/// Changes scenes behind the loading page, and does what the start needs the network for.
class GameLoader final : public Singleton<GameLoader> {
public:
    /// `loaded` runs in the new scene. A scene that can't be loaded leads back to the menu.
    void LoadScenePrg(SceneName name, LoadingView* loadingPanel = nullptr, std::function<void()> loaded = {},
                      float startProgress = 0.0f);

    /// Reads the clock and asks for the remote settings, at most about 3 seconds. Once a process.
    Task<> InitAsyncServce();
    bool IsNetDone() const { return isNetDone; }
    /// Asks for the remote settings unless they are there, at most about 3 seconds.
    Task<> RemoteSettingsTask();
    /// Hands arrived remote settings to the rest of the game.
    void RemoteSettingDone();

private:
    Task<> LoadScene(SceneName name, Ref<LoadingView> loadingPanel, std::function<void()> loaded,
                     float progress);
    Task<> TimeSatmpTask();

    bool isInit = false;
    bool isNetDone = false;
};
