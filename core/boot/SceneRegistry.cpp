#include "core/boot/SceneRegistry.h"

#include <map>
#include <stdexcept>
#include <utility>

#include "core/sound/LullenSoundManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Template.h"

namespace {

std::map<std::string, SceneBuilder, std::less<>>& Scenes() {
    static auto* scenes = new std::map<std::string, SceneBuilder, std::less<>>;
    return *scenes;
}

std::string active;

void Build(Scene& scene, const std::string& address) {
    const auto found = Scenes().find(address);
    if (found != Scenes().end() && found->second) return found->second(scene);
    if (!HasTemplate(address)) throw std::runtime_error("there is none");
    Instantiate(address);
}

}  // namespace

SceneBuilder AddScene(std::string_view address, SceneBuilder build) {
    return std::exchange(Scenes()[std::string(address)], build);
}

bool OpenScene(const std::string& address) {
    Scene& scene = CurrentScene();
    scene.Clear();
    if (address != active) Texture::ReleaseAll();  // now, so that the pages don't fill up during a battle
    active = address;
    bool isBuilt = true;
    try {
        Build(scene, address);
    } catch (const std::exception& problem) {
        LogError("scene " + address + ": " + problem.what());
        isBuilt = false;
    }
    if (auto* sounds = LullenSoundManager::FindInstance()) sounds->OnSceneLoaded();
    return isBuilt;
}

void CloseScene() {
    CurrentScene().Clear();
    active.clear();
}

const std::string& ActiveSceneName() {
    return active;
}
