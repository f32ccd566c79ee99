#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/base/EnumNames.h"
#include "engine/base/Singleton.h"
#include "engine/time/Tasks.h"

class LoadingView;
class PuppetData;
struct Sprite;
struct SpriteAtlas;

/// The scenes that players see. Their names are their addresses.
enum class SceneName { Menu, GameScene };
ENUM_NAMES(SceneName, Menu, GameScene);

/// Changes scenes behind the loading page, and does the start's network requests.
class GameLoader final : public Singleton<GameLoader> {
public:
    /// Loads a scene, and then calls `loaded`. If the scene can't be loaded, the menu is opened instead.
    void LoadScenePrg(SceneName name, LoadingView* loadingPanel = nullptr, std::function<void()> loaded = {},
                      float startProgress = 0.0f);
    /// Removes the scene that `LoadScenePrg` has loaded. Persistent objects stay.
    void UnloadScene();

    /// Reads the clock and asks for the remote settings, which takes at most about 3 seconds.
    Task<> InitAsyncServce();
    bool IsNetDone() const { return isNetDone; }
    /// Asks for the remote settings in the running game, and lets it go on by the answer: a season has ended,
    /// or another player's save has come. Takes at most about 3 seconds; a battle ends first.
    Task<> RenewRemoteSettings();
    /// Hands the remote settings to the rest of the game.
    void RemoteSettingDone();

    // These find content by its kind. They return null, with an error in the log, when it is missing.
    static const Object* LoadPrefab(std::string_view name);
    static const PuppetData* LoadRoleSpineData(std::string_view path);
    static const Sprite* LoadSprite(std::string_view name);
    // These remember their results, so that missing content is searched and logged only once.
    bool LoadTile(std::string_view name);  // returns whether there is such a template
    const SpriteAtlas* LoadAtlas(std::string_view name);

private:
    Task<> LoadScene(SceneName name, Ref<LoadingView> loadingPanel, std::function<void()> loaded,
                     float progress);
    Task<> TimeSatmpTask();
    Task<> RemoteSettingsTask();

    std::map<std::string, bool, std::less<>> loadedTiles;
    std::map<std::string, const SpriteAtlas*, std::less<>> loadedAtlas;
    std::string loadedScene;
    bool isNetDone = false;
};
