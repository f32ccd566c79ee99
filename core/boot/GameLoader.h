#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "core/Singleton.h"
#include "engine/base/EnumNames.h"
#include "engine/time/Tasks.h"

class LoadingView;
class PuppetData;
struct Sprite;
struct SpriteAtlas;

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
    /// Takes away what `LoadScenePrg` has loaded, and leaves only what persists.
    void UnloadScene();

    /// Reads the clock and asks for the remote settings, at most about 3 seconds. Once a process.
    Task<> InitAsyncServce();
    bool IsNetDone() const { return isNetDone; }
    /// Asks for the remote settings unless they are there, at most about 3 seconds.
    Task<> RemoteSettingsTask();
    /// Hands arrived remote settings to the rest of the game.
    void RemoteSettingDone();

    // What the game is given, by kind. None after an error in the log.
    static const Object* LoadPrefab(std::string_view name);
    static const PuppetData* LoadRoleSpineData(std::string_view path);
    static const Sprite* LoadSprite(std::string_view name);
    // These remember their answers: what is missing is looked for, and logged, once.
    bool LoadTile(std::string_view name);  // whether there is such a template
    const SpriteAtlas* LoadAtlas(std::string_view name);

private:
    Task<> LoadScene(SceneName name, Ref<LoadingView> loadingPanel, std::function<void()> loaded,
                     float progress);
    Task<> TimeSatmpTask();

    std::map<std::string, bool, std::less<>> loadedTiles;
    std::map<std::string, const SpriteAtlas*, std::less<>> loadedAtlas;
    std::string loadedScene;
    bool isInit = false;
    bool isNetDone = false;
};
